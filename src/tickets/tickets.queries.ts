import { api } from '@/business/adapter';
import type { SupportTicket } from '@/business/support/ticket';
import type { SupportReplyInput, SupportTicketCreate } from '@/business/support/tickets.api';
import { ask } from '@/core/ask';
import { sameText } from '@/core/sameText';
import { useCommand } from '@/ui/commands/useCommand';
import { showNewRecord, useSessionQuery } from '@/ui/reads/useSessionQuery';

const supportTicketsKey = ['support', 'tickets'];
const supportTicketKey = (id: string) => ['support', 'ticket', id];

export function useSupportTickets() {
  return useSessionQuery({ key: supportTicketsKey, read: (user) => api().support.list(user) });
}

export function useSupportTicket(id: string) {
  return useSessionQuery({ key: supportTicketKey(id), read: (user) => api().support.detail(user, id), needs: id });
}

/** Finds a new ticket by its texts, as the client does not know its id when the answer was lost. */
export function newTicketIn<Ticket extends { id: string; subject: string; description: string }>(
  tickets: Ticket[] | undefined,
  { subject, description }: Pick<Ticket, 'subject' | 'description'>,
  before: Ticket[],
): Ticket | undefined {
  return tickets?.find(
    (ticket) =>
      sameText(ticket.subject, subject) &&
      sameText(ticket.description, description) &&
      !before.some(({ id }) => id === ticket.id),
  );
}

type Creation = { ticket: SupportTicketCreate; form: string; known: SupportTicket[] | undefined };

/** Resolves to the new ticket, which is found in the list when the answer was lost. */
export function useCreateSupportTicket() {
  return useCommand<Creation, SupportTicket | undefined>({
    lock: () => 'new ticket',
    plan: (user, { ticket, form, known }) =>
      ask({
        record: 'new ticket',
        intent: ticket,
        form,
        known,
        create: (key) => api().support.create(user, ticket, key),
        list: () => api().support.list(user),
        find: (listed, before) => newTicketIn(listed, ticket, before),
      }),
    show: (cache, created, _, user) =>
      created && showNewRecord(cache, user, created, { lists: supportTicketsKey, page: supportTicketKey(created.id) }),
    changes: () => [supportTicketsKey],
  });
}

/**
 * Sends an answer for the ticket as it was when the user began to write. The server refuses it if the ticket has
 * changed since.
 */
export function useReplySupportTicket(id: string) {
  return useCommand<{ seen: SupportTicket; answer: SupportReplyInput }, SupportTicket>({
    shownBy: supportTicketKey(id),
    lock: () => `ticket ${id}`,
    plan: (user, { seen, answer }) => ({
      record: `ticket ${id}`,
      intent: answer,
      before: seen,
      send: () => api().support.answer(user, seen, answer),
      read: () => api().support.detail(user, id),
      isDone: (now) => isAnswered(now, seen, answer),
    }),
    changes: () => [supportTicketsKey],
  });
}

/**
 * Whether the answer has arrived: the ticket holds it now, and did not when the user began to write. The status tells only
 * where a case is solved in the same words as before, as the server may set another one than was sent.
 */
export function isAnswered(now: SupportTicket, seen: SupportTicket, { message, status }: SupportReplyInput): boolean {
  const isNoted = now.messages.some(
    (note) => sameText(note.message, message) && !seen.messages.some(({ id }) => id === note.id),
  );
  const isResolution = sameText(now.resolutionNotes, message) && now.updatedAt !== seen.updatedAt;
  return isNoted || (isResolution && (!sameText(seen.resolutionNotes, message) || now.status === status));
}
