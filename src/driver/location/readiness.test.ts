/*
 * Checks how the phone's answers about location become a readiness or a position, and when waiting
 * for them ends. Each test begins with a device on which all is well and replaces the one answer
 * it is about. The clock stands still at a fixed time, so the limits for a position's age can be
 * tested to the millisecond.
 */
import { deviceLocation } from '@/platform/location';
import {
  readCurrentDriverPosition,
  readDriverLocationReadiness,
  requestDriverLocationServices,
  requestPreciseDriverLocationPermission,
} from './readiness';

// Starts empty and is filled before each test. The code looks its functions up at each call, so a
// replacement takes effect at once.
jest.mock('@/platform/location', () => ({ deviceLocation: {} }));

const NOW = Date.parse('2026-03-01T10:00:00Z');
const here = { lat: 33.51, lng: 36.29, accuracy: 8, heading: null, speed: null, timestamp: NOW };
/**
 * Granted, but not precise: for a driver this still counts as missing.
 */
const rough = { granted: true, canAskAgain: true, precise: false };
const precise = { ...rough, precise: true };

beforeEach(() => {
  jest.useFakeTimers({ now: NOW });
  Object.assign(deviceLocation, {
    isSwitchedOn: jest.fn(async () => true),
    permission: jest.fn(async () => precise),
    requestPermission: jest.fn(async () => precise),
    requestSwitchOn: jest.fn(async () => undefined),
    position: jest.fn(async () => here),
  });
});
afterEach(() => jest.useRealTimers());

// A fix may be up to 30,000 ms ahead of the phone. An unknown accuracy is left out of the result,
// while a negative one rejects the position.
test.each([
  ['now', {}, { lat: 33.51, lng: 36.29, accuracy: 8 }],
  ['without an accuracy', { accuracy: null }, { lat: 33.51, lng: 36.29 }],
  ['with an impossible accuracy', { accuracy: -1 }, null],
  ['that is no place', { lat: 91 }, null],
  ['by a clock that is ahead of the phone', { timestamp: NOW + 30_000 }, { lat: 33.51, lng: 36.29, accuracy: 8 }],
  ['from the future', { timestamp: NOW + 30_001 }, null],
  ['from a while ago', { timestamp: NOW - 90_001 }, null],
])('a position %s', async (_, fix, expected) => {
  deviceLocation.position = async () => ({ ...here, ...fix });
  expect(await readCurrentDriverPosition()).toEqual(expected);
});

test('nobody waits for a device that does not answer, nor after they have gone', async () => {
  deviceLocation.position = jest.fn(() => new Promise<never>(() => {}));
  // The expectation is attached before time moves on, so the rejection does not go unhandled.
  const late = expect(readCurrentDriverPosition()).rejects.toThrow('DRIVER_LOCATION_TIMEOUT');
  jest.advanceTimersByTime(10_000);
  await late;

  const leaving = new AbortController();
  const left = expect(readCurrentDriverPosition(leaving.signal)).rejects.toMatchObject({ name: 'AbortError' });
  leaving.abort();
  await left;
  // Both the timeout and the abort have cleared their timers.
  expect(jest.getTimerCount()).toBe(0);

  // With a signal that is already aborted, the device is not even asked.
  await expect(readDriverLocationReadiness(leaving.signal)).rejects.toThrow('DRIVER_LOCATION_ABORTED');
  expect(deviceLocation.permission).not.toHaveBeenCalled();
});

test('a driver who shares a rough position is asked for the precise one, also if the phone says "never again"', async () => {
  // Only the first reading is rough. The one after the request is precise, so the second call
  // returns without asking.
  jest.mocked(deviceLocation.permission).mockResolvedValueOnce({ ...rough, canAskAgain: false });
  expect(await requestPreciseDriverLocationPermission()).toMatchObject({ permissionGranted: true, precise: true });
  expect(await requestPreciseDriverLocationPermission()).toMatchObject({ precise: true });
  expect(deviceLocation.requestPermission).toHaveBeenCalledTimes(1);
});

test('services that the driver leaves off are reported as off', async () => {
  deviceLocation.isSwitchedOn = async () => false;
  // The refusal is swallowed, and the result comes from reading the device again.
  deviceLocation.requestSwitchOn = jest.fn(() => Promise.reject(new Error('refused')));
  expect(await requestDriverLocationServices()).toMatchObject({ servicesEnabled: false });
  expect(deviceLocation.requestSwitchOn).toHaveBeenCalledTimes(1);
});
