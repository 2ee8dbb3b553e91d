/*
 * Checks support tickets in two ways: through requests to the sandbox server, as a customer, a
 * driver and the support, and directly on `buildSupportReply`, which needs no server. The first
 * tests follow versions of a ticket: each answer returns a new one, and the next answer has to be
 * based on it. They also alter the sandbox's stored tickets to see what the app makes of damaged
 * data.
 */
import type { MobileSession } from '@/core/session/record';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { api } from '../adapter';

import { buildSupportReply, type SeenTicket } from './tickets.api';

const { world } = connectSandbox();
const { support } = api();

test('a question goes back and forth between a customer and the support, until it is resolved', async () => {
  const customer = await signIn('customer');
  const agent = await signIn('support');
  const asked = await support.create(
    customer,
    {
      subject: ' Cold food ',
      description: 'It came cold.',
      attachments: [],
    },
    'key-1',
  );
  // The spaces around the subject are gone because the body is trimmed before it is sent.
  expect(asked).toMatchObject({ subject: 'Cold food', status: 'NEW', messages: [] });
  expect((await support.list(agent)).map(({ id }) => id)).toContain(asked.id);

  const seen = await support.answer(agent, asked, {
    message: 'Which dish?',
    attachments: [],
    status: 'WAITING_CUSTOMER',
  });
  const soup = { message: 'The soup.', attachments: [] };
  // `asked` is the ticket from before the support's answer, so its `updatedAt` is out of date and
  // the server reports a conflict. The same text is accepted with `seen`.
  await expect(support.answer(customer, asked, soup)).rejects.toMatchObject({ status: 409 });
  const answered = await support.answer(customer, seen, soup);
  expect(answered.messages.map(({ message }) => message)).toEqual(['Which dish?', 'The soup.']);

  const resolution = { message: 'Refunded.', attachments: [], status: 'RESOLVED' as const };
  const open = world.support.tickets.find(({ id }) => id === asked.id);
  // The planned answer has status 200 but shows the ticket as it is stored, not yet RESOLVED.
  // `answer` must refuse it, since the status is not the one it asked for. The same call then
  // works with the same version.
  planFault(world, { path: '/api/support/tickets', kind: 'refuse', status: 200, body: open });
  await expect(support.answer(agent, answered, resolution)).rejects.toThrow();
  await support.answer(agent, answered, resolution);
  expect(await support.detail(customer, asked.id)).toMatchObject({ status: 'RESOLVED', resolutionNotes: 'Refunded.' });
  await expect(support.detail(await signIn('driver'), asked.id)).rejects.toMatchObject({ status: 403 });
});

test('a damaged ticket, or a file that nobody can open, takes nothing else away', async () => {
  const driver: MobileSession = await signIn('driver');
  const [first] = world.support.tickets.filter(({ sourceRefId }) => sourceRefId === 'driver-yousef');
  if (!first) throw new Error('The driver has asked nothing.');
  const file = { name: 'photo.heic', url: `/api/documents/${crypto.randomUUID()}`, type: 'image/heic' };
  const unnamed = { fileName: 'Receipt.PDF', url: file.url };
  // The first file is dropped for its type. The second stays, since a stated type counts more than
  // the ending `.heic`. The third has neither `name` nor `type`: its name comes from `fileName`,
  // and its type from the ending, whatever its case.
  const attachments = [file, { ...file, type: 'image/png' }, unnamed];
  // Changes the stored ticket itself, so the next list contains it. With `notes` null, the
  // conversation is read from `messages`.
  Object.assign(first, { tenantId: null, category: null, notes: null, messages: [], attachments });
  Object.assign(first, { status: 'WAITING_INTERNAL' });
  // The cast gets a status past the compiler that the ticket schema does not know. Only this copy
  // may disappear from the list.
  world.support.tickets.push({ ...first, id: 'damaged', status: 'LOST' as 'NEW' });
  const tickets = await support.list(driver);
  expect(tickets.map(({ id }) => id)).toEqual([first.id]);
  expect(tickets[0]?.attachments.map(({ name, type }) => [name, type])).toEqual([
    ['photo.heic', 'image/png'],
    ['Receipt.PDF', 'application/pdf'],
  ]);
});

const seen: SeenTicket = { id: 't', updatedAt: '2026-01-01T00:00:00Z', status: 'IN_PROGRESS' };
const resolved: SeenTicket = { ...seen, status: 'RESOLVED', resolutionNotes: 'Refunded.' };
// Each row has a name, the ticket as seen, the status that the support chose, and the expected
// body. In the third, no status is chosen and the ticket has a resolution, so the text is a note
// and "Refunded." is repeated; in the fourth the resolution is null, so the text itself becomes
// the resolution.
test.each([
  ['a note states the status again', seen, undefined, { status: 'IN_PROGRESS', updateNote: 'text' }],
  ['an end says how', seen, 'RESOLVED', { status: 'RESOLVED', resolutionNotes: 'text' }],
  [
    'a note about a resolved case',
    resolved,
    undefined,
    { status: 'RESOLVED', updateNote: 'text', resolutionNotes: 'Refunded.' },
  ],
  [
    'how a case was resolved that does not say it',
    { ...resolved, resolutionNotes: null },
    undefined,
    { status: 'RESOLVED', resolutionNotes: 'text' },
  ],
  ['a resolved case is opened again', resolved, 'IN_PROGRESS', { status: 'IN_PROGRESS', updateNote: 'text' }],
] as const)('what the support writes: %s', (_, ticket, status, body) => {
  // `toEqual` ignores keys that are undefined, so the rows need not mention a resolution that is
  // not sent.
  expect(buildSupportReply('support', ticket, { message: ' text ', attachments: [], status })).toEqual({
    ...body,
    noteAttachments: [],
  });
});
