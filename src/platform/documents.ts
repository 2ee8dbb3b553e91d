import { foreground } from './foreground';

export type PickedDocument = { uri: string; name: string; type?: string; size?: number };

/**
 * Lets the user choose a file from the device or a cloud folder. It is copied to the app's cache, where the caller has
 * to remove it. Undefined when the user cancels.
 */
export async function pickDocument(types: readonly string[]): Promise<PickedDocument | undefined> {
  const { getDocumentAsync } = await import('expo-document-picker');
  const { assets } = await foreground.duringSystemScreen(() => getDocumentAsync({ type: [...types] }));
  const [picked] = assets ?? [];
  return picked && { uri: picked.uri, name: picked.name, type: picked.mimeType, size: picked.size };
}
