/*
 * Runs the real availability code against a sandbox server and a simulated phone, and judges it by
 * three traces: the heartbeats that the server received, the position it holds for the driver, and
 * whether the task is still running. A test first starts the task, which stores its owner, and
 * then hands positions to the report functions, as the phone would. The code under test keeps its
 * state in module variables, so it outlives a test. The setup therefore stops the task and signs
 * the driver in anew.
 */
import { AppState } from 'react-native';
import { noteServerTime } from '@/core/serverClock';
import type { MobileSession } from '@/core/session/record';
import type { PositionFix } from '@/platform/positionFix';
import { storage } from '@/platform/storage';
import { backgroundPhone } from '@/testing/backgroundPhone';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import {
  reportAvailability,
  reportAvailabilityMeanwhile,
  startDriverOnlineBackground,
  stopDriverOnlineBackground,
} from './availability';
import { ensureDriverNotificationPermission, getDriverNotificationPermissionSnapshot } from './notificationPermission';
import { DRIVER_AVAILABILITY_TASK_NAME } from './taskNames';

// Jest moves this call above the imports, so the factory has to fetch the simulated phone itself.
// It is the same object that the tests change below.
jest.mock(
  '@/platform/backgroundLocation',
  () => jest.requireActual('@/testing/backgroundPhone').backgroundPhone.module,
);
jest.mock('./notificationPermission', () => ({
  ensureDriverNotificationPermission: jest.fn(async () => true),
  ensureDriverLocationNotificationChannel: async () => undefined,
  getDriverNotificationPermissionSnapshot: jest.fn(async () => ({ granted: true, canAskAgain: true })),
}));

const { phone } = backgroundPhone;
const HEARTBEAT = '/api/driver/presence/heartbeat';
let { world } = connectSandbox();
let driver: MobileSession;

const here = (changes: Partial<PositionFix> = {}): PositionFix => ({
  lat: 33.513,
  lng: 36.292,
  accuracy: 12,
  heading: null,
  speed: null,
  timestamp: Date.now(),
  ...changes,
});
/**
 * Refused requests count as well: a heartbeat that is renewed and repeated after a 401 makes two.
 */
const heartbeats = () => world.received.filter(({ path }) => path === HEARTBEAT).length;
const isRunning = () => phone.running.has(DRIVER_AVAILABILITY_TASK_NAME);
const profile = () => world.drivers.find(({ id }) => id === driver.driverId);

beforeEach(async () => {
  // A start returns early unless the app is in the foreground.
  AppState.currentState = 'active';
  ({ world } = connectSandbox());
  backgroundPhone.reset();
  await stopDriverOnlineBackground();
  driver = await signIn('driver');
  Object.assign(profile() ?? {}, { isOnline: true });
});

test('the server learns where an online driver is, until the server says that the driver is offline', async () => {
  expect(await startDriverOnlineBackground(driver)).toBe(true);
  // The position five seconds older comes last in the list, and still the newer one is sent.
  await reportAvailability([here(), here({ lat: 34, timestamp: Date.now() - 5000 })]);
  expect(profile()?.position).toEqual({ lat: 33.513, lng: 36.292 });
  expect(isRunning()).toBe(true);

  Object.assign(profile() ?? {}, { isOnline: false });
  await reportAvailability([here()]);
  expect(isRunning()).toBe(false);
});

// The limit of 100 metres is inclusive. A position that is not sent is no reason to stop, so the
// task runs on in each case.
test.each([
  ['at the edge of precision', { accuracy: 100 }, 1],
  ['too rough', { accuracy: 100.5 }, 0],
  ['of unknown precision', { accuracy: null }, 0],
  ['too old', { timestamp: Date.now() - 10 * 60_000 }, 0],
])('a position %s', async (_, changes, sent) => {
  await startDriverOnlineBackground(driver);
  await reportAvailability([here(changes)]);
  expect(heartbeats()).toBe(sent);
  expect(isRunning()).toBe(true);
});

test('a phone whose clock is minutes off tells where the driver is all the same', async () => {
  await startDriverOnlineBackground(driver);
  const rightTime = Date.now() - 5 * 60_000;
  // The phone is five minutes ahead of the server. By its own clock the position below would be
  // five minutes old, but its age is judged with the server's time.
  noteServerTime(new Date(rightTime).toUTCString(), Date.now(), Date.now());
  await reportAvailability([here({ timestamp: rightTime })]);
  expect(heartbeats()).toBe(1);
});

