/*
 * Drives the driver's stores screen against a sandbox server whose state, `world`, the tests can
 * change directly. Before each test a sandbox is connected, a driver signs in, and the screen is
 * rendered and left to settle. The tests then press controls by their English labels, plan faults
 * for coming requests, and check the outcome both on the screen and in the memberships or requests
 * of `world`. A fault has to be planned right before the press that it is meant for, as an earlier
 * request could use it up.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { DriverStoresScreen } from './DriverStoresScreen';

const path = '/api/driver/merchant-invitations';
let world: World;

beforeEach(async () => {
  world = connectSandbox().world;
  await signIn('driver');
  await renderRoutes({ '(driver)/stores': DriverStoresScreen }, { initialUrl: '/stores' });
  await settle();
});

async function press(name: string) {
  // The backdrop of a dialog has the label of its cancel button, so the last match is the button.
  const [control] = screen.getAllByLabelText(name).slice(-1);
  // `getAllByLabelText` throws when nothing has the label, so a wrong name fails above. This check
  // only satisfies the type of an array element.
  if (control) await fireEvent.press(control);
  await settle();
}

/** Opens an invitation and waits until it can be accepted: its terms have to be in view for a moment. */
async function read(store: string) {
  await press(store);
  // The wait may take up to 3000 ms, longer than the library's default, because the button stays
  // disabled until the terms have been in view.
  await waitFor(() => expect(screen.getByLabelText('Accept invitation')).toBeEnabled(), { timeout: 3000 });
}

/**
 * Returns the object in `world` itself and not a copy, so assigning to it changes what the server
 * holds.
 */
const membership = (storeId: string) => world.memberships.find((one) => one.storeId === storeId);
/**
 * Counts the answers that reached the server, including one whose response was then dropped.
 */
const answersSent = () => world.received.filter((request) => request.path === path && request.method === 'POST');

test('an invitation is accepted once, although its answer is lost, and the store stands among those of the driver', async () => {
  await read('Qasioun Bakery');
  planFault(world, { path, method: 'POST', kind: 'dropAnswer' });
  const accept = screen.getByLabelText('Accept invitation');
  // The two presses follow each other without settling in between, so the second one meets an
  // answer that is still under way.
  await fireEvent.press(accept);
  await fireEvent.press(accept);
  await settle();
  expect(screen.getByText('Invitation accepted. You are now connected to the store.')).toBeTruthy();
  expect(answersSent()).toHaveLength(1);
  expect(screen.queryByLabelText('Accept invitation')).toBeNull();
  await press('OK');
  expect(screen.getByLabelText('Qasioun Bakery')).toBeTruthy();
});

test('an invitation without a version can be read, too', async () => {
  // The page schema takes `revision` as optional, so a membership without one must not make the
  // whole page unreadable.
  Object.assign(membership('store-qasioun') ?? {}, { revision: undefined });
  await press('Refresh list');
  expect(screen.getByLabelText('Qasioun Bakery')).toBeTruthy();
});

test('an answer of which nothing is known is not said to have failed, and is not sent again', async () => {
  await read('Qasioun Bakery');
  planFault(world, { path, method: 'POST', kind: 'dropAnswer' });
  // With the answer to the POST and the next two reads lost, the command cannot find out what
  // became of the invitation, hence "Not confirmed" instead of success or failure.
  planFault(world, { path, method: 'GET', kind: 'drop', next: 2 });
  await press('Accept invitation');
  expect(screen.getByText(/^Not confirmed/)).toBeTruthy();
  await press('OK');
  await read('Qasioun Bakery');
  await press('Accept invitation');
  expect(await screen.findByText('Invitation accepted. You are now connected to the store.')).toBeTruthy();
  // Still one POST after two attempts: the second attempt reads that the membership is already
  // ACTIVE and has nothing left to send.
  expect(answersSent()).toHaveLength(1);
});

