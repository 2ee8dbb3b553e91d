import { files } from './files';

const TRIES = 3;

/** Removes a file that nobody needs any more. One that cannot be deleted takes nothing away from what it was used for. */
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