test('a driver whose positions all go to the customer is heard of no less, and no more', async () => {
  // Without a running task nothing is sent, even if a report is due.
  await reportAvailabilityMeanwhile([here()]);
  expect(heartbeats()).toBe(0);
  await startDriverOnlineBackground(driver);
  // 46 seconds exceed the interval of 45, whenever an earlier test last reported. The first call
  // sends and notes the time, so the second sees a distance of 0 and sends nothing.
  const now = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 46_000);
  await reportAvailabilityMeanwhile([here()]);
  await reportAvailabilityMeanwhile([here()]);
  expect(heartbeats()).toBe(1);
  // The phone's clock is set back by ten minutes.
  now.mockReturnValue(Date.now() - 600_000);
  // The last report now lies 600 seconds ahead. A signed difference of -600,000 ms would count as
  // not due until the clock had caught up.
  await reportAvailabilityMeanwhile([here()]);
  expect(heartbeats()).toBe(2);
  now.mockRestore();
});

test('a token that has run out is renewed, and a driver who may no longer work is not followed', async () => {
  await startDriverOnlineBackground(driver);
  // Only the first heartbeat is refused. The session is renewed, and the second heartbeat brings
  // the position.
  planFault(world, { path: HEARTBEAT, kind: 'refuse', status: 401 });
  await reportAvailability([here()]);
  expect(heartbeats()).toBe(2);
  expect(profile()?.position).toEqual({ lat: 33.513, lng: 36.292 });

  // A 403 at the first attempt ends this report only. After a renewal, as below, a second refusal
  // stops the task.
  planFault(world, { path: HEARTBEAT, kind: 'refuse', status: 403 });
  await reportAvailability([here()]);
  expect(isRunning()).toBe(true);

  planFault(world, { path: HEARTBEAT, kind: 'refuse', status: 401, next: 2 });
  await reportAvailability([here()]);
  expect(isRunning()).toBe(false);
});

test('the task ends itself when somebody else has signed in', async () => {
  await startDriverOnlineBackground(driver);
  // The stored session no longer belongs to the stored owner, which is noticed before anything is
  // sent.
  await signIn('customer');
  await reportAvailability([here()]);
  expect(heartbeats()).toBe(0);
  expect(isRunning()).toBe(false);
});

test('a stop counts for its own driver, and also against an answer that is still on its way', async () => {
  await startDriverOnlineBackground(driver);
  await stopDriverOnlineBackground('somebody-else');
  expect(isRunning()).toBe(true);

  const answer = holdBack(world, HEARTBEAT);
  Object.assign(profile() ?? {}, { isOnline: false });
  const report = reportAvailability([here()]);
  await stopDriverOnlineBackground(driver.authUserId);
  expect(isRunning()).toBe(false);
  Object.assign(profile() ?? {}, { isOnline: true });
  await startDriverOnlineBackground(driver);
  // The report took its generation before its first wait, so the stop and the new start have left
  // it behind. The stored owner is the same again, and only the generation keeps the late answer
  // from stopping the new task.
  answer();
  await report;
  expect(isRunning()).toBe(true);
});

test('allowed "only while using the app", a driver is followed as well, if the phone may show the notice', async () => {
  phone.permissions.allowed.delete('ACCESS_BACKGROUND_LOCATION');
  phone.reply = 'while in use';
  expect(await startDriverOnlineBackground(driver, true)).toBe(true);
  await stopDriverOnlineBackground();
  expect(await startDriverOnlineBackground(driver)).toBe(true);
  await stopDriverOnlineBackground();
  // He has decided, and is not asked again.
  phone.reply = 'allow';
  // The phone's question is put only while the permission is undetermined. Had it been put again,
  // the reply "allow" would have granted the permission.
  expect(await startDriverOnlineBackground(driver, true)).toBe(true);
  expect(phone.permissions.allowed).not.toContain('ACCESS_BACKGROUND_LOCATION');
  await stopDriverOnlineBackground();

  jest.mocked(ensureDriverNotificationPermission).mockResolvedValueOnce(false);
  expect(await startDriverOnlineBackground(driver, true)).toBe(false);
  jest.mocked(getDriverNotificationPermissionSnapshot).mockResolvedValueOnce({ granted: false, canAskAgain: true });
  expect(await startDriverOnlineBackground(driver)).toBe(false);
  expect(isRunning()).toBe(false);
});

test('coming back from the phone’s question does not end the start', async () => {
  phone.permissions.allowed.delete('ACCESS_BACKGROUND_LOCATION');
  const { promise, resolve } = Promise.withResolvers<boolean>();
  jest.mocked(ensureDriverNotificationPermission).mockReturnValueOnce(promise);
  const asked = startDriverOnlineBackground(driver, true);
  // This start gets the promise of the one that is asking. A start of its own would begin a new
  // generation, and the first would then resolve to false.
  const again = startDriverOnlineBackground(driver);
  resolve(true);
  expect(await Promise.all([asked, again])).toEqual([true, true]);
  expect(isRunning()).toBe(true);
});

test('a phone that refuses to start the task keeps no trace of it', async () => {
  // The owner is stored before the phone starts the task, so a failure has to remove it again. The
  // error still reaches the caller.
  phone.failure = new Error('The app is in the background.');
  await expect(startDriverOnlineBackground(driver)).rejects.toThrow('background');
  expect(await storage.read('@nolto_sy_driver_online_availability')).toBeNull();
});
