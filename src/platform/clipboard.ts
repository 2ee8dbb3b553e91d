import * as Clipboard from 'expo-clipboard';
import { withoutDirectionMarks } from './directionMarks';

/**
 * Copies the text without direction marks, as other apps would take them for a part of a number. Android does not show a
 * secret on the screen while it is copied.
 */
export async function copyText(text: string, isSecret: boolean): Promise<void> {
  await Clipboard.setStringAsync(withoutDirectionMarks(text), { android: { isSensitive: isSecret } });
}
