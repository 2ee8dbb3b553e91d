import type { SharedFile } from './sharing';

/** Most browsers on a desk have no share sheet. They save the file. */
export async function shareFile({ name, type, content }: SharedFile, title: string): Promise<void> {
  const file = new File([content], name, { type });
  if (navigator.canShare?.({ files: [file] })) return open({ files: [file], title });
  const link = document.createElement('a');
  link.href = URL.createObjectURL(file);
  link.download = name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
}

/** A browser that has just loaded a file no longer lets a page open a window of its own, so it saves that file, too. */
export const openFile = (file: SharedFile) => shareFile(file, file.name);
export const saveFile = openFile;

/** A browser keeps no copy that the page could remove. */
export const removeWhatWasRead = () => undefined;

export async function shareText(text: string, title?: string): Promise<void> {
  await open({ text, title });
}

async function open(data: ShareData): Promise<void> {
  try {
    await navigator.share(data);
  } catch (error) {
    // The person has closed the sheet.
    if (!(error instanceof DOMException && error.name === 'AbortError')) throw error;
  }
}
