import { z } from 'zod';
import { hasStatus } from '@/core/apiError';
import { http, httpMultipart } from '@/core/http';
import type { Language } from '@/core/market';
import type { MobileSession } from '@/core/session/record';
import type { PickedDocument } from '@/platform/documents';
import { appendFile } from '@/platform/formFile';
import { openFile, type SharedFile, saveFile } from '@/platform/sharing';
import type { ApplicationType } from './applicantTypes';
import { documentTypes, extensionOf, isDocumentOf, isDocumentSize, type StoredDocument } from './documents';

/** Time-out for uploads and downloads, which take long on a slow line. */
const UPLOAD_TIMEOUT_MS = 45_000;
const DOWNLOAD_TIMEOUT_MS = 30_000;

/** The file is of a kind or a size that no application takes. */
export class DocumentRefused extends Error {
  override name = 'DocumentRefused';
}

/** The application was not taken because a document is missing. The cause is the server's refusal. */
export class DocumentMissing extends Error {
  override name = 'DocumentMissing';
}

/**
 * Uploads a picked file. A kind or size that no application takes is refused before sending. `fields` say what the file
 * is, and go first: a server may read them before the file has arrived.
 */
export async function sendDocument<Answer>(
  { uri, name, type = '', size }: PickedDocument,
  fields: Record<string, string>,
  send: (formData: FormData) => Promise<Answer>,
): Promise<Answer> {
  if (!documentTypes.includes(type) || (size !== undefined && !isDocumentSize(size))) throw new DocumentRefused();
  const formData = new FormData();
  for (const [field, value] of Object.entries(fields)) formData.append(field, value);
  await appendFile(formData, 'file', { uri, name, type });
  return send(formData).catch((error) => {
    throw hasStatus(error, 413, 415) ? new DocumentRefused() : error;
  });
}

type Upload = {
  application: { type: ApplicationType; id: string };
  documentType: string;
  file: PickedDocument;
  language: Language;
  /** Whoever has signed in, or the token of a draft that is filled in without a session. */
  by: { session: MobileSession } | { registrationToken: string };
};

export async function uploadApplicantDocument({
  application,
  documentType,
  file,
  language,
  by,
}: Upload): Promise<void> {
  const fields = {
    application_type: application.type,
    application_id: application.id,
    document_type: documentType,
    ...('registrationToken' in by && { registration_token: by.registrationToken }),
  };
  await sendDocument(file, fields, (formData) =>
    httpMultipart({
      path: '/api/applications/documents',
      session: 'session' in by ? by.session : undefined,
      headers: { 'x-locale': language },
      timeoutMs: UPLOAD_TIMEOUT_MS,
      formData,
      answer: z.object({ success: z.literal(true), documentId: z.guid(), type: z.literal(documentType) }),
    }),
  );
}

/** `isStillHere` keeps the file from opening over another screen that the person has gone to meanwhile. */
const handOver =
  (take: typeof openFile) =>
  async (session: MobileSession, document: StoredDocument, isStillHere: () => boolean): Promise<void> => {
    const file = await downloadDocument(session, document);
    if (isStillHere()) await take(file);
  };

/** Shows an uploaded file in the phone's own viewer. The caller offers only what `isReadable`. */
export const openApplicationDocument = handOver(openFile);

/** Puts a copy into a folder that the person chooses. */
export const saveApplicationDocument = handOver(saveFile);

/** An uploaded picture as the app shows it by itself. Nothing of it is kept on the device. */
export async function downloadPicture(session: MobileSession, document: StoredDocument): Promise<string> {
  const { type, content } = await downloadDocument(session, document);
  return `data:${type};base64,${toBase64(content)}`;
}

/** Bytes that are converted at once: `String.fromCharCode` takes only so many arguments. */
const CHUNK = 0x8000;

function toBase64(bytes: Uint8Array): string {
  const chunks: string[] = [];
  for (let start = 0; start < bytes.length; start += CHUNK) {
    chunks.push(String.fromCharCode(...bytes.subarray(start, start + CHUNK)));
  }
  return btoa(chunks.join(''));
}

/** Nothing of it is on the device yet. */
export async function downloadDocument(
  session: MobileSession,
  { id, mimeType: type, fileName }: StoredDocument,
): Promise<SharedFile & { content: Uint8Array<ArrayBuffer> }> {
  const content = await http({
    path: '/api/documents/{id}',
    values: { id },
    session,
    headers: { Accept: type, 'x-locale': session.locale },
    // A session without a token gets the file at an address that is made for this one download.
    handsOutAt: session.accessToken ? undefined : (address) => isGrantFor(id, address),
    timeoutMs: DOWNLOAD_TIMEOUT_MS,
    answer: z.instanceof(Uint8Array<ArrayBuffer>).refine((bytes) => isDocumentOf(type, bytes)),
  });
  return { name: plainName(fileName) || `document.${extensionOf(type)}`, type, content };
}

/** A person may have named the file with signs that no folder takes, or that lead to another one. */
const plainName = (name: string) => name.replace(/[\\/:*?"<>|\p{Cc}]/gu, '_').replace(/^\.+/, '');

function isGrantFor(id: string, { pathname, searchParams }: URL): boolean {
  const names = [...searchParams.keys()].sort().join();
  return (
    pathname === `/api/documents/${id}/download` &&
    names === 'disposition,grant' &&
    searchParams.get('grant') !== '' &&
    searchParams.get('disposition') === 'attachment'
  );
}
