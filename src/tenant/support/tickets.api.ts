/*
 * Sends the tenant's ticket requests and checks each answer before handing it on. Tickets are
 * parsed by the shared schema and also compared with the session's tenant and, where one was asked
 * for, the ticket id. Changes and deletions carry the `updatedAt` the user last saw.
 */
import { z } from 'zod';
import type { SupportAttachment, SupportStatus } from '@/business/support/ticket';
import { call } from '@/core/call';
import { sameId } from '@/core/fields';
import { http } from '@/core/http';
import { eachOnce, listAnswer } from '@/core/listOf';
import type { MobileSession } from '@/core/session/record';
import { type TenantSupportFilter, type TenantSupportTicket, ticketSchema } from './tickets';

const ALL = '/api/tenant/support/tickets';
const ONE = '/api/tenant/support/tickets/{ticketId}';

export type TenantSupportPatch = {
  status?: SupportStatus;
  updateNote?: string;
  resolutionNotes?: string;
  subject?: string;
  description?: string;
  noteAttachments?: SupportAttachment[];
  /**
   * Can only be `true` or absent, as a patch has no way to take an escalation back.
   */
  escalateToSuperAdmin?: true;
};

export type PlatformRequest = { subject: string; description: string };

const ticketsAnswer = z.object({ tickets: listAnswer(ticketSchema) });

const ofTenant = ({ tenantId }: MobileSession) => ticketSchema.refine((ticket) => ticket.tenantId === tenantId);

/**
 * Tickets of another tenant are dropped from the list one by one, whereas in a single-ticket
 * answer they fail the whole check.
 */
export async function listTickets(session: MobileSession, { direction, range, sourceType }: TenantSupportFilter) {
  const query = { direction, range, sourceType: sourceType === 'ALL' ? undefined : sourceType };
  const { tickets } = await http({ path: ALL, query, ...call(session), answer: ticketsAnswer });
  return eachOnce(tickets.filter(({ tenantId }) => tenantId === session.tenantId));
}

export function getTicket(session: MobileSession, ticketId: string): Promise<TenantSupportTicket> {
  const answer = ofTenant(session).refine(({ id }) => id === ticketId);
  return http({ path: ONE, values: { ticketId }, ...call(session), answer });
}

/**
 * The caller supplies `key`, so a repeated attempt can carry the same one and be recognized as the
 * same request.
 */
export async function createPlatformRequest(
  session: MobileSession,
  body: PlatformRequest,
  key: string,
): Promise<TenantSupportTicket> {
  const answer = z.object({ ticket: ofTenant(session).refine(({ direction }) => direction === 'ESCALATION') });
  const headers = { 'idempotency-key': key };
  const { ticket } = await http({ method: 'POST', path: ALL, ...call(session, headers), body, answer });
  return ticket;
}

/** The version that the user has seen. The server refuses to overwrite a newer one. */
type Seen = Pick<TenantSupportTicket, 'id' | 'updatedAt'>;

/**
 * An answer with the old `updatedAt`, another status than the patch asked for, or a missing
 * escalation is rejected. That happens after sending, so a rejection does not prove that nothing
 * was saved.
 */
export function updateTicket(
  session: MobileSession,
  seen: Seen,
  patch: TenantSupportPatch,
): Promise<TenantSupportTicket> {
  return http({
    method: 'PATCH',
    path: ONE,
    values: { ticketId: seen.id },
    ...call(session),
    body: { expectedUpdatedAt: seen.updatedAt, ...patch },
    answer: ofTenant(session).refine(
      ({ id, updatedAt, status, isEscalated }) =>
        id === seen.id &&
        updatedAt !== seen.updatedAt &&
        status === (patch.status ?? status) &&
        (isEscalated || !patch.escalateToSuperAdmin),
    ),
  });
}

/**
 * `strictObject` rejects extra keys, so only a bare confirmation for this id counts as deleted.
 */
export async function deleteTicket(session: MobileSession, { id, updatedAt }: Seen): Promise<void> {
  await http({
    method: 'DELETE',
    path: ONE,
    values: { ticketId: id },
    query: { expectedUpdatedAt: updatedAt },
    ...call(session),
    answer: z.strictObject({ ok: z.literal(true), id: sameId(id) }),
  });
}
