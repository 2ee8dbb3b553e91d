/*
 * Runs the whole support screen against the sandbox server, as a customer or a driver. The tests
 * reach into world to play the other side: they change tickets as an agent, plan faults for coming
 * requests, and read the stored tickets to see what really arrived. Most of them follow one order:
 * sign in, prepare the world, render, settle, then type and press. What is prepared before
 * rendering is part of the first read, and what comes later is news to the app.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../sandbox/server/inTests';
import { changeTicket } from '../../sandbox/support/tickets';
import { SupportWorkspace } from './SupportWorkspace';

const { world } = connectSandbox();

test('a driver’s answer waits for a look at what has changed meanwhile, and is then sent once', async () => {
  await signIn('driver', { locale: 'en' });
  // This is the server's own record and not a copy, so the answer sent by the app shows up in its
  // notes below.
  const ticket = world.support.tickets.find(({ sourceRefId }) => sourceRefId === 'driver-yousef');
  const agent = world.accounts.find(({ role }) => role === 'SUPPORT');
  if (!ticket || !agent) throw new Error('There is nothing to answer.');
  await renderRoutes({ '(driver)/driver-support': SupportWorkspace }, { initialUrl: '/driver-support' });
  await settle();

  await fireEvent.changeText(screen.getByLabelText('Reply to the current ticket'), 'Yesterday evening.');
  // The change has to come after the typing. Made before the screen is rendered, it would be part
  // of what the driver had already seen, and there would be no conflict.
  changeTicket(ticket, agent, { updateNote: 'Which delivery?' }, world.clock);
  await press('Reply');
  expect(screen.getByText(/Which delivery/)).toBeOnTheScreen();
  // The one note is the agent's: the first press brought the change into view but sent nothing.
  expect(ticket.notes).toHaveLength(1);

  await press('I reviewed the latest details: use this version');
  await press('Reply');
  // The full list proves both the order and that the answer was stored only once.
  expect(ticket.notes.map(({ message }) => message)).toEqual(['Which delivery?', 'Yesterday evening.']);
  expect(screen.getByText(/Yesterday evening/)).toBeOnTheScreen();
});

test('a ticket that its driver opens again still shows what the support has answered', async () => {
  await signIn('driver', { locale: 'en' });
  const ticket = world.support.tickets.find(({ sourceRefId }) => sourceRefId === 'driver-yousef');
  const agent = world.accounts.find(({ role }) => role === 'SUPPORT');
  if (!ticket || !agent) throw new Error('There is nothing to answer.');
  // Resolved before the screen is rendered, so the driver answers with the resolution in view and
  // no review is asked for.
  changeTicket(ticket, agent, { status: 'RESOLVED', resolutionNotes: 'It was paid.' }, world.clock);
  await renderRoutes({ '(driver)/driver-support': SupportWorkspace }, { initialUrl: '/driver-support' });
  await settle();
  await fireEvent.changeText(screen.getByLabelText('Reply to the current ticket'), 'Not to me.');
  await press('Reply');
  expect(ticket.status).not.toBe('RESOLVED');
  // Without direction marks, which would be copied with a link.
  for (const text of ['It was paid.', 'Not to me.']) expect(screen.getByText(text)).toBeOnTheScreen();
});

test('where an order goes is on view although the directory does not know the place', async () => {
  await signIn('customer', { locale: 'en' });
  // Every order loses its geography, so it does not matter which one the ticket refers to. The
  // line checked below is drawn only if the address still arrives as a destination.
  for (const { address } of world.orders) Object.assign(address, { geography: undefined });
  await renderRoutes({ '(customer)/customer-support': SupportWorkspace }, { initialUrl: '/customer-support' });
  await settle();
  expect(screen.getByText(/^Order destination/)).toBeOnTheScreen();
});

test('a question that is half written outlasts a look at another ticket', async () => {
  await signIn('driver', { locale: 'en' });
  const ticket = world.support.tickets.find(({ sourceRefId }) => sourceRefId === 'driver-yousef');
  if (!ticket) throw new Error('There is nothing to look at.');
  // The copy needs its own id, by which the screen tells tickets apart. With updatedAt set back to
  // the creation time, it is no newer than the original.
  const older = { ...ticket, id: 'older', subject: 'Lost bag', status: 'NEW', updatedAt: ticket.createdAt } as const;
  world.support.tickets.push(older);
  await renderRoutes({ '(driver)/driver-support': SupportWorkspace }, { initialUrl: '/driver-support' });
  await settle();

  await fireEvent.changeText(screen.getByLabelText('Subject'), 'A new bag');
  await press('Lost bag, Driver · Medium, New');
  // Shows that the view did change; otherwise the next check would pass even if the press had done
  // nothing.
  expect(screen.getByRole('heading', { name: /Lost bag/ })).toBeOnTheScreen();
  expect(screen.getByLabelText('Subject')).toHaveDisplayValue('A new bag');
});

test('an answer that a slow server takes after all is not sent once more', async () => {
  await signIn('driver', { locale: 'en' });
  const ticket = world.support.tickets.find(({ sourceRefId }) => sourceRefId === 'driver-yousef');
  await renderRoutes({ '(driver)/driver-support': SupportWorkspace }, { initialUrl: '/driver-support' });
  await settle();

  await fireEvent.changeText(screen.getByLabelText('Reply to the current ticket'), 'It was late.');
  // The PATCH stays unanswered until letGo is called.
  const letGo = holdBack(world, '/api/driver/support/tickets', 'PATCH');
  await press('Reply');
  // After 15 seconds the app no longer waits, and can only say that it does not know whether the
  // answer arrived.
  await act(() => jest.advanceTimersByTimeAsync(15_000));
  expect(screen.getByText(/^Not confirmed/)).toBeOnTheScreen();
  letGo();
  await act(() => jest.advanceTimersByTimeAsync(5_000));
  await settle();
  // The field is emptied without another press, so the app has found out by itself that the answer
  // was stored.
  expect(screen.getByLabelText('Reply to the current ticket')).toHaveDisplayValue('');
  expect(screen.queryByText(/^Not confirmed/)).toBeNull();
  // Counts only notes with this text. A missing ticket would give undefined and fail here as well.
  expect(ticket?.notes.filter(({ message }) => message === 'It was late.')).toHaveLength(1);
});

test.each([
  ['joins the list', false, 1],
  ['is on view although the list could never be read', true, 0],
])('a new ticket after which nothing can be read %s', async (_, isUnread, rows) => {
  await signIn('driver', { locale: 'en' });
  const tickets = { path: '/api/driver/support/tickets', method: 'GET', kind: 'drop' } as const;
  // Planned before rendering, so that the first read of the list is already lost.
  if (isUnread) planFault(world, tickets);
  await renderRoutes({ '(driver)/driver-support': SupportWorkspace }, { initialUrl: '/driver-support' });
  await settle();
  await fireEvent.changeText(screen.getByLabelText('Subject'), 'Flat tyre');
  await fireEvent.changeText(screen.getByLabelText('Message'), 'Who pays for it?');
  // Without a list, the app reads it before it sends anything.
  if (isUnread) planFault(world, { ...tickets, kind: 'slow', delayMs: 0 });
  // 99 is far more reads than the test makes. Where the list was unread, the fault planned just
  // before serves the one read that precedes sending, and these follow it.
  planFault(world, { ...tickets, next: 99 });
  await press('Create ticket');
  world.faults.length = 0;
  // A list that was read gains one row from the created ticket. Without a list there is no row,
  // yet the ticket itself is on view.
  expect(screen.queryAllByRole('button', { name: 'Flat tyre, Driver · Medium, New' })).toHaveLength(rows);
  expect(screen.getByText('Who pays for it?')).toBeOnTheScreen();
  expect(screen.getByLabelText('Message')).toHaveDisplayValue('');
});

test.each([
  ['cannot', 99, false],
  ['can again', 2, false],
  ['no longer can', 99, true],
])('a question goes out although it was asked before, and the server %s list it', async (_, next, isRead) => {
  await signIn('driver', { locale: 'en' });
  const { tickets } = world.support;
  const earlier = tickets.find(({ sourceRefId }) => sourceRefId === 'driver-yousef');
  if (!earlier) throw new Error('The driver has asked nothing.');
  const path = '/api/driver/support/tickets';
  // With next at 2 the first two reads fail and later ones succeed; with 99 they go on failing. In
  // the last case the plan is made only after the list was read once.
  const loseList = () => planFault(world, { path, method: 'GET', kind: 'refuse', status: 500, next });
  if (!isRead) loseList();
  await renderRoutes({ '(driver)/driver-support': SupportWorkspace }, { initialUrl: '/driver-support' });
  await settle();
  if (isRead) loseList();
  // The same words as an earlier ticket: a search by text alone would take the old ticket for the
  // new one.
  await fireEvent.changeText(screen.getByLabelText('Subject'), earlier.subject);
  await fireEvent.changeText(screen.getByLabelText('Message'), earlier.description);
  // The first request is lost before a ticket is stored, so the second press has to send it again.
  planFault(world, { path, method: 'POST', kind: 'drop' });
  const before = tickets.length;
  await press('Create ticket');
  expect(screen.getByText(/^Not confirmed/)).toBeOnTheScreen();
  expect(tickets).toHaveLength(before);
  await press('Create ticket');
  expect(tickets).toHaveLength(before + 1);
  expect(screen.getByLabelText('Message')).toHaveDisplayValue('');
  world.faults.length = 0;
});
