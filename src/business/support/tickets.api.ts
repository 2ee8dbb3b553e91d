import { z } from 'zod';
import { call } from '@/core/call';
import { http } from '@/core/http';
import { eachOnce, listAnswer } from '@/core/listOf';
import type { MobileRole, MobileSession } from '@/core/session/record';
import {
  MOST_FILES,
  type SupportStatus,
  type SupportTicket,
  supportAttachmentSchema,
  supportTicketSchema,
  ticketPriorities,
} from './ticket';

/** The collection of each role. Operators have requests of their own, in `tenant/support`. */
const collections = {
  customer: '/api/customer/support/tickets',
  driver: '/api/driver/support/tickets',
  merchant: '/api/merchant/support/tickets',
  support: '/api/support/tickets',
} as const satisfies Partial<Record<MobileRole, string>>;

function collectionOf({ role, applicationOnly }: MobileSession) {
  if (applicationOnly) throw new Error('SUPPORT_SESSION_REQUIRED');
  if (role === 'tenant' || role === 'superadmin') throw new Error('SUPPORT_ROLE_UNAVAILABLE');
  return collections[role];
}

const text = (longest: number) => z.string().trim().min(1).max(longest);
export const LONGEST = { subject: 200, description: 10_000, note: 5_000, resolution: 10_000 };

const files = z.array(supportAttachmentSchema).max(MOST_FILES);

const newTicketBody = z.strictObject({
  subject: text(LONGEST.subject),
  description: text(LONGEST.description),
  priority: z.enum(ticketPriorities).optional(),
  category: z.enum(['order', 'delivery', 'payment', 'account']).optional(),
  attachments: files.optional(),
});
export type SupportTicketCreate = z.infer<typeof newTicketBody>;

const changeBody = z.object({
  status: z.string().optional(),
  updateNote: text(LONGEST.note).optional(),
  resolutionNotes: text(LONGEST.resolution).optional(),
  noteAttachments: files,
});

/**
 * The ticket as it was when the user began to write: the server compares the version, and the texts depend on the
 * status.
 */
export type SeenTicket = Pick<SupportTicket, 'id' | 'updatedAt' | 'status' | 'resolutionNotes'>;

export type SupportReplyInput = {
  message: string;
  attachments: SupportTicket['attachments'];
  /** Only the support role may set a status. */
  status?: SupportStatus;
};

/** Whether the text of an answer is sent as the resolution of the ticket and not as a note. */
export function isResolution({ status, resolutionNotes }: SeenTicket, next?: SupportStatus): boolean {
  return next ? next === 'RESOLVED' : status === 'RESOLVED' && !resolutionNotes;
}

/**
 * The body of an answer. Support has to send the status with every note, and the server wants the resolution with the
 * status RESOLVED, so a note on a resolved ticket repeats its resolution.
 */
export function buildSupportReply(
  role: MobileRole,
  seen: SeenTicket,
  { message, attachments, status }: SupportReplyInput,
) {
  if (role !== 'support') return changeBody.parse({ updateNote: message, noteAttachments: attachments });
  const known = !status && seen.status === 'RESOLVED' ? (seen.resolutionNotes ?? undefined) : undefined;
  return changeBody.parse({
    status: status ?? seen.status,
    noteAttachments: attachments,
    ...(isResolution(seen, status) ? { resolutionNotes: message } : { updateNote: message, resolutionNotes: known }),
  });
}

const ticketsAnswer = listAnswer(supportTicketSchema).transform(eachOnce);

/** The tickets of the signed-in user; for the support role, those that it works on. */
export const supportContractApi = {
  async list(session: MobileSession): Promise<SupportTicket[]> {
    return http({ path: collectionOf(session), ...call(session), answer: ticketsAnswer });
  },

  async detail(session: MobileSession, id: string): Promise<SupportTicket> {
    return http({
      path: `${collectionOf(session)}/{id}`,
      values: { id },
      ...call(session),
      answer: supportTicketSchema.refine((ticket) => ticket.id === id),
    });
  },

  async create(session: MobileSession, ticket: SupportTicketCreate, key: string): Promise<SupportTicket> {
    return http({
      method: 'POST',
      path: collectionOf(session),
      ...call(session, { 'idempotency-key': key }),
      body: newTicketBody.parse(ticket),
      answer: supportTicketSchema,
    });
  },

  async answer(session: MobileSession, seen: SeenTicket, answer: SupportReplyInput): Promise<SupportTicket> {
    const body = buildSupportReply(session.role, seen, answer);
    return http({
      method: 'PATCH',
      path: `${collectionOf(session)}/{id}`,
      values: { id: seen.id },
      ...call(session),
      body: { expectedUpdatedAt: seen.updatedAt, ...body },
      answer: supportTicketSchema.refine(
        ({ id, status }) => id === seen.id && (!body.status || status === body.status),
      ),
    });
  },
};
