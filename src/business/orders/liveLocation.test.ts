/*
 * Checks when a driver's position may be shown to the customer and what the map centres on.
 * `judge` lays a change over a sound answer, parses it with `liveLocationSchema` and passes it to
 * `sanitizeCustomerLocation`, so a case covers both the reading and the judging. Times are counted
 * from a fixed `NOW`.
 */
import { customerMapPresentation, liveLocationSchema, sanitizeCustomerLocation } from './liveLocation';

/**
 * A fixed moment, as the limits are tested to the millisecond and a running clock would blur them.
 */
const NOW = Date.parse('2026-05-01T12:00:00Z');
const at = (milliseconds: number) => new Date(NOW + milliseconds).toISOString();
/**
 * Measured five seconds ago and received one second later, well within the 60 seconds that
 * `answer` allows.
 */
const fix = { latitude: 33.5, longitude: 36.3, recordedAt: at(-5_000), receivedAt: at(-4_000) };
const answer = {
  orderId: 'order-1',
  status: 'ON_THE_WAY',
  orderStatus: 'ON_THE_WAY',
  driver: { id: 'driver-1', name: 'يوسف' },
  location: fix,
  locationAvailable: true,
  trackingAvailable: true,
  trackingEnded: false,
  trackingState: 'ACTIVE',
  isStale: false,
  staleAfterMs: 60_000,
  pollAfterMs: 3_000,
};

/**
 * Expects the answer's own driver unless told otherwise. Passing `{}` leaves the driver open,
 * which is not the same as null.
 */
const judge = (changes: object, expected: { driverId?: string | null } = { driverId: 'driver-1' }) =>
  sanitizeCustomerLocation(liveLocationSchema.parse({ ...answer, ...changes }), expected, NOW);

// Both limits include their last millisecond: 30,000 ahead still counts and 30,001 doesn't; an age
// of 60,000 is fresh and 60,001 is stale. An unreadable position becomes null in the schema and so
// waits for a location, while an unreadable `staleAfterMs` becomes 0, under which no position is
// fresh.
test.each([
  ['a fresh position', {}, 'ACTIVE'],
  ['at the edges of the map', { location: { ...fix, latitude: 90, longitude: -180 } }, 'ACTIVE'],
  ['beyond them', { location: { ...fix, latitude: 90.0001 } }, 'WAITING_FOR_LOCATION'],
  ['written as a text', { location: { ...fix, latitude: '33.5' } }, 'WAITING_FOR_LOCATION'],
  ['without a readable time', { location: { ...fix, recordedAt: 'soon' } }, 'WAITING_FOR_LOCATION'],
  ['30 seconds ahead', { location: { ...fix, recordedAt: at(30_000) } }, 'ACTIVE'],
  ['further ahead', { location: { ...fix, recordedAt: at(30_001) } }, 'WAITING_FOR_LOCATION'],
  ['as old as it may be', { location: { ...fix, recordedAt: at(-60_000) } }, 'ACTIVE'],
  ['older', { location: { ...fix, recordedAt: at(-60_001) } }, 'STALE'],
  ['without an age that it may have', { staleAfterMs: null }, 'STALE'],
  ['old in the eyes of the server', { isStale: true }, 'STALE'],
  ['of an order that has arrived', { orderStatus: 'DELIVERED' }, 'ENDED'],
  ['after the end', { trackingEnded: true }, 'ENDED'],
])('a position %s', (_, changes, state) => {
  const shown = judge(changes);
  expect(shown.trackingState).toBe(state);
  // Whatever the reason, a state other than "ACTIVE" must take the position away, not just relabel
  // it.
  expect(shown.location !== null).toBe(state === 'ACTIVE');
});

// A driver other than the expected one disappears along with the position. Ids are compared as
// text, so the number 7 matches "7".
test('only the driver of the order is shown', () => {
  expect(judge({}, { driverId: 'driver-2' })).toMatchObject({ trackingState: 'WAITING_FOR_LOCATION', driver: null });
  expect(judge({}, { driverId: null })).toMatchObject({ trackingState: 'WAITING_FOR_LOCATION', driver: null });
  expect(judge({}, {})).toMatchObject({ trackingState: 'ACTIVE', driver: { id: 'driver-1' } });
  expect(judge({ driver: { id: 7 } }, { driverId: '7' })).toMatchObject({ trackingState: 'ACTIVE' });
});

test('the map looks at the driver, and at the door once the driver is gone', () => {
  const door = { lat: 33.51, lng: 36.28 };
  // The centre is the driver's own object, not a copy of it.
  expect(customerMapPresentation('PICKED_UP', door, fix).center).toBe(fix);
  // After delivery the driver is dropped although a position was passed in, and the door takes
  // over as the centre.
  expect(customerMapPresentation('DELIVERED', door, fix)).toMatchObject({
    driver: null,
    center: { latitude: 33.51, longitude: 36.28 },
    delivered: true,
  });
  expect(customerMapPresentation('PREPARING', null, null).center).toBeNull();
});
