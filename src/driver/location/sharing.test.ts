/*
 * Exercises the sharing of a driver's position from start to stop, with the phone's location
 * modules, the notification permission and the task registry mocked, and a sandbox in place of the
 * server. A test usually starts a share, hands over positions as the phone would, then compares
 * what reached the order with what the tracking snapshot reports. The sharing code keeps its gate,
 * generation and stored record between tests, so the setup ends the previous share before it
 * replaces the world, the driver and the order. Helpers read these variables when called, because
 * they change before each test.
 */
import { AppState } from 'react-native';
import { tearDownSession } from '@/core/auth/deviceWork';
import { noteServerTime } from '@/core/serverClock';
import type { MobileSession } from '@/core/session/record';
import { clearStoredMobileSession } from '@/core/session/storedSession';
import type { LocationTask } from '@/platform/locationTasks';
import type { PositionFix } from '@/platform/positionFix';
import { deviceWork } from '@/shell/start/deviceWork';
import { backgroundPhone } from '@/testing/backgroundPhone';
import { signIn } from '@/testing/signIn';
import { Permissions } from '../../../phone/native/permissions';
import { take } from '../../../sandbox/driver/rides';
import type { Order } from '../../../sandbox/orders/orders';
import { move } from '../../../sandbox/orders/steps';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { startDriverOnlineBackground } from './availability';
import { ensureDriverNotificationPermission } from './notificationPermission';
import {
  getDriverTrackingSnapshot,
  lifecycle,
  startDriverBackgroundLocation,
  stopDriverBackgroundLocation,
  stopDriverBackgroundLocationForRecord,
  stopDriverBackgroundLocationForUser,
} from './sharing';
import { handleBackgroundLocations } from './sharingTask';
import { DRIVER_AVAILABILITY_TASK_NAME, DRIVER_LOCATION_TASK_NAME } from './taskNames';
import './tasks';

// Jest hoists these mocks above the imports, so the factory fetches the simulated phone itself
// instead of using the imported name. Both location modules get the same object, so a change to
// `phone` shows in either.
jest.mock(
  '@/platform/backgroundLocation',
  () => jest.requireActual('@/testing/backgroundPhone').backgroundPhone.module,
);
jest.mock('@/platform/location', () => jest.requireActual('@/testing/backgroundPhone').backgroundPhone.module);
// Granted unless a test overrides a single call with a `Once` mock, so the refusal does not leak
// into the next start.
jest.mock('./notificationPermission', () => ({
  ensureDriverNotificationPermission: jest.fn(async () => true),
  ensureDriverLocationNotificationChannel: async () => undefined,
  getDriverNotificationPermissionSnapshot: async () => ({ granted: true, canAskAgain: true }),
}));

// Keeps the registered tasks by name, so that a test can call one as the phone would. The map is
// created inside the factory because a hoisted factory cannot rely on variables of this module.
jest.mock('@/platform/locationTasks', () => {
  const tasks = new Map();
  return { tasks, defineLocationTask: (name: string, task: LocationTask) => tasks.set(name, task) };
});

const { phone } = backgroundPhone;
const task =
  (name: string): LocationTask =>
  (fixes) =>
    jest.requireMock('@/platform/locationTasks').tasks.get(name)(fixes);
const report = task(DRIVER_AVAILABILITY_TASK_NAME);
const share = task(DRIVER_LOCATION_TASK_NAME);
let { world } = connectSandbox();
let driver: MobileSession;
let order: Order;

/**
 * A valid position whose time is read at the call, so it counts as newer than a share that began
 * before. Tests override just the value that matters to them.
 */
const here = (changes: Partial<PositionFix> = {}): PositionFix => ({
  lat: 33.513,
  lng: 36.292,
  accuracy: 12,
  heading: 90,
  speed: 8,
  timestamp: Date.now(),
  ...changes,
});
const start = (signal?: AbortSignal) =>
  startDriverBackgroundLocation({ session: driver, orderIds: [order.id], locale: 'en', signal });
