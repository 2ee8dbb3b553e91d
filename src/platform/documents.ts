import { foreground } from './foreground';

export type PickedDocument = { uri: string; name: string; type?: string; size?: number };

/**
 * Opens the files of the device and of its cloud folders. What is chosen is copied to the app's cache, and the caller
 * removes it. Nothing when the person closes them again.
 */
export async function pickDocument(types: readonly string[]): Promise<PickedDocument | undefined> {
  const { getDocumentAsync } = await import('expo-document-picker');
  const { assets } = await foreground.duringSystemScreen(() => getDocumentAsync({ type: [...types] }));
  const [picked] = assets ?? [];
  return picked && { uri: picked.uri, name: picked.name, type: picked.mimeType, size: picked.size };
}
