import * as Clipboard from 'expo-clipboard';
import { withoutDirectionMarks } from './directionMarks';

/** Copies the text without direction marks, as other apps would take them for a part of a number. */
export async function copyText(text: string): Promise<void> {
  await Clipboard.setStringAsync(withoutDirectionMarks(text));
}
