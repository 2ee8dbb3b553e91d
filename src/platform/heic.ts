import { files } from './files';

/** A kind of photo that only some phones can open. Other apps save it under names that end in ".jpg". */
export const HEIC = 'image/heic';

/** Whether a picture is one, whatever its name says. */
export async function isHeic(uri: string): Promise<boolean> {
  const bytes = await files.beginning(uri, 8).catch(() => new Uint8Array());
  return String.fromCharCode(...bytes.slice(4)) === 'ftyp';
}
