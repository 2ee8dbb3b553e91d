import * as Clipboard from 'expo-clipboard';

/** Copies exactly this text. Callers leave out the direction marks that are added for display. */
export async function copyText(text: string): Promise<void> {
  await Clipboard.setStringAsync(text);
}
