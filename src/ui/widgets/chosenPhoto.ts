import { files } from '@/platform/files';
import { pickImages, writeJpeg } from '@/platform/images';

const SIDE = 512;

/**
 * Lets the user choose a picture, and passes its middle to `use` as a small square JPEG file. The file is deleted once
 * `use` has ended. Resolves to undefined if no picture was chosen.
 */
export async function withChosenPhoto<Result>(use: (file: string) => Promise<Result>): Promise<Result | undefined> {
  const [picture] = await pickImages({ square: true });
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

/** If the file cannot be deleted, the photo was still sent, so that is no failure. */
async function discard(file: string): Promise<void> {
  await files.remove(file).catch(() => undefined);
}

/** The crop for a square, or undefined if the size of the picture is unknown. */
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
