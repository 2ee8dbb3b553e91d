import { files } from './files';
import { foreground } from './foreground';
import { randomUuid } from './randomId';

export type PickedDocument = { uri: string; name: string; type?: string; size?: number };

/**
 * Lets the user choose a file from the device or a cloud folder. It is copied to the app's cache, where the caller has
 * to remove it. Undefined when the user cancels. `check` throws for a file that is of no use: a copy from a cloud folder
 * can take minutes.
 */
export async function pickDocument(
  types: readonly string[],
  check: (file: Omit<PickedDocument, 'uri'>) => void,
): Promise<PickedDocument | undefined> {
  const { getDocumentAsync } = await import('expo-document-picker');
  const { assets } = await foreground.duringSystemScreen(() =>
    // The package would copy the file itself, but the app stands still meanwhile.
    getDocumentAsync({ type: [...types], copyToCacheDirectory: false }),
  );
  const [picked] = assets ?? [];
  if (!picked) return undefined;
  const { name, mimeType: type } = picked;
  // Many cloud folders do not know the size.
  check({ name, type, size: picked.size || undefined });
  const uri = await files.copyToCache(picked.uri, `document-${randomUuid()}`);
  return { uri, name, type, size: await files.size(uri) };
}
