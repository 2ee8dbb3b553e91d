import { type PickedDocument, pickDocument } from '@/platform/documents';
import { discardFile } from '@/platform/temporaryFiles';
import { documentTypes } from './documents';

/**
 * Lets the person choose a file, which lasts until `use` has ended: nothing of it stays on the device, whatever becomes
 * of it. Nothing happens when they choose none.
 */
export async function withPickedDocument(use: (file: PickedDocument) => Promise<unknown>): Promise<boolean> {
  const file = await pickDocument(documentTypes);
  if (!file) return false;
  try {
    await use(file);
    return true;
  } finally {
    await discardFile(file.uri);
  }
}
