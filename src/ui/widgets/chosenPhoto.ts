import { files } from '@/platform/files';
import { pickImages, writeJpeg } from '@/platform/images';

const SIDE = 512;

/**
 * Lets the person choose a picture and hands its middle over as a small square JPEG file, which lasts until `use` has
 * ended. Nothing happens when they leave without a picture.
 */
export async function withChosenPhoto<Result>(use: (file: string) => Promise<Result>): Promise<Result | undefined> {
  const [picture] = await pickImages({ quality: 1, square: true });
  if (!picture) return undefined;
  try {
    const size = { width: SIDE, height: SIDE };
    const photo = await writeJpeg(picture.uri, { crop: middleSquare(picture), size, quality: 0.82 });
    try {
      return await use(photo.uri);
    } finally {
      await discard(photo.uri);
    }
  } finally {
    await discard(picture.uri);
  }
}

/** A leftover that cannot be deleted takes nothing away from a photo that was sent. */
async function discard(file: string): Promise<void> {
  await files.remove(file).catch(() => undefined);
}

/** Nothing for a picture of unknown size. */
function middleSquare({ width, height }: { width: number; height: number }) {
  const side = Math.min(width, height);
  if (side <= 0) return undefined;
  return {
    originX: Math.round((width - side) / 2),
    originY: Math.round((height - side) / 2),
    width: side,
    height: side,
  };
}
