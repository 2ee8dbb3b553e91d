import { z } from 'zod';

/** The files that an application takes, each with the bytes that it begins with. */
const fileTypes = new Map<string, { extension: string; start: string }>([
  ['application/pdf', { extension: 'pdf', start: '%PDF-' }],
  ['image/png', { extension: 'png', start: '\x89PNG\r\n\x1a\n' }],
  ['image/jpeg', { extension: 'jpg', start: '\xff\xd8\xff' }],
  ['image/webp', { extension: 'webp', start: 'RIFF' }],
]);

export const documentTypes = [...fileTypes.keys()];

const MAX_BYTES = 5 * 1024 * 1024;

export function isDocumentSize(bytes: number): boolean {
  return bytes > 0 && bytes <= MAX_BYTES;
}

/** The file is what its type says, whatever the server calls it. */
export function isDocumentOf(type: string, content: Uint8Array): boolean {
  const start = fileTypes.get(type)?.start;
  if (!start || !isDocumentSize(content.length)) return false;
  return [...start].every((character, index) => character.charCodeAt(0) === content[index]);
}

export function extensionOf(type: string): string {
  return fileTypes.get(type)?.extension ?? '';
}

const time = z.iso.datetime({ offset: true });
const documentType = z.string().max(128);

const documentSchema = z.object({
  id: z.guid(),
  type: documentType,
  fileName: z.string().max(512),
  mimeType: z.string().max(128),
  sizeBytes: z.int().min(0),
  uploadedAt: time,
  /** "READY" marks the current file. Any other one has been replaced or withdrawn and can no longer be opened. */
  status: z.string().max(64),
  reviewStatus: z.enum(['PENDING', 'ACCEPTED', 'REPLACEMENT_REQUESTED']),
  reviewComment: z.string().max(1000).nullable(),
  reviewedAt: time.nullable(),
  replacesDocumentId: z.string().nullable(),
  downloadUrl: z.string().max(2048).nullable(),
});

/** One uploaded file of an application. */
export type ApplicationDocument = z.infer<typeof documentSchema>;

/** The fields needed to open an uploaded file, also one that does not belong to an application. */
export type StoredDocument = Pick<ApplicationDocument, 'id' | 'status' | 'fileName' | 'mimeType' | 'downloadUrl'>;

/** What has been asked for, what has come, and what the reviewer says of it. */
export const applicationDocumentSummarySchema = z.object({
  requiredTypes: z.array(documentType).max(100),
  missingTypes: z.array(documentType).max(100),
  pendingReviewTypes: z.array(documentType).max(100),
  /** Every required document is there and accepted. */
  approvalReady: z.boolean(),
  /** What the reviewer wants in addition. */
  requests: z
    .array(z.object({ type: documentType, comment: z.string().max(1000), status: z.enum(['OPEN', 'FULFILLED']) }))
    .max(200),
  documents: z.array(documentSchema).max(200),
});
export type DocumentSummary = z.infer<typeof applicationDocumentSummarySchema>;

export function isCurrent({ status }: ApplicationDocument): boolean {
  return status === 'READY';
}

/** Only a current file has an address, and that is always the one of its own id. */
export function isReadable({ id, status, downloadUrl, mimeType }: StoredDocument): boolean {
  return status === 'READY' && downloadUrl === `/api/documents/${id}` && fileTypes.has(mimeType);
}
