/*
 * Makes the requests with which a store lists, reads, creates, changes and deletes its support
 * tickets. Each function adds the session through call and has the answer checked against a schema
 * before it resolves. A change or deletion also sends the updatedAt of the version the store has
 * seen.
 */
import { z } from 'zod';
import type { SupportAttachment, ticketPriorities } from '@/business/support/ticket';
import { call } from '@/core/call';
import { sameId } from '@/core/fields';
import { http } from '@/core/http';
import { listAnswer } from '@/core/listOf';
import type { MobileSession } from '@/core/session/record';
import { type MerchantSupportTicket, merchantTicketSchema, type ticketCategories } from './merchantTickets';

const ALL = '/api/merchant/support/tickets';
const ONE = '/api/merchant/support/tickets/{ticketId}';

export type NewTicket = {
  subject: string;
  description: string;
  category: (typeof ticketCategories)[number];
  priority: (typeof ticketPriorities)[number];
  relatedOrderId?: string;
};

export type TicketUpdate = Pick<NewTicket, 'subject' | 'description' | 'relatedOrderId'> & {
  updateNote?: string;
  noteAttachments?: SupportAttachment[];
};

const ticketsAnswer = listAnswer(merchantTicketSchema);

export function listMerchantTickets(merchant: MobileSession): Promise<MerchantSupportTicket[]> {
  return http({ path: ALL, ...call(merchant), answer: ticketsAnswer });
}

export function getMerchantTicket(merchant: MobileSession, ticketId: string): Promise<MerchantSupportTicket> {
  // The id is compared as well as the shape, so a well-formed answer about another ticket is
  // rejected.
  return http({
    path: ONE,
    values: { ticketId },
    ...call(merchant),
    answer: merchantTicketSchema.refine(({ id }) => id === ticketId),
  });
}

export function createMerchantTicket(
  merchant: MobileSession,
  body: NewTicket,
  key: string,
): Promise<MerchantSupportTicket> {
  // The caller supplies the key and has to repeat it when sending the same ticket again; a fresh
  // key would mark the request as a separate creation.
  const headers = { 'idempotency-key': key };
  return http({ method: 'POST', path: ALL, ...call(merchant, headers), body, answer: merchantTicketSchema });
}

/** The version that the store has seen. The server refuses to overwrite a newer one. */
type Seen = Pick<MerchantSupportTicket, 'id' | 'updatedAt'>;

export function updateMerchantTicket(
  merchant: MobileSession,
  { id, updatedAt }: Seen,
  update: TicketUpdate,
): Promise<MerchantSupportTicket> {
  return http({
    method: 'PATCH',
    path: ONE,
    values: { ticketId: id },
    ...call(merchant),
    body: { expectedUpdatedAt: updatedAt, ...update },
    answer: merchantTicketSchema.refine((ticket) => ticket.id === id),
  });
}

export async function deleteMerchantTicket(merchant: MobileSession, { id, updatedAt }: Seen): Promise<void> {
  // Resolves only if the answer has ok set to true and passes the check on this id; any other body
  // makes the deletion fail.
  await http({
    method: 'DELETE',
    path: ONE,
    values: { ticketId: id },
    query: { expectedUpdatedAt: updatedAt },
    ...call(merchant),
    answer: z.object({ ok: z.literal(true), id: sameId(id) }),
  });
}
