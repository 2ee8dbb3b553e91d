import { Directory, File, Paths } from 'expo-file-system';
import * as Sharing from 'expo-sharing';
import { Share } from 'react-native';
import { foreground } from './foreground';

export type SharedFile = { name: string; type: string; content: string | Uint8Array<ArrayBuffer> };

/**
 * How long a shared file is kept. The other app reads it when the user sends it, which can be long after the share
 * sheet has closed.
 */
const READING_TIME_MS = 10 * 60_000;

const handedOver = () => new Directory(Paths.cache, 'handed-over');

let sheetClosed: Promise<unknown> = Promise.resolve();

/** Opens the share sheet for a file, once that of an earlier file has closed: the phone shows one at a time. */
export async function shareFile(file: SharedFile, title: string): Promise<void> {
  if (!(await Sharing.isAvailableAsync())) throw new Error('SHARING_UNAVAILABLE');
  const shared = sheetClosed.then(() =>
    handOver(file, ({ uri }) => Sharing.shareAsync(uri, { mimeType: file.type, dialogTitle: title })),
  );
  sheetClosed = shared.catch(() => undefined);
  return shared;
}

const MAY_READ = 1;

/** Opens a file in the phone's viewer, or in the share sheet when there is none for it. */
export async function openFile(file: SharedFile): Promise<void> {
  const { startActivityAsync } = await import('expo-intent-launcher');
  await handOver(file, ({ contentUri }) =>
    startActivityAsync('android.intent.action.VIEW', { data: contentUri, type: file.type, flags: MAY_READ }),
  ).catch(() => shareFile(file, file.name));
}

/** Saves a file in a folder that the user chooses. Does nothing when the user cancels. */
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

/** Creates a file for another app to open. It is removed after `READING_TIME_MS`, or at once when it could not be opened. */
async function handOver({ name, content }: SharedFile, open: (file: File) => Promise<unknown>): Promise<void> {
  removeSharedFiles();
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
  setTimeout(removeSharedFiles, READING_TIME_MS);
}

/**
 * Removes shared files whose time is up, and schedules itself for the others. Also called when the app starts, as it may
 * have been closed in the meantime.
 */
export function removeSharedFiles(): void {
  const all = handedOver();
  if (!all.exists) return;
  let isLeft = false;
  for (const folder of all.list()) {
    // The name of a folder is the time at which it is to be removed. A time too far ahead means that the clock was set back.
    const timeLeft = Number(folder.name) - Date.now();
    if (timeLeft > 0 && timeLeft <= READING_TIME_MS) isLeft = true;
    else folder.delete();
  }
  if (isLeft) setTimeout(removeSharedFiles, READING_TIME_MS);
}

export async function shareText(text: string, title?: string): Promise<void> {
  await foreground.duringSystemScreen(() => Share.share({ message: text, title }));
}