test('a driver thinks twice before an invitation is declined', async () => {
  await press('Al-Hara Shawarma');
  await press('Decline invitation');
  // In the list and in the question.
  expect(screen.getAllByText('Al-Hara Shawarma')).toHaveLength(2);
  // Cancelling opens the sheet again with the same invitation, which is why its decline button can
  // be pressed straight afterwards.
  await press('Cancel');
  await waitFor(() => expect(screen.queryByText('Decline this invitation?')).toBeNull());
  expect(membership('store-hara')?.status).toBe('INVITED');
  // The same label is pressed twice: first the button of the sheet, which opens the question, then
  // the one in the dialog, which sends the answer.
  await press('Decline invitation');
  await press('Decline invitation');
  expect(await screen.findByText('Invitation declined.')).toBeTruthy();
  expect(membership('store-hara')?.status).toBe('DECLINED');
});

test('an invitation that the store has withdrawn is not told as accepted, and one that has lapsed cannot be answered', async () => {
  await press('Rayhan Flowers');
  // The sheet opens for a lapsed invitation too, as its details can still be read, but it has no
  // answer buttons.
  expect(screen.getByText('Store & invitation details')).toBeTruthy();
  expect(screen.queryByLabelText('Accept invitation')).toBeNull();
  await press('Close');

  await read('Qasioun Bakery');
  // The store withdraws the invitation while its sheet is open, so the driver answers with a
  // revision that is no longer current.
  Object.assign(membership('store-qasioun') ?? {}, { status: 'REVOKED', revision: 2 });
  await press('Accept invitation');
  expect(screen.getByText('Unable to update invitation')).toBeTruthy();
  await press('OK');
  // The list shows what the server now holds: a REVOKED membership belongs to the history tab, so
  // the row is gone from the invitations.
  expect(screen.queryByLabelText('Qasioun Bakery')).toBeNull();
});

test('an invitation is accepted on the terms that were read, and others are refused once, also on a slow line', async () => {
  await read('Qasioun Bakery');
  // No method is given, so the fault also hits the POST, and the first attempt never reaches the
  // server.
  planFault(world, { path, kind: 'drop', next: 3 });
  await press('Accept invitation');
  await press('OK');
  await read('Qasioun Bakery');
  // Meanwhile, the store invites the driver again, and will pay him itself.
  Object.assign(membership('store-qasioun') ?? {}, { mode: 'MERCHANT_MANAGED', revision: 2 });
  await press('Refresh list');
  // The command itself reads the invitation before and after it is sent. The list after that is slow.
  planFault(world, { path, method: 'GET', kind: 'slow', delayMs: 0, next: 2 });
  // Planned after the two reads that are let through, so that later reads hang. The refusal has to
  // be told without waiting for the list.
  holdBack(world, path, 'GET');
  await press('Accept invitation');
  await act(() => jest.advanceTimersByTimeAsync(2000));
  expect(screen.getByText('Unable to update invitation')).toBeTruthy();
  // The answer carried the old revision while the server is at 2, so nothing was accepted.
  expect(membership('store-qasioun')?.status).toBe('INVITED');

  await press('OK');
  await read('Qasioun Bakery');
  // The terms stand in the sheet as well as on the card behind it, so one match would not do.
  expect(screen.getAllByText(/^The merchant settles driver compensation directly/)).toHaveLength(3);
  await press('Accept invitation');
  expect(membership('store-qasioun')?.status).toBe('ACTIVE');
});

test('what was read stays on view when a further page or the list itself cannot be read', async () => {
  await press('History');
  expect(screen.getByLabelText(/^Shaalan Oven/)).toBeTruthy();
  // One of the two dropped reads is for the further page and the other for the refresh. The last
  // "Load more" gets through again.
  planFault(world, { path, kind: 'drop', next: 2 });
  await press('Load more');
  expect(screen.getByText('Unable to load data')).toBeTruthy();
  await press('Refresh list');
  expect(screen.getByText('Unable to load data')).toBeTruthy();
  expect(screen.getByLabelText(/^Shaalan Oven/)).toBeTruthy();
  await press('Load more');
  expect(screen.getByLabelText('Barada Grill')).toBeTruthy();
});

test('no stores are missed before the last page is read', async () => {
  // No membership is ACTIVE any more, so "My stores" has no rows from the start, though a further
  // page could still bring one.
  for (const one of world.memberships) if (one.status === 'ACTIVE') one.status = 'REVOKED';
  await press('Refresh list');
  await press('My stores');
  expect(screen.queryByText('No connected stores yet')).toBeNull();
  await press('Load more');
  expect(screen.getByText('No connected stores yet')).toBeTruthy();
});
