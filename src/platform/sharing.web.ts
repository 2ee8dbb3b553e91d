import type { SharedFile } from './sharing';

/** Desktop browsers mostly have no share sheet, so the file is downloaded. */
export async function shareFile({ name, type, content }: SharedFile, title: string): Promise<void> {
  const file = new File([content], name, { type });
  if (navigator.canShare?.({ files: [file] })) return open({ files: [file], title });
  const link = document.createElement('a');
  link.href = URL.createObjectURL(file);
  link.download = name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
}

/** Browsers block a new window that opens only after a file has loaded, so the file is downloaded or shared. */
export const openFile = (file: SharedFile) => shareFile(file, file.name);
export const saveFile = openFile;

/** Browsers keep no copies that the page could remove. */
export const removeSharedFiles = () => undefined;

export async function shareText(text: string, title?: string): Promise<void> {
  await open({ text, title });
}

async function open(data: ShareData): Promise<void> {
  try {
    await navigator.share(data);
  } catch (error) {
    // The user has closed the share sheet.
    if (!(error instanceof DOMException && error.name === 'AbortError')) throw error;
  }
}
