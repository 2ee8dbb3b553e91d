import { z } from 'zod';
import { call } from '@/core/call';
import type { MobileSession } from '@/core/session/record';
import { shareFile } from '@/platform/sharing';
import { useWaitForFocus } from '@/ui/page/useWaitForFocus';

const PDF = [0x25, 0x50, 0x44, 0x46, 0x2d];

/** Creating a PDF takes the server longer than reading a record. */
const TIMEOUT_MS = 30_000;

const pdfAnswer = z
  .instanceof(Uint8Array<ArrayBuffer>)
  .refine((bytes) => PDF.every((byte, index) => bytes[index] === byte));

/** Headers, timeout and answer check of a request for a PDF. */
export const pdfCall = (session: MobileSession) => ({
  ...call(session, { Accept: 'application/pdf' }),
  timeoutMs: TIMEOUT_MS,
  answer: pdfAnswer,
});

/** Shares a PDF once the screen that asked for it is in front. Resolves to the file name. */
export function useSharePdf() {
  const waitForFocus = useWaitForFocus();
  return async (content: Uint8Array<ArrayBuffer>, name: string): Promise<string> => {
    const fileName = sanitizeFileName(`${name}.pdf`);
    await waitForFocus();
    await shareFile({ name: fileName, type: 'application/pdf', content }, fileName);
    return fileName;
  };
}

/** A name that every file system accepts: letters and digits of any language, with a hyphen for everything else. */
export function sanitizeFileName(name: string): string {
  return name
    .normalize('NFC')
    .replace(/[^\p{L}\p{N}._]+/gu, '-')
    .replace(/^-/, '');
}
