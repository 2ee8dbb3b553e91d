/*
 * Pins down how a review becomes a patch and how a saved change is recognized afterwards. Tickets
 * are built through the real schema, so its parsing is tested along with the logic. The patch
 * cases start from `goOn` and lay the user's input over it, while the later cases compare a ticket
 * before and after a patch with `isUpdated`.
 */
import { buildTenantSupportPatch, goOn, type Review } from './review';
import { ticketSchema } from './tickets';
import type { TenantSupportPatch } from './tickets.api';
import { isUpdated } from './tickets.queries';

const at = '2026-12-23T10:00:00.000Z';
/**
 * `given` is spread last, so a case can override any default, including `updatedAt`.
 */
const ticket = (given: object) =>
  ticketSchema.parse({ id: 't1', tenantId: 'o1', status: 'NEW', createdAt: at, updatedAt: at, subject: 'A', ...given });

test.each(['attachments', 'noteAttachments'])('the pictures of a ticket are there as `%s`', (name) => {
  // The computed key comes after both empty lists and replaces one of them. The other stays empty,
  // so the case also shows that an empty list does not hide the filled one.
  const record = { attachments: [], noteAttachments: [], [name]: [{ name: 'Door', url: '/api/documents/d1' }] };
  expect(ticket(record).attachments).toMatchObject([{ name: 'Door' }]);
});

/**
 * Has a status and a resolution already, so a reply that wrongly repeated either of them would
 * fail the comparison.
 */
const request = { direction: 'ESCALATION', status: 'RESOLVED', resolutionNotes: 'Paid' };

test.each<[string, object, Partial<Review>, unknown]>([
  ['is taken up with a note', {}, { status: 'IN_PROGRESS' }, 'noteRequired'],
  ['is resolved with a reason', {}, { status: 'RESOLVED', resolution: ' ' }, 'resolutionRequired'],
  [
    'is resolved with what was written as a note',
    {},
    { status: 'RESOLVED', note: ' Refunded ' },
    { status: 'RESOLVED', resolutionNotes: 'Refunded' },
  ],
  ['keeps its status', { status: 'IN_PROGRESS' }, { note: ' Soon ' }, { status: 'IN_PROGRESS', updateNote: 'Soon' }],
  ['of the platform keeps its answer', request, { note: 'Still broken' }, { updateNote: 'Still broken' }],
  ['of the platform needs something new', request, {}, 'nothingNew'],
])('a ticket %s', (_, given, changed, patch) => {
  // `toEqual` ignores keys that are undefined, so the expected patches leave out `noteAttachments`
  // and a cleared `updateNote`.
  expect(buildTenantSupportPatch({ ...goOn(undefined, ticket(given)), ...changed })).toEqual(patch);
});

test('an answer that was begun from the list goes with all that the ticket itself holds', () => {
  // The note makes the review touched; without it `goOn` would start afresh. Both tickets share
  // `updatedAt`, so the fuller one becomes the base and brings "Paid" with it.
  const begun = { ...goOn(undefined, ticket({ status: 'RESOLVED' })), note: 'Thanks' };
  const whole = ticket({ status: 'RESOLVED', resolutionNotes: 'Paid' });
  expect(buildTenantSupportPatch(goOn(begun, whole))).toMatchObject({ updateNote: 'Thanks', resolutionNotes: 'Paid' });
});

test.each([
  ['newest first', ['Soon', 'Soon', 'Hello'], true],
  ['newest last', ['Hello', 'Soon', 'Soon'], true],
  ['not at all', ['Thanks', 'Soon', 'Hello'], false],
])('a note that says the same as an earlier one is found where a server lists it %s', (_, messages, isFound) => {
  // Ids are mere positions here, so they cannot tell which note is new. What counts is that "Soon"
  // stood there once before: two now mean it arrived, one means it did not.
  const holding = (...notes: string[]) => ({ notes: notes.map((message, index) => ({ id: `${index}`, message })) });
  const now = ticket({ ...holding(...messages), updatedAt: '2026-12-23T11:00:00.000Z' });
  expect(isUpdated(now, ticket(holding('Soon', 'Hello')), { updateNote: 'Soon' })).toBe(isFound);
});

const paid = { status: 'RESOLVED', resolutionNotes: 'Paid' } as const;
test.each<[string, object, object, TenantSupportPatch, boolean]>([
  [
    'a note has arrived',
    {},
    { notes: [{ id: '1', message: 'Whose?' }] },
    { status: 'UNDER_REVIEW', updateNote: 'Whose?' },
    true,
  ],
  ['a solution has arrived', {}, { resolutionNotes: 'Paid' }, paid, true],
  [
    'a solution in the words of last time may not have',
    { resolutionNotes: 'Paid' },
    { resolutionNotes: 'Paid' },
    paid,
    false,
  ],
  ['a change of the status alone may not have', {}, {}, { status: 'IN_PROGRESS' }, false],
])('where the server sets the status by itself, %s', (_, before, now, patch, hasArrived) => {
  // The status differs from every patch above and the time has moved on, so neither can prove that
  // the change arrived; only new text can.
  const later = { status: 'WAITING_CUSTOMER', updatedAt: '2026-12-23T11:00:00.000Z' };
  expect(isUpdated(ticket({ ...now, ...later }), ticket(before), patch)).toBe(hasArrived);
});
