import { beforeSending } from '@/core/apiError';
import { runCommand } from '@/core/runCommand';
import { sameText } from '@/core/sameText';
import { useCommand } from '@/ui/commands/useCommand';
import { sessionKey, useSessionQuery } from '@/ui/reads/useSessionQuery';
import type { MerchantSupportTicket } from './merchantTickets';
import {
  createMerchantTicket,
  deleteMerchantTicket,
  getMerchantTicket,
  listMerchantTickets,
  type NewTicket,
  type TicketUpdate,
  updateMerchantTicket,
} from './merchantTickets.api';

const TICKETS = ['merchant', 'support-tickets'];
const ticketKey = (id: string) => ['merchant', 'support-ticket', id];

export function useMerchantTickets() {
  return useSessionQuery({ role: 'merchant', key: TICKETS, read: listMerchantTickets });
}

export function useMerchantTicket(id: string) {
  return useSessionQuery({
    role: 'merchant',
    key: ticketKey(id),
    needs: id,
    read: (merchant) => getMerchantTicket(merchant, id),
  });
}

type Creation = {
  ticket: NewTicket;
  /** Identifies the form, so that it creates one ticket however often it is sent. */
  form: string;
  /** Id of the operator for whom it was written. Another one may be asked the same. */
  operator: string;
};

/** Finds a new ticket by its texts, as the client does not know its id when the answer was lost. */
export function findCreated(tickets: MerchantSupportTicket[], { subject, description }: NewTicket) {
  return tickets
    .filter((ticket) => sameText([ticket.subject, ticket.description], [subject, description]))
    .sort((one, other) => other.createdAt.localeCompare(one.createdAt))[0];
}

export function useCreateMerchantTicket() {
  return useCommand<Creation, MerchantSupportTicket[]>({
    role: 'merchant',
    shownBy: TICKETS,
    lock: () => 'new ticket',
    plan: async (merchant, { ticket, form, operator }, shown) => {
      const read = () => listMerchantTickets(merchant);
      return runCommand({
        record: `new ticket for ${operator}`,
        intent: ticket,
        form,
        // Without the earlier tickets, one of them with the same texts would be taken for the new one.
        before: shown ?? (await beforeSending(read())),
        read,
        send: async (before, keyFor) => [await createMerchantTicket(merchant, ticket, keyFor(ticket)), ...before],
        isDone: (now, before) => {
          const created = findCreated(now, ticket);
          return created !== undefined && !before.some(({ id }) => id === created.id);
        },
      });
    },
    show: (cache, tickets) => cache.setQueriesData({ queryKey: sessionKey(TICKETS) }, tickets),
  });
}

type Update = { seen: MerchantSupportTicket; update: TicketUpdate };

export function useUpdateMerchantTicket() {
  return useCommand<Update, MerchantSupportTicket>({
    role: 'merchant',
    lock: ({ seen }) => `ticket ${seen.id}`,
    shownBy: ({ seen }) => ticketKey(seen.id),
    plan: (merchant, { seen, update }) => ({
      record: `ticket ${seen.id}`,
      intent: update,
      before: seen,
      send: () => updateMerchantTicket(merchant, seen, update),
      read: () => getMerchantTicket(merchant, seen.id),
      isDone: (now, before) => isUpdated(now, before, update),
    }),
    changes: () => [TICKETS],
  });
}

/**
 * Whether the ticket holds what the store has sent. A new version alone may be the operator's work. The note has
 * arrived when the ticket has one more of it than before, in whatever order the server lists them. Its text tells, as a
 * server may leave out the files of a note; without a text, the files do.
 */
export function isUpdated(now: MerchantSupportTicket, before: MerchantSupportTicket, update: TicketUpdate): boolean {
  const { subject, description, relatedOrderId = now.relatedOrderId, updateNote, noteAttachments = [] } = update;
  const urls = (files: { url: string }[]) => JSON.stringify(files.map(({ url }) => url).sort());
  const countIn = ({ notes }: MerchantSupportTicket) =>
    notes.filter(({ message, attachments }) =>
      updateNote ? sameText(message, updateNote) : urls(attachments) === urls(noteAttachments),
    ).length;
  const isAnswered = countIn(now) > countIn(before);
  return (
    now.updatedAt !== before.updatedAt &&
    sameText([now.subject, now.description], [subject, description]) &&
    now.relatedOrderId === relatedOrderId &&
    (isAnswered || (!updateNote && noteAttachments.length === 0))
  );
}

export function useDeleteMerchantTicket() {
  return useCommand<MerchantSupportTicket, MerchantSupportTicket[]>({
    role: 'merchant',
    shownBy: TICKETS,
    lock: ({ id }) => `ticket ${id}`,
    plan: (merchant, seen, shown = []) => {
      const without = (tickets: MerchantSupportTicket[]) => tickets.filter(({ id }) => id !== seen.id);
      return {
        record: `deletion of ticket ${seen.id}`,
        intent: 'delete',
        before: shown,
        send: async (before) => {
          await deleteMerchantTicket(merchant, seen);
          return without(before);
        },
        read: () => listMerchantTickets(merchant),
        isDone: (now) => without(now).length === now.length,
      };
    },
    changes: ({ id }) => [ticketKey(id)],
  });
}
