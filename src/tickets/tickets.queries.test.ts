/*
 * Tests how `isAnswered` recognises an answer by its text when the ticket comes back with another
 * status than was sent.
 */
import { supportTicketSchema } from '@/business/support/ticket';
import { isAnswered } from './tickets.queries';

const at = '2026-12-23T10:00:00.000Z';
const ticket = (given: object) =>
  supportTicketSchema.parse({
    id: 't1',
    sourceType: 'CUSTOMER',
    subject: 'Soup',
    description: 'Cold',
    status: 'OPEN',
    priority: 'low',
    createdAt: at,
    updatedAt: at,
    notes: [],
    ...given,
  });

const notes = [{ id: '1', authorRole: 'SUPPORT', message: 'Paid', createdAt: at }];
const solved = { resolutionNotes: 'Paid' };
test.each([
  ['a note has arrived', {}, { notes }, 'UNDER_REVIEW', true],
  ['a solution has arrived', {}, solved, 'RESOLVED', true],
  ['a solution in the words of last time may not have', solved, solved, 'RESOLVED', false],
] as const)('where the server sets the status by itself, %s', (_, seen, now, status, hasArrived) => {
  // The later `updatedAt` is needed for a resolution to count. In the last row the old resolution
  // has the same words, so the status decides, and WAITING_CUSTOMER is not RESOLVED.
  const later = ticket({ ...now, status: 'WAITING_CUSTOMER', updatedAt: '2026-12-23T11:00:00.000Z' });
  expect(isAnswered(later, ticket(seen), { message: 'Paid', attachments: [], status })).toBe(hasArrived);
});
