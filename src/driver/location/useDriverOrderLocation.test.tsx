/*
 * Drives the location hook and the sharing code beneath it against a simulated phone and a sandbox
 * server, so that each test checks what is really started, stored or sent. The tests share three
 * variables, the signed-in user, the sandbox world and the order on view, which are set anew
 * before each test. A test replaces the order and renders again to imitate a fresh read of it,
 * then compares what the hook returns with the tasks still running on the phone. Only the focus,
 * the signed-in user, the phone modules and the notification question are mocked.
 */
import { act, waitFor } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { mapOrder, type Order } from '@/business/orders/order';
import type { MobileSession } from '@/core/session/record';
import { backgroundPhone } from '@/testing/backgroundPhone';
import { renderReads } from '@/testing/renderReads';
import { signIn } from '@/testing/signIn';
import { testSession } from '@/testing/testSession';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { ensureDriverNotificationPermission } from './notificationPermission';
import { getDriverTrackingSnapshot, startDriverBackgroundLocation, stopDriverBackgroundLocation } from './sharing';
import { ordersToShareFor, useDriverOrderLocation } from './useDriverOrderLocation';

/**
 * Jest moves the mock factories above the imports and lets them refer to outer variables only if
 * the name begins with "mock". The factory reads the variable when `useAuth` is called, so the
 * value set before each test is the one used.
 */
let mockUser: MobileSession;

jest.mock('expo-router', () => ({ ...jest.requireActual('expo-router'), useIsFocused: () => true }));
jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => ({ user: mockUser }) }));
// The factory runs before the imports of this file are ready, so it has to load the simulated
// phone itself. Both platform mocks hand out the same module object, which keeps positions,
// permissions and running tasks consistent between them.
jest.mock(
  '@/platform/backgroundLocation',
  () => jest.requireActual('@/testing/backgroundPhone').backgroundPhone.module,
);
jest.mock('@/platform/location', () => jest.requireActual('@/testing/backgroundPhone').backgroundPhone.module);
jest.mock('./notificationPermission', () => ({
  ensureDriverNotificationPermission: jest.fn(async () => true),
  getDriverNotificationPermissionSnapshot: async () => ({ granted: true, canAskAgain: true }),
}));

let { world } = connectSandbox();
let order: Order | undefined;
/**
 * Builds on the present order, so a second call keeps the changes of the first once its result was
 * assigned to `order`.
 */
const change = (changes: object): Order => mapOrder({ ...order, ...changes });

async function show() {
  const { result, rerender, unmount } = await renderReads(() => useDriverOrderLocation(order, 'en'));
  // `servicesEnabled` is null until the first snapshot has arrived. Without this wait, a test
  // could press start or compare states before the hook knows anything about the phone.
  await waitFor(() => expect(result.current.servicesEnabled).toBe(true));
  return { sharing: () => result.current, rerender: () => rerender(undefined), unmount };
}

beforeEach(async () => {
  AppState.currentState = 'active';
  backgroundPhone.reset();
  ({ world } = connectSandbox());
  // Sharing outlives a closed screen, and so would outlive a test. It is stopped before the new
  // sign-in, and the order is built last because it takes its driver id from the new session.
  await stopDriverBackgroundLocation();
  mockUser = await signIn('driver');
  order = mapOrder({ id: 'order-1', status: 'ON_THE_WAY', driverId: mockUser.driverId });
});

test.each([
  ['on the way to the door', { status: 'ON_THE_WAY' }, true],
  ['accepted', { status: 'ASSIGNED', driverAcceptedAt: '2026-03-01T10:00:00Z' }, true],
  ['not accepted yet', { status: 'ASSIGNED' }, false],
  ['delivered', { status: 'DELIVERED' }, false],
  ['of another driver', { status: 'ON_THE_WAY', driverId: 'driver-2' }, false],
  ['that the server lists among the driver’s own without saying so', { status: 'ON_THE_WAY', driverId: null }, true],
  [
    'that its store has cancelled, but not the others of the mission',
    {
      status: 'CANCELLED',
      navigation: {
        stops: [
          { id: 'order-0', status: 'CANCELLED', accepted: true },
          { id: 'order-1', status: 'ASSIGNED', accepted: true },
          { id: 'order-2', status: 'ASSIGNED', accepted: false },
        ],
      },
    },
    true,
  ],
])('an order %s', (_, changes, expected) => {
  const driver = testSession({ role: 'driver', driverId: 'driver-1' });
  const shared = ordersToShareFor(mapOrder({ id: 'order-1', driverId: 'driver-1', ...changes }), driver);
  expect(shared).toEqual(expected ? ['order-1'] : []);
});

