import { type PickedDocument, pickDocument } from '@/platform/documents';
import { files } from '@/platform/files';
import { HEIC, isHeic } from '@/platform/heic';
import { writeJpeg } from '@/platform/images';
import { discardFile } from '@/platform/temporaryFiles';
import { documentTypes, isDocumentSize } from './documents';
import { DocumentRefused } from './documents.api';

/**
 * Lets the person choose a file, which lasts until `use` has ended: nothing of it stays on the device, whatever becomes
 * of it. Nothing happens when they choose none.
 */
export async function withPickedDocument(use: (file: PickedDocument) => Promise<unknown>): Promise<boolean> {
  const file = await pickDocument(documentTypes, refuseTooLarge);
  if (!file) return false;
  const leftovers = [file.uri];
  try {
    const picked = file.type?.startsWith('image/') && (await isHeic(file.uri)) ? { ...file, type: HEIC } : file;
    await use(picked.type === HEIC || isHeavyPicture(picked) ? await lighterPicture(picked, leftovers) : picked);
    return true;
  } finally {
    for (const uri of leftovers) await discardFile(uri);
  }
}

/** A picture may be of any size, as it is made smaller. */
function refuseTooLarge({ type, size }: Omit<PickedDocument, 'uri'>): void {
  if (size && !type?.startsWith('image/') && !isDocumentSize(size)) throw new DocumentRefused();
}

/** Bytes that also arrive over a slow line before the upload is given up. */
const HEAVY = 1.5 * 1024 * 1024;

const isHeavyPicture = ({ type, size = 0 }: PickedDocument) => type?.startsWith('image/') && size > HEAVY;

/** Pixels across, at which the small print of a licence can still be read. */
const LEAST_WIDTH = 2400;

/**
 * The photos of many phones take minutes on a slow line, or are larger than any document may be. Returns the picture as
 * it is if the phone cannot make a JPEG of it.
 */
async function lighterPicture(picture: PickedDocument, leftovers: string[]): Promise<PickedDocument> {
  const name = `${picture.name.replace(/\.\w+$/, '')}.jpg`;
  let lightest = picture;
  for (const width of [undefined, LEAST_WIDTH]) {
    const jpeg = await writeJpeg(picture.uri, { quality: 0.8, size: width ? { width } : undefined }).catch(() => null);
    if (!jpeg) break;
    leftovers.push(jpeg.uri);
    const size = await files.size(jpeg.uri);
    if (size > 0 && (lightest.type === HEIC || size < (lightest.size ?? 0)))
      lightest = { uri: jpeg.uri, name, type: 'image/jpeg', size };
    if (!isHeavyPicture(lightest) || jpeg.width <= LEAST_WIDTH) break;
  }
  return lightest;
}
