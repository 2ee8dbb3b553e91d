import { files } from './files';

const TRIES = 3;

/** Removes a temporary file. A failure is ignored, as what the file was needed for has already succeeded. */
export async function discardFile(uri: string): Promise<void> {
  for (let left = TRIES; left > 0; left -= 1) {
    try {
      await files.remove(uri);
      return;
    } catch {
      // Another app may still be reading it.
    }
  }
}
