import * as Clipboard from 'expo-clipboard';

/** To the letter, without the signs that keep a number in order on the screen. */
export async function copyText(text: string): Promise<void> {
  await Clipboard.setStringAsync(text);
}
