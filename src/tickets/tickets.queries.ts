import { api } from '@/business/adapter';
import type { Ticket } from '@/business/support/ticket';
import type { NewTicket, TicketAnswer } from '@/business/support/tickets.api';
import { beforeSending } from '@/core/apiError';
import { settle } from '@/core/settle';
import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';

const TICKETS = ['support', 'tickets'];
const ticketKey = (id: string) => ['support', 'ticket', id];

export function useTickets() {
  return useSessionQuery({ key: TICKETS, read: (user) => api().support.list(user) });
}

export function useTicket(id: string) {
  return useSessionQuery({ key: ticketKey(id), read: (user) => api().support.detail(user, id), needs: id });
}

/** The ticket of these words that was not there before. */
export function newIn(tickets: Ticket[] | undefined, { subject, description }: NewTicket, before: Ticket[]) {
  return tickets?.find(
    (ticket) =>
      ticket.subject === subject.trim() &&
      ticket.description === description.trim() &&
      !before.some(({ id }) => id === ticket.id),
  );
}

type Creation = { ticket: NewTicket; form: string; known: Ticket[] | undefined };

/** Resolves to the new ticket. The list tells of one whose answer got lost. */
export function useCreateTicket() {
  return useCommand<Creation, Ticket | undefined>({
    lock: () => 'new ticket',
    plan: async (user, { ticket, form, known }) => {
      const read = () => api().support.list(user);
      const before = known ?? (await beforeSending(read()));
      const after = await settle({
        record: 'new ticket',
        intent: ticket,
        form,
        before,
        read,
        send: async (earlier, keyFor) => [await api().support.create(user, ticket, keyFor(ticket)), ...earlier],
        isDone: (now) => newIn(now, ticket, before) !== undefined,
      });
      return newIn(after, ticket, before);
    },
    changes: () => [TICKETS],
  });
}

/** Counts for the ticket as it was when somebody began to write. One that has changed since is refused, and read anew. */
export function useAnswerTicket(id: string) {
  return useCommand<{ seen: Ticket; answer: TicketAnswer }, Ticket>({
    shownBy: ticketKey(id),
    lock: () => `ticket ${id}`,
    plan: (user, { seen, answer }) => ({
      record: `ticket ${id}`,
      intent: answer,
      before: seen,
      send: () => api().support.answer(user, seen, answer),
      read: () => api().support.detail(user, id),
      isDone: (now) => isAnswered(now, seen, answer),
    }),
    changes: () => [TICKETS],
  });
}

/** It holds the answer, which it did not when somebody began to write. */
export function isAnswered(now: Ticket, seen: Ticket, { message, status }: TicketAnswer): boolean {
  const text = message.trim();
  const isNoted = now.messages.some((note) => note.message === text && !seen.messages.some(({ id }) => id === note.id));
  const isResolution = now.resolutionNotes === text && now.updatedAt !== seen.updatedAt;
  return (isNoted || isResolution) && (!status || now.status === status);
}
