import { z } from 'zod';
import { call } from '@/core/call';
import type { MobileSession } from '@/core/session/record';
import { shareFile } from '@/platform/sharing';
import { useWaitForFocus } from '@/ui/page/useWaitForFocus';

const PDF = [0x25, 0x50, 0x44, 0x46, 0x2d];

/** A printed document takes the server longer than a record. */
const TIMEOUT_MS = 30_000;

const pdfAnswer = z
  .instanceof(Uint8Array<ArrayBuffer>)
  .refine((bytes) => PDF.every((byte, index) => bytes[index] === byte));

/** What a request for a printed document carries. */
export const pdfCall = (session: MobileSession) => ({
  ...call(session, { Accept: 'application/pdf' }),
  timeoutMs: TIMEOUT_MS,
  answer: pdfAnswer,
});

/**
 * Hands a document to another app, under a name that people find again, once the screen that asked for it is in front.
 * Resolves to the name as the file has it.
 */
export function useSharePdf() {
  const waitForFocus = useWaitForFocus();
  return async (content: Uint8Array<ArrayBuffer>, name: string): Promise<string> => {
    const fileName = sanitizeFileName(`${name}.pdf`);
    await waitForFocus();
    await shareFile({ name: fileName, type: 'application/pdf', content }, fileName);
    return fileName;
  };
}

/** Every file system takes letters and digits of any language. All else becomes a hyphen. */
export function sanitizeFileName(name: string): string {
  return name
    .normalize('NFC')
    .replace(/[^\p{L}\p{N}._]+/gu, '-')
    .replace(/^-/, '');
}
