/*
 * Uploads a picked file through the endpoint for the user's role and brings the differing answers
 * into one attachment shape. `sendDocument` gets the file, the role's form fields and a callback
 * that makes the request. Each answer is checked against its schema first, and the attachment
 * built from it is parsed once more.
 */
import { z } from 'zod';
import { sendDocument } from '@/accounts/applications/documents.api';
import { type SupportAttachment, supportAttachmentSchema } from '@/business/support/ticket';
import { call } from '@/core/call';
import { httpMultipart } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import type { PickedDocument } from '@/platform/documents';

const UPLOAD_TIMEOUT_MS = 45_000;

const customerAnswer = z.object({ url: z.string(), name: z.string(), mime: z.string() });
/**
 * The link must belong to the returned document: id "d1" is accepted only with
 * "/api/documents/d1".
 */
const answer = z
  .object({ success: z.literal(true), documentId: z.string(), url: z.string(), fileName: z.string() })
  .refine(({ url, documentId }) => url === `/api/documents/${documentId}`);

/** Uploads a file. Customers can do so before their ticket exists; all others name the ticket that it belongs to. */
export async function uploadTicketFile(
  session: MobileSession,
  file: PickedDocument,
  ticketId = '',
): Promise<SupportAttachment> {
  // A ticket id given for a customer is not sent.
  const fields: Record<string, string> =
    session.role === 'customer' ? {} : { resourceType: 'TICKET', resourceId: ticketId };
  return sendDocument(file, fields, async (formData) => {
    const options = { ...call(session), timeoutMs: UPLOAD_TIMEOUT_MS, formData };
    if (session.role === 'customer') {
      const { mime, ...sent } = await httpMultipart({
        path: '/api/customer/support/uploads',
        ...options,
        answer: customerAnswer,
      });
      return supportAttachmentSchema.parse({ ...sent, type: mime });
    }
    const { url, fileName } =
      session.role === 'tenant'
        ? await httpMultipart({ path: '/api/tenant/uploads/document', ...options, answer })
        : await httpMultipart({ path: '/api/support/uploads', ...options, answer });
    // This answer has no file type, so the picked file's own type is used.
    return supportAttachmentSchema.parse({ url, name: fileName, type: file.type });
  });
}
