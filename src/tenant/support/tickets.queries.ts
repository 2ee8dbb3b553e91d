import { hasStatus } from '@/core/apiError';
import { ask } from '@/core/ask';
import { sameText } from '@/core/sameText';
import { useCommand } from '@/ui/commands/useCommand';
import { showNewRecord, useSessionQuery } from '@/ui/reads/useSessionQuery';
import type { TenantSupportFilter, TenantSupportTicket } from './tickets';
import {
  createPlatformRequest,
  deleteTicket,
  getTicket,
  listTickets,
  type PlatformRequest,
  type TenantSupportPatch,
  updateTicket,
} from './tickets.api';

const TICKETS = ['tenant-support', 'tickets'];
const STATS = ['tenant-support', 'stats'];
const ticketKey = (id: string) => ['tenant-support', 'ticket', id];

export function useTenantSupportTickets(scope: TenantSupportFilter) {
  return useSessionQuery({
    role: 'tenant',
    key: [...TICKETS, ...Object.values(scope)],
    read: (tenant) => listTickets(tenant, scope),
  });
}

export function useTenantSupportTicket(id: string) {
  return useSessionQuery({
    role: 'tenant',
    key: ticketKey(id),
    needs: id,
    read: (tenant) => getTicket(tenant, id),
  });
}

type NewRequest = {
  request: PlatformRequest;
  /** Identifies the form, so that it creates one ticket however often it is sent; `since` is when it was opened. */
  form: string;
  since: number;
};

/** Resolves to the new ticket, which is found in the list when the answer was lost. */
export function useTenantSupportCreateTicket() {
  return useCommand<NewRequest, TenantSupportTicket | undefined>({
    role: 'tenant',
    lock: () => 'platform request',
    plan: (tenant, { request, form, since }) =>
      ask({
        record: 'new platform request',
        intent: request,
        form,
        // Nothing has to be read first: what is older than the form is told by its time.
        known: [],
        create: (key) => createPlatformRequest(tenant, request, key),
        list: () => listTickets(tenant, { direction: 'ESCALATION', range: '7d', sourceType: 'ALL' }),
        find: (listed) =>
          listed.find(
            ({ subject, description, createdAt }) =>
              sameText([subject, description], [request.subject, request.description]) &&
              Date.parse(createdAt) >= since,
          ),
      }),
    show: (cache, created, _, tenant) =>
      created &&
      showNewRecord(cache, tenant, created, { lists: [...TICKETS, 'ESCALATION'], page: ticketKey(created.id) }),
    changes: () => [TICKETS, STATS],
  });
}

type TicketChange = {
  /** The ticket as it was when the user began. */
  seen: TenantSupportTicket;
  patch: TenantSupportPatch;
};

export function useTenantSupportUpdateTicket() {
  return useCommand<TicketChange, TenantSupportTicket>({
    role: 'tenant',
    lock: ({ seen }) => `ticket ${seen.id}`,
    shownBy: ({ seen }) => ticketKey(seen.id),
    plan: (tenant, { seen, patch }) => ({
      record: `ticket ${seen.id}`,
      intent: patch,
      before: seen,
      send: () => updateTicket(tenant, seen, patch),
      read: () => getTicket(tenant, seen.id),
      isDone: (now, before) => isUpdated(now, before, patch),
    }),
    changes: () => [TICKETS, STATS],
  });
}

/**
 * Whether the ticket holds what was sent. A new version alone may be a colleague's work. The note has arrived when the
 * ticket has one more of its text than before, in whatever order the server lists them. It brings its files with it,
 * which a server may list with the ticket instead. The status tells only where nothing new was written, as the server may
 * set another one than was sent.
 */
export function isUpdated(now: TenantSupportTicket, before: TenantSupportTicket, patch: TenantSupportPatch): boolean {
  const { status, updateNote, resolutionNotes, noteAttachments, subject, description, escalateToSuperAdmin } = patch;
  const countIn = ({ notes }: TenantSupportTicket) =>
    notes.filter(({ message }) => sameText(message, updateNote)).length;
  const isSolved = resolutionNotes !== undefined && !sameText(resolutionNotes, before.resolutionNotes);
  const isWritten = isSolved || updateNote !== undefined || noteAttachments !== undefined;
  const wanted = {
    status: isWritten ? undefined : status,
    resolutionNotes,
    subject,
    description,
    isEscalated: escalateToSuperAdmin,
  };
  const facts = Object.entries(wanted).filter(([, value]) => value !== undefined);
  return (
    now.updatedAt !== before.updatedAt &&
    facts.every(([name, value]) => sameText(now[name as keyof typeof wanted], value)) &&
    (updateNote === undefined
      ? (noteAttachments ?? []).every(({ url }) =>
          now.notes.some((note) => note.attachments.some((file) => file.url === url)),
        )
      : countIn(now) > countIn(before))
  );
}

/** Deletes a request to the platform that is still new. */
export function useTenantSupportDeleteTicket() {
  return useCommand<TenantSupportTicket, TenantSupportTicket | undefined>({
    role: 'tenant',
    lock: ({ id }) => `ticket ${id}`,
    plan: (tenant, seen) => ({
      record: `deletion of ticket ${seen.id}`,
      intent: 'delete',
      before: seen,
      send: async () => {
        await deleteTicket(tenant, seen);
        return undefined;
      },
      read: () =>
        getTicket(tenant, seen.id).catch((error) => {
          if (hasStatus(error, 404)) return undefined;
          throw error;
        }),
      isDone: (now) => now === undefined,
    }),
    show: (cache, _, { id }) =>
      cache.setQueriesData<TenantSupportTicket[]>({ queryKey: TICKETS }, (list) =>
        list?.filter((one) => one.id !== id),
      ),
    changes: ({ id }) => [TICKETS, STATS, ticketKey(id)],
  });
}
