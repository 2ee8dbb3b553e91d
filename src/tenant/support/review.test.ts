import { goOn, patchOf, type Review } from './review';
import { ticketSchema } from './tickets';

const at = '2026-12-23T10:00:00.000Z';
const ticket = (given: object) =>
  ticketSchema.parse({ id: 't1', tenantId: 'o1', status: 'NEW', createdAt: at, updatedAt: at, subject: 'A', ...given });

const request = { direction: 'ESCALATION', status: 'RESOLVED', resolutionNotes: 'Paid' };

test.each<[string, object, Partial<Review>, unknown]>([
  ['is taken up with a note', {}, { status: 'IN_PROGRESS' }, 'noteRequired'],
  ['is resolved with a reason', {}, { status: 'RESOLVED', resolution: ' ' }, 'resolutionRequired'],
  ['keeps its status', { status: 'IN_PROGRESS' }, { note: ' Soon ' }, { status: 'IN_PROGRESS', updateNote: 'Soon' }],
  ['of the platform keeps its answer', request, { note: 'Still broken' }, { updateNote: 'Still broken' }],
  ['of the platform needs something new', request, {}, 'nothingNew'],
])('a ticket %s', (_, given, changed, patch) => {
  expect(patchOf({ ...goOn(undefined, ticket(given)), ...changed })).toEqual(patch);
});