const path = () => `/api/driver/orders/${order.id}/location`;
const published = () => world.received.filter((request) => request.path === path()).length;
const refuse = (status: number, code: string) =>
  planFault(world, { path: path(), kind: 'refuse', status, body: { code } });

// The stop closes the task gate and forgets the stored share, so positions are dropped until a
// test starts a share of its own. Signing in comes after the new sandbox is connected, because the
// session and the order must belong to that world.
beforeEach(async () => {
  AppState.currentState = 'active';
  backgroundPhone.reset();
  await stopDriverBackgroundLocation();
  ({ world } = connectSandbox());
  driver = await signIn('driver');
  const own = world.orders.findLast(({ driverId }) => driverId === driver.driverId);
  if (!own) throw new Error('The driver has no order.');
  order = own;
  order.driverAcceptedAt ??= world.clock.text();
});

test('the server learns where the driver is, until the order has been handed over', async () => {
  expect(await start()).toMatchObject({ state: 'active', record: { orderIds: [order.id] }, nativeTaskStarted: true });
  // Both positions are valid places, so time alone decides: the one with latitude 1 is a second
  // older and must not be sent.
  await handleBackgroundLocations([here({ lat: 1, timestamp: Date.now() - 1000 }), here()]);
  expect(order.driverFix).toMatchObject({ latitude: 33.513, longitude: 36.292 });
  const { lastPublishedAt } = await getDriverTrackingSnapshot();
  expect(lastPublishedAt).toBe(order.driverFix?.recordedAt);

  for (const status of ['PICKED_UP', 'ON_THE_WAY', 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION'] as const) {
    move(world, order, status, 'DRIVER');
  }
  // The phone learns of the handover from the server's refusal of this position, which ends the
  // share because no other order is left. The 10 ms lead is within the 30 seconds allowed, and the
  // time sent is cut to the present.
  await handleBackgroundLocations([here({ timestamp: Date.now() + 10 })]);
  expect(await getDriverTrackingSnapshot()).toMatchObject({
    record: null,
    state: 'idle',
    errorCode: null,
    lastPublishedAt: null,
    nativeTaskStarted: false,
  });
});

// A position 60 seconds old passes the age limit of 120 seconds, so what rules it out is the start
// of the share. Ten minutes ahead exceeds the allowed lead of 30 seconds, and NaN fails the
// comparison with 90 degrees.
test.each([
  ['from before the share', { timestamp: Date.now() - 60_000 }],
  ['from the future', { timestamp: Date.now() + 10 * 60_000 }],
  ['that is no place', { lat: Number.NaN }],
])('a position %s goes nowhere, and the next one does', async (_, changes) => {
  await start();
  await handleBackgroundLocations([here(changes)]);
  expect(await getDriverTrackingSnapshot()).toMatchObject({ state: 'error', errorCode: 'INVALID_DEVICE_LOCATION' });
  expect(published()).toBe(0);
  // A heading above 359.999 and an accuracy above 5000 become null. They must not cost the
  // customer the position itself.
  await handleBackgroundLocations([here({ heading: 360, accuracy: 6000 })]);
  expect(await getDriverTrackingSnapshot()).toMatchObject({ state: 'active', errorCode: null });
});

test.each([
  ['fast', 5 * 60_000],
  ['slow', -5 * 60_000],
])('a customer sees the driver also while his phone is minutes %s, and after its clock was set', async (_, wrongBy) => {
  let ahead = wrongBy;
  const { clock } = world;
  const began = clock.now();
  clock.source = () => began;
  const phoneClock = jest.spyOn(Date, 'now').mockImplementation(() => clock.now() + ahead);
  noteServerTime(new Date(clock.now()).toUTCString(), Date.now(), Date.now());
  for (const profile of world.drivers) profile.isOnline = true;
  await startDriverOnlineBackground(driver);
  await start();
  // With the phone 5 minutes fast, this time is 4 minutes ahead of the server but 1 minute from
  // the phone's clock, so it is moved back by 5 minutes. It then lies 60 seconds before now,
  // earlier than the share.
  await share([here({ timestamp: Date.now() - 60_000 })]);
  expect(published()).toBe(0);

  const times: [string, () => number][] = [
    ['of the phone', Date.now],
    ['of the satellites', () => clock.now()],
    ['of the phone', Date.now],
    ['of the phone after its clock was set', () => clock.now()],
  ];
  // A satellite time equals the server's and is left alone, while a phone time is shifted by the
  // difference. Once `ahead` is 0 the two clocks agree, and the old difference must no longer be
  // applied.
  for (const [time, read] of times) {
    clock.moveBy(15_000);
    if (time.endsWith('set')) ahead = 0;
    await share([here({ timestamp: read() })]);
    const lag = clock.now() - Date.parse(order.driverFix?.recordedAt ?? '');
    // The name of the clock is part of the comparison so that a failure tells which round went
    // wrong.
    expect([time, Math.abs(lag) < 2000]).toEqual([time, true]);
  }
  phoneClock.mockRestore();
});

test('a phone whose clock is seconds fast shares the newest of its positions, and none from the future', async () => {
  const now = Date.now() - 20_000;
  noteServerTime(new Date(now).toUTCString(), Date.now(), Date.now());
  await start();
  // The server is 20 seconds behind the phone, so ages of 15 and 12 seconds lie 5 and 8 seconds
  // ahead of it. Both are nearer to the server's clock and are not shifted. The newer one, with
  // latitude 21 + 12 = 33, is sent with its time cut to the present.
  await handleBackgroundLocations([15, 12].map((age) => here({ lat: 21 + age, timestamp: Date.now() - age * 1000 })));
  expect(order.driverFix).toMatchObject({ latitude: 33 });
  expect(Date.parse(order.driverFix?.recordedAt ?? '')).toBeLessThan(now + 5000);
});

// The cases are functions because the world and the order exist only once the setup has run. An
// HTML page with status 404 must not count as a refusal by the server, or a restart would end the
// share like an order that is gone. A stale position also comes with 404, so its code has to be
// looked at before the status.
test.each([
  ['a lost connection', () => planFault(world, { path: path(), kind: 'drop' }), 'retrying'],
  ['a restart of the server', () => planFault(world, { path: path(), kind: 'html', status: 404 }), 'retrying'],
  ['too many positions', () => refuse(429, 'LOCATION_RATE_LIMITED'), 'active'],
  ['a later position known elsewhere', () => refuse(404, 'STALE_LOCATION_UPDATE'), 'active'],
  ['an order that is gone', () => refuse(404, 'ASSIGNED_ORDER_NOT_FOUND'), 'idle'],
  ['an order that nobody waits for', () => refuse(409, 'LIVE_LOCATION_NOT_ACTIVE'), 'idle'],
  ['a token that has run out', () => refuse(401, 'TOKEN_EXPIRED'), 'active'],
])('after %s', async (_, goWrong, state) => {
  await start();
  goWrong();
  await handleBackgroundLocations([here()]);
  expect(await getDriverTrackingSnapshot()).toMatchObject({ state, nativeTaskStarted: state !== 'idle' });
});

test('who has ordered at several stores sees the driver for each of them, and a store that cancels ends it for itself', async () => {
  const orders = world.orders.filter(({ groupId }) => groupId === 'group-rula');
  const profile = world.drivers.find(({ id }) => id === driver.driverId);
  if (profile) take(world, orders, profile);
  const [first, second] = orders;
  if (!first || !second) throw new Error('The basket is incomplete.');
  await startDriverBackgroundLocation({ session: driver, orderIds: [first.id, second.id], locale: 'en' });
  await handleBackgroundLocations([here()]);
  expect(orders.map(({ driverFix }) => driverFix?.latitude)).toEqual([33.513, 33.513]);

  // The cancellation shows in the answer to the next position. The record is then rewritten with
  // the remaining order, and the share goes on without a new start.
  move(world, first, 'CANCELLED', 'MERCHANT');
  await handleBackgroundLocations([here({ timestamp: Date.now() + 10 })]);
  expect(await getDriverTrackingSnapshot()).toMatchObject({ state: 'active', record: { orderIds: [second.id] } });
});

test('a driver who waits in a queue is still seen, and nothing from before the share is shown', async () => {
  await startDriverOnlineBackground(driver);
  await report([here()]);
  expect(published()).toBe(0);
  await start();
  // A share begins 2 seconds before the start, as leeway for clock error, so 5 seconds is too old.
  // Positions from the availability task are dropped silently in that case, hence the state stays
  // active instead of turning to an error.
  await report([here({ timestamp: Date.now() - 5000 })]);
  expect(await getDriverTrackingSnapshot()).toMatchObject({ state: 'active', lastPublishedAt: null });
  await report([here()]);
  expect(order.driverFix).toMatchObject({ latitude: 33.513 });
});

test.each([
  [
    'notifications',
    () => jest.mocked(ensureDriverNotificationPermission).mockResolvedValueOnce(false),
    'notification-denied',
  ],
  ['location services', () => Object.assign(phone, { isSwitchedOn: false }), 'gps-disabled'],
  ['the position', () => Object.assign(phone, { permissions: new Permissions(), reply: 'refuse' }), 'denied'],
  [
    'the position while the app is closed',
    () => Object.assign(phone, { permissions: new Permissions(), reply: 'while in use' }),
    'background-denied',
  ],
  ['a session of his own', () => clearStoredMobileSession(), 'error'],
])('a driver without %s shares nothing and learns why', async (_, goWrong, state) => {
  // The first start succeeds, so the second one must also end a running share before it reports
  // the refusal. In the last case the session passed in is still the driver's, and the final step
  // notices that the stored one is gone.
  await start();
  await goWrong();
  expect(await start()).toMatchObject({ state, record: null, nativeTaskStarted: false });
});

test('whoever leaves while the phone asks has not started anything', async () => {
  const leaving = new AbortController();
  jest.mocked(ensureDriverNotificationPermission).mockImplementationOnce(async () => {
    leaving.abort();
    return true;
  });
  await start(leaving.signal);
  // The abort begins a stop that the start does not wait for. An empty job in the same queue lets
  // the test look after that stop is done.
  await lifecycle.queue(async () => undefined);
  expect(await getDriverTrackingSnapshot()).toMatchObject({ state: 'idle', record: null, nativeTaskStarted: false });
});

test('a phone that refuses to follow the driver leaves no share behind', async () => {
  // The record is written before the phone is asked to follow the driver, so this failure has to
  // remove it again and still reach the caller.
  phone.failure = new Error('The app is in the background.');
  await expect(start()).rejects.toThrow('background');
  expect(await getDriverTrackingSnapshot()).toMatchObject({
    state: 'error',
    errorCode: 'LOCATION_START_FAILED',
    record: null,
  });
});

test('a stop ends only the share that it was meant for', async () => {
  const { record: first } = await start();
  // Both shares have the same driver, orders and language, and differ by their start time in
  // milliseconds. Without the pause the two records could be equal, and the stop meant for the
  // first would end the second.
  await new Promise((resolve) => setTimeout(resolve, 2));
  const { record: second } = await start();
  if (!first || !second) throw new Error('Nothing is being shared.');
  await stopDriverBackgroundLocationForRecord(first);
  await stopDriverBackgroundLocationForUser('somebody-else');
  expect(await getDriverTrackingSnapshot()).toMatchObject({ record: second, nativeTaskStarted: true });
  await stopDriverBackgroundLocationForUser(driver.authUserId);
  expect(await getDriverTrackingSnapshot()).toMatchObject({ record: null, nativeTaskStarted: false });
});

test('signing out ends everything that follows the driver', async () => {
  await start();
  await startDriverOnlineBackground(driver);
  expect(phone.running.size).toBe(2);
  await tearDownSession(driver, deviceWork);
  expect(phone.running.size).toBe(0);
});

// The stored session is read for each batch that is handled and compared with the owner of the
// record, so a share left by the driver ends here instead of sending.
test('somebody else who signs in is not followed for the driver before', async () => {
  await start();
  await signIn('customer');
  await handleBackgroundLocations([here()]);
  expect(published()).toBe(0);
  expect((await getDriverTrackingSnapshot()).nativeTaskStarted).toBe(false);
});
