import { z } from 'zod';
import { readPart } from '@/core/answers';
import { asString, firstPresent } from '@/core/coercion';
import { anyRecord, flag } from '@/core/fields';
import { listOf } from '@/core/listOf';

export const supportStatuses = [
  'NEW',
  'OPEN',
  'UNDER_REVIEW',
  'IN_PROGRESS',
  'WAITING_CUSTOMER',
  'WAITING_THIRD_PARTY',
  'WAITING_INTERNAL',
  'RESOLVED',
  'CLOSED',
] as const;
export type SupportStatus = (typeof supportStatuses)[number];

export const ticketPriorities = ['low', 'medium', 'high', 'urgent'] as const;

/** File types that the server accepts in a ticket and every role can open. */
export const ticketFileTypes = ['image/jpeg', 'image/png', 'image/webp', 'application/pdf'] as const;
export const MOST_FILES = 10;

const fileUrl = z.string().regex(/^\/api\/documents\/[\w-]{1,191}$/);

export const supportAttachmentSchema = z.object({
  name: z.string().trim().min(1).max(255),
  url: fileUrl,
  type: z.enum(ticketFileTypes),
});
/** A picture or a PDF in a ticket, an answer or a note. */
export type SupportAttachment = z.infer<typeof supportAttachmentSchema>;

/** The server has several names for the name of a file, which tells its type where that is missing. */
const file = anyRecord
  .transform((entry) => {
    const name = asString(firstPresent(entry, 'name', 'fileName', 'label')) || 'attachment';
    return { ...entry, name, type: asString(entry.type) || typeOf(name) };
  })
  .pipe(supportAttachmentSchema);

const typeOf = (name: string) =>
  ticketFileTypes.find((type) => name.toLowerCase().endsWith(`.${type.split('/')[1]}`)) ?? 'image/jpeg';

/** The files of a ticket or a message, as the server lists them. */
export const ticketFiles = listOf(file);

const id = z.string().trim().min(1).max(191);
/** The app sends `updatedAt` back unchanged as the version that the user has seen, so the format is strict. */
const time = z.iso.datetime();
const text = z.string().nullish();

const messageSchema = z.object({
  id,
  authorRole: z.string().min(1),
  authorName: text.transform((name) => name ?? ''),
  message: z.string(),
  /** Only shown, never sent back, so it may have a time zone offset, unlike the ticket's own times. */
  createdAt: z.iso.datetime({ offset: true }),
  attachments: ticketFiles,
});
export type SupportTicketMessage = z.infer<typeof messageSchema>;

const messages = z.array(messageSchema);

/** A support ticket with its conversation. */
export const supportTicketSchema = z
  .object({
    id,
    /** The role that opened the ticket, or the app it came from. */
    sourceType: z.string().min(1),
    subject: z.string().min(1),
    description: z.string(),
    status: z.enum(supportStatuses),
    priority: z.enum(ticketPriorities),
    createdAt: time,
    updatedAt: time,
    escalatedToSuperAdmin: flag,
    relatedOrderId: text,
    resolutionNotes: text,
    category: text,
    attachments: ticketFiles,
    notes: messages.nullish(),
    messages: z.unknown().optional(),
  })
  // `notes` replaces the older field `messages`, also when it is empty. Either may be null if there are no messages.
  .transform(({ notes, messages: older, ...ticket }, { issues }) => {
    const read = notes ?? readPart('messages', messages, older === undefined ? notes : older);
    if (read) return { ...ticket, messages: read };
    issues.push({ code: 'custom', message: 'A ticket has messages.', input: older });
    return z.NEVER;
  });
export type SupportTicket = z.infer<typeof supportTicketSchema>;
