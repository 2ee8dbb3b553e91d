/*
 * Checks that a support agent who sends a reply learns whether it has arrived, for a plain note
 * and for two changes of status. Each row of the table holds a function built by answers, which
 * pairs the reply hook with a ticket prepared in the sandbox.
 */
import type { SupportStatus } from '@/business/support/ticket';
import { first, given, shown, signedIn, signInForEach } from '@/testing/lostCommands';
import { useReplySupportTicket, useSupportTickets } from '@/tickets/tickets.queries';
import { changeTicket } from '../../sandbox/support/tickets';

// Jest hoists this call above the imports, so the factory fetches signedIn through requireActual
// instead of using the imported name.
jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => jest.requireActual('@/testing/lostCommands').signedIn }));

signInForEach('support');

/** Writes to a case what an agent has written before. */
const answers = (status?: SupportStatus) =>
  given(
    () => useReplySupportTicket('ticket-2001'),
    async () => {
      const { accounts, support, clock } = signedIn.world;
      const agent = first(accounts, ({ role }) => role === 'SUPPORT');
      const isIt = ({ id }: { id: string }) => id === 'ticket-2001';
      // The earlier note has the same text as the answer below, so the text alone cannot show that
      // the new answer has arrived. It must be written before the tickets are read, or the ticket
      // in seen would lack it.
      changeTicket(first(support.tickets, isIt), agent, { updateNote: 'Ok' }, clock);
      return { seen: first(await shown(useSupportTickets), isIt), answer: { message: 'Ok', attachments: [], status } };
    },
  );

test.each([
  ['adds a note to a case', answers()],
  ['takes a case on', answers('IN_PROGRESS')],
  ['resolves a case', answers('RESOLVED')],
])('a support agent who %s learns whether it has arrived', (_, isTold) => isTold());