/** Leaves the permission question open until the returned function allows it. */
function letAnswerWait() {
  const { promise, resolve } = Promise.withResolvers<boolean>();
  // Only the next question waits. Later ones get the default answer of the mock, which is yes.
  jest.mocked(ensureDriverNotificationPermission).mockReturnValueOnce(promise);
  return () => resolve(true);
}

// The missing order leaves the hook's key for the start undefined, and the added `assignedAt` is
// not part of that key, so neither cancels the waiting start. Only the delivered order makes the
// list of orders to share empty, which ends the share.
test('sharing ends with the order, and not while the order is only being read again, or for the first time', async () => {
  const answer = letAnswerWait();
  const { sharing, rerender } = await show();
  // The start is deliberately not awaited: it cannot finish before `answer()` is called further
  // down, and waiting here would block the test.
  await act(async () => void sharing().start());
  const known = order;
  order = undefined;
  await rerender();
  order = known;
  await rerender();
  // Of an order that has just been accepted, the app may not know this yet.
  order = change({ assignedAt: '2026-03-01T10:00:00Z' });
  await rerender();
  answer();
  await waitFor(() => expect(sharing()).toMatchObject({ enabled: true, state: 'active', error: null }));

  order = change({ status: 'DELIVERED' });
  await rerender();
  await waitFor(() => expect(backgroundPhone.phone.running.size).toBe(0));
  await waitFor(() => expect(sharing()).toMatchObject({ eligible: false, enabled: false, state: 'idle' }));
});

test('a driver who does not move is on the customer’s map as soon as sharing starts', async () => {
  const own = world.orders.findLast(({ driverId }) => driverId === mockUser.driverId);
  // Changes the order within the sandbox's world, not a copy, so that the server too regards it as
  // accepted.
  Object.assign(own ?? {}, { driverAcceptedAt: world.clock.text() });
  order = change({ id: own?.id });
  backgroundPhone.phone.position = { lat: 33.513, lng: 36.292 };
  const { sharing } = await show();
  await act(() => sharing().start());
  await waitFor(() => expect(own?.driverFix).toMatchObject({ latitude: 33.513, longitude: 36.292 }));
});

test('the share of another order does not show, but what stands in the way of every order does', async () => {
  await startDriverBackgroundLocation({ session: mockUser, orderIds: ['order-2'], locale: 'en' });
  const { sharing } = await show();
  expect(sharing()).toMatchObject({ eligible: true, enabled: false, state: 'idle' });
  expect(backgroundPhone.phone.running.size).toBe(1);

  // This state concerns the phone and not one order, so the hook shows it although the running
  // share belongs to order-2.
  backgroundPhone.phone.isSwitchedOn = false;
  await act(() => sharing().start());
  expect(sharing()).toMatchObject({ enabled: false, state: 'gps-disabled', error: 'LOCATION_SERVICES_DISABLED' });
});

test('a driver whose order on view was cancelled is followed by the other customers of the mission, until he stops', async () => {
  // Sharing begins with order-2 alone. The hook then finds that the stops ask for
  // "order-2,order-3", which differs from the stored "order-2", and extends the running share. The
  // cancelled order-1 is not among the stops and stays out.
  await startDriverBackgroundLocation({ session: mockUser, orderIds: ['order-2'], locale: 'en' });
  const others = ['order-2', 'order-3'];
  const stops = others.map((id) => ({ id, status: 'ON_THE_WAY' }));
  order = change({ status: 'CANCELLED', navigation: { stops } });
  const { sharing } = await show();
  expect(sharing().enabled).toBe(true);
  expect((await getDriverTrackingSnapshot()).record?.orderIds).toEqual(others);
  await act(() => sharing().stop());
  expect(backgroundPhone.phone.running.size).toBe(0);
});

test('a driver who leaves during the permission question shares nothing', async () => {
  const answer = letAnswerWait();
  const { sharing, unmount } = await show();
  let starting: Promise<unknown> = Promise.resolve();
  await act(async () => {
    starting = sharing().start();
  });
  expect(sharing().state).toBe('requesting-permission');
  // The order matters: closing the screen aborts the start first, and only then is the question
  // answered with yes. The late permission must not begin a share.
  await unmount();
  answer();
  await starting;
  expect(backgroundPhone.phone.running.size).toBe(0);
});

test('a phone that does not follow the driver says so', async () => {
  backgroundPhone.phone.failure = new Error('The app is in the background.');
  const { sharing } = await show();
  await act(() => sharing().start());
  // A failed start is no refusal that holds for every order, so the state reads idle. The error
  // code is passed on regardless of the state.
  expect(sharing()).toMatchObject({ enabled: false, state: 'idle', error: 'LOCATION_START_FAILED' });
});
