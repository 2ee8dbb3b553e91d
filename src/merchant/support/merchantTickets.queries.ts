import { ask } from '@/core/ask';
import { sameText } from '@/core/sameText';
import { newTicketIn } from '@/tickets/tickets.queries';
import { useCommand } from '@/ui/commands/useCommand';
import { showNewRecord, useSessionQuery } from '@/ui/reads/useSessionQuery';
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
  /** The tickets on view. One of them with the same texts is not the new one. */
  known?: MerchantSupportTicket[];
};

/** Resolves to the new ticket, which is found in the list when the answer was lost. */
export function useCreateMerchantTicket() {
  return useCommand<Creation, MerchantSupportTicket | undefined>({
    role: 'merchant',
    lock: () => 'new ticket',
    plan: (merchant, { ticket, form, operator, known }) =>
      ask({
        record: `new ticket for ${operator}`,
        intent: ticket,
        form,
        known,
        create: (key) => createMerchantTicket(merchant, ticket, key),
        list: () => listMerchantTickets(merchant),
        find: (listed, before) => newTicketIn(listed, ticket, before),
      }),
    show: (cache, created, _, merchant) =>
      created && showNewRecord(cache, merchant, created, { lists: TICKETS, page: ticketKey(created.id) }),
    changes: () => [TICKETS],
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
