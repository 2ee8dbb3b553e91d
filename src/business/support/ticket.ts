import { z } from 'zod';
import { listOf } from '@/core/listOf';

export const supportStatuses = [
  'NEW',
  'OPEN',
  'UNDER_REVIEW',
  'IN_PROGRESS',
  'WAITING_CUSTOMER',
  'WAITING_THIRD_PARTY',
  'RESOLVED',
  'CLOSED',
] as const;
export type SupportStatus = (typeof supportStatuses)[number];

export const ticketPriorities = ['low', 'medium', 'high', 'urgent'] as const;

/** What a ticket takes, and what every role can open again. */
export const ticketFileTypes = ['image/jpeg', 'image/png', 'image/webp', 'application/pdf'] as const;
export const MOST_FILES = 10;

const fileUrl = z.string().regex(/^\/api\/documents\/[\da-f-]{36}$/i);

export const supportAttachmentSchema = z.object({
  name: z.string().trim().min(1).max(255),
  url: fileUrl,
  type: z.enum(ticketFileTypes),
});
/** A picture or a PDF in a ticket, an answer or a note. */
export type SupportAttachment = z.infer<typeof supportAttachmentSchema>;

const id = z.string().trim().min(1).max(191);
/** The app sends it back unchanged, as the version that somebody has seen. */
const time = z.iso.datetime();
const text = z.string().nullish();

const messageSchema = z.object({
  id,
  authorRole: z.string().min(1),
  authorName: text.transform((name) => name ?? ''),
  message: z.string(),
  /** Only shown, so it may name a time zone, unlike the ticket's own times. */
  createdAt: z.iso.datetime({ offset: true }),
  attachments: listOf(supportAttachmentSchema),
});
export type SupportTicketMessage = z.infer<typeof messageSchema>;

const messages = z.array(messageSchema);

/** Somebody's question, and all that was answered. */
export const supportTicketSchema = z
  .object({
    id,
    tenantId: z.string().optional(),
    /** Who has opened it, or in which app. */
    sourceType: z.string().min(1),
    sourceRefId: z.string().nullable(),
    subject: z.string().min(1),
    description: z.string(),
    status: z.enum(supportStatuses),
    priority: z.enum(ticketPriorities),
    createdAt: time,
    updatedAt: time,
    escalatedToSuperAdmin: z.boolean(),
    relatedOrderId: text,
    resolutionNotes: text,
    category: z.string().optional(),
    attachments: listOf(supportAttachmentSchema),
    notes: messages.optional(),
    messages: z.unknown().optional(),
  })
  // Notes count also when there are none yet.
  .transform(({ notes, messages: older, ...ticket }, { issues }) => {
    const read = notes ? { data: notes } : messages.safeParse(older);
    if (read.data) return { ...ticket, messages: read.data };
    issues.push({ code: 'custom', message: 'A ticket has messages.', input: older });
    return z.NEVER;
  });
export type SupportTicket = z.infer<typeof supportTicketSchema>;
