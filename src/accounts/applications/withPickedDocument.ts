import { type PickedDocument, pickDocument } from '@/platform/documents';
import { files } from '@/platform/files';
import { writeJpeg } from '@/platform/images';
import { discardFile } from '@/platform/temporaryFiles';
import { documentTypes, isDocumentSize } from './documents';

/**
 * Lets the person choose a file, which lasts until `use` has ended: nothing of it stays on the device, whatever becomes
 * of it. Nothing happens when they choose none.
 */
export async function withPickedDocument(use: (file: PickedDocument) => Promise<unknown>): Promise<boolean> {
  const file = await pickDocument(documentTypes);
  if (!file) return false;
  const leftovers = [file.uri];
  try {
    await use(isTooLargePicture(file) ? await lighterPicture(file, leftovers) : file);
    return true;
  } finally {
    for (const uri of leftovers) await discardFile(uri);
  }
}

const isTooLargePicture = ({ type, size = 0 }: PickedDocument) =>
  type?.startsWith('image/') && size > 0 && !isDocumentSize(size);

/** Pixels across. A smaller file is usually all it takes, and the small print of a licence outlives the second, too. */
const WIDTHS = [undefined, 2400];

/** The photos of many phones are larger than any document may be. */
async function lighterPicture(picture: PickedDocument, leftovers: string[]): Promise<PickedDocument> {
  const name = `${picture.name.replace(/\.\w+$/, '')}.jpg`;
  for (const width of WIDTHS) {
    const jpeg = await writeJpeg(picture.uri, { quality: 0.8, size: width ? { width } : undefined }).catch(() => null);
    if (!jpeg) break;
    leftovers.push(jpeg.uri);
    const size = await files.size(jpeg.uri);
    if (isDocumentSize(size)) return { uri: jpeg.uri, name, type: 'image/jpeg', size };
  }
  return picture;
}
