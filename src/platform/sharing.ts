import { Directory, File, Paths } from 'expo-file-system';
import * as Sharing from 'expo-sharing';
import { Share } from 'react-native';
import { foreground } from './foreground';

export type SharedFile = { name: string; type: string; content: string | Uint8Array<ArrayBuffer> };

/** The other app reads a file when the person sends it from there, which may be long after the share sheet has closed. */
const READING_TIME_MS = 10 * 60_000;

const handedOver = () => new Directory(Paths.cache, 'handed-over');

/** The person chooses the app that gets the file. */
export async function shareFile(file: SharedFile, title: string): Promise<void> {
  if (!(await Sharing.isAvailableAsync())) throw new Error('SHARING_UNAVAILABLE');
  await handOver(file, ({ uri }) => Sharing.shareAsync(uri, { mimeType: file.type, dialogTitle: title }));
}

const MAY_READ = 1;

/** Shows the file in the phone's own viewer. On a phone that has none for it, the person chooses an app. */
export async function openFile(file: SharedFile): Promise<void> {
  const { startActivityAsync } = await import('expo-intent-launcher');
  await handOver(file, ({ contentUri }) =>
    startActivityAsync('android.intent.action.VIEW', { data: contentUri, type: file.type, flags: MAY_READ }),
  ).catch(() => shareFile(file, file.name));
}

/** The person chooses the folder. Nothing happens when they choose none. */
export async function saveFile({ name, type, content }: SharedFile): Promise<void> {
  const folder = await foreground.duringSystemScreen(pickFolder);
  if (!folder) return;
  const file = folder.createFile(name, type);
  try {
    await file.write(content);
  } catch (failure) {
    if (file.exists) file.delete();
    throw failure;
  }
}

async function pickFolder(): Promise<Directory | undefined> {
  try {
    return await Directory.pickDirectoryAsync();
  } catch (failure) {
    if (failure instanceof Error && 'code' in failure && failure.code === 'ERR_PICKER_CANCELLED') return undefined;
    throw failure;
  }
}

/** Makes a file for another app alone. It is gone once that app can have read it, or at once. */
async function handOver({ name, content }: SharedFile, open: (file: File) => Promise<unknown>): Promise<void> {
  removeWhatWasRead();
  const folder = new Directory(handedOver(), String(Date.now() + READING_TIME_MS));
  try {
    folder.create({ intermediates: true });
    const file = new File(folder, name);
    file.create();
    await file.write(content);
    await foreground.duringSystemScreen(() => open(file));
  } catch (failure) {
    if (folder.exists) folder.delete();
    throw failure;
  }
  setTimeout(removeWhatWasRead, READING_TIME_MS);
}

/**
 * Removes what other apps have had their time to read, and looks again when that is over for the rest. The start of the
 * app calls it, too, since the app may have been closed in the meantime.
 */
export function removeWhatWasRead(): void {
  const all = handedOver();
  if (!all.exists) return;
  let isLeft = false;
  for (const folder of all.list()) {
    // Each folder is named by the time at which it goes. One that seems to have longer is from before the clock was set back.
    const timeLeft = Number(folder.name) - Date.now();
    if (timeLeft > 0 && timeLeft <= READING_TIME_MS) isLeft = true;
    else folder.delete();
  }
  if (isLeft) setTimeout(removeWhatWasRead, READING_TIME_MS);
}

export async function shareText(text: string, title?: string): Promise<void> {
  await foreground.duringSystemScreen(() => Share.share({ message: text, title }));
}
