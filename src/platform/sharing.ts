import { Directory, File, Paths } from 'expo-file-system';
import * as Sharing from 'expo-sharing';
import { Share } from 'react-native';
import { foreground } from './foreground';

export type SharedFile = { name: string; type: string; content: string | Uint8Array<ArrayBuffer> };

/** The other app reads a file when the person sends it from there, which may be long after the share sheet has closed. */
const READING_TIME_MS = 10 * 60_000;

const handedOver = () => new Directory(Paths.cache, 'handed-over');

/** Hands a file that is made for it alone to another app. It is gone once that app can have read it, or at once. */
export async function shareFile({ name, type, content }: SharedFile, title: string): Promise<void> {
  removeWhatWasRead();
  if (!(await Sharing.isAvailableAsync())) throw new Error('SHARING_UNAVAILABLE');
  const folder = new Directory(handedOver(), String(Date.now() + READING_TIME_MS));
  try {
    folder.create({ intermediates: true });
    const file = new File(folder, name);
    file.create();
    await file.write(content);
    await foreground.duringSystemScreen(() => Sharing.shareAsync(file.uri, { mimeType: type, dialogTitle: title }));
  } catch (failure) {
    if (folder.exists) folder.delete();
    throw failure;
  }
  setTimeout(removeWhatWasRead, READING_TIME_MS);
}

/** Each folder is named by the time at which it goes: the app may have been closed by then. */
function removeWhatWasRead(): void {
  const all = handedOver();
  if (!all.exists) return;
  for (const folder of all.list()) if (Number(folder.name) <= Date.now()) folder.delete();
}

export async function shareText(text: string): Promise<void> {
  await foreground.duringSystemScreen(() => Share.share({ message: text }));
}
