/*
 * Checks the rules by which an answer about drivers is accepted, stripped of positions, or hidden
 * with age. The cases start from one valid driver and one valid answer and change a single thing,
 * so a failure points to the rule concerned. Time is passed in as a number, so no clock has to be
 * faked.
 */
import { testSession } from '@/testing/testSession';
import { sanitizeTenantLocationPayload, tenantLocationObserver, visibleTenantLocationPayload } from './liveGrid';

const REFRESHED = Date.parse('2026-05-01T10:00:00Z');
const at = (ms: number) => new Date(REFRESHED + ms).toISOString();

const carrying = {
  id: 'driver-1',
  name: 'خالد المصري',
  isOnline: true,
  liveStatus: 'BUSY',
  locationFreshness: 'FRESH',
  locationSource: 'ACTIVE_ORDER',
  lastLat: 33.5,
  lastLng: 36.3,
  lastAccuracyMeters: 12,
  lastLocationAt: at(0),
  currentOrder: { id: 'order-1', status: 'ASSIGNED' },
};
/**
 * Without an order the source has to change too, or the position would be taken for one from an
 * earlier order.
 */
const waiting = { ...carrying, currentOrder: null, locationSource: 'DRIVER_PRESENCE' };
/**
 * Replaces whole top-level fields; nothing is merged inside drivers or metrics.
 */
const grid = (changes: object = {}) => ({
  tenantId: 'damascus',
  refreshedAt: at(0),
  drivers: [carrying],
  metrics: { onlineDrivers: 1 },
  ...changes,
});

// The limit is inclusive: 30,000 ms ahead of refreshedAt still counts, one more does not.
test.each([
  ['a driver with an order', carrying, true],
  ['a driver who waits for one', waiting, true],
  ['clocks half a minute apart', { ...carrying, lastLocationAt: at(30_000) }, true],
  ['a position from the future', { ...carrying, lastLocationAt: at(30_001) }, false],
  ['a position without a time', { ...carrying, lastLocationAt: undefined }, false],
  ['an old position', { ...carrying, locationFreshness: 'STALE' }, false],
  ['a position from before the order', { ...carrying, locationSource: 'DRIVER_PRESENCE' }, false],
  ['a position from the last order', { ...waiting, locationSource: 'ACTIVE_ORDER' }, false],
  ['an order that nobody carries', { ...carrying, currentOrder: { id: 'order-1', status: 'READY' } }, false],
  ['a position as text', { ...carrying, lastLat: '33.5', lastLng: '36.3', lastAccuracyMeters: '12.0' }, true],
  ['no place on earth', { ...carrying, lastLat: 91 }, false],
])('%s: the position counts or goes, the driver stays', (_, driver, isShown) => {
  const [shown] = sanitizeTenantLocationPayload(grid({ drivers: [driver] }), 'damascus').drivers;
  expect(shown).toMatchObject({ id: 'driver-1', liveStatus: 'BUSY' });
  const { lastLat, lastLng, lastAccuracyMeters, lastLocationAt } = shown ?? {};
  const position = [lastLat, lastLng, lastAccuracyMeters, lastLocationAt];
  // The four position fields stay or go together, so no accuracy or time is left behind without
  // its place.
  expect(position.map((value) => value !== undefined)).toEqual(Array(4).fill(isShown));
});

// Faults in the frame of the answer throw, unlike faults in a single driver, which cost only a
// position or that driver.
test.each([
  [{ tenantId: 'homs' }, 'Live grid scope or response mismatch'],
  [{ refreshedAt: 'now' }, 'Live grid scope or response mismatch'],
  [{ drivers: null }, 'Live grid scope or response mismatch'],
  [{ metrics: { onlineDrivers: '3' } }, 'Live grid scope or response mismatch'],
])('an answer with %j is refused whole', (changes, message) => {
  expect(() => sanitizeTenantLocationPayload(grid(changes), 'damascus')).toThrow(message);
});

// The driver with an empty id is dropped, the nameless one takes the id as name, and the order of
// the rest is kept.
test('a driver without a name is shown by id, and one without an id hides no other', () => {
  const drivers = [{ ...waiting, id: '' }, { ...waiting, id: 'driver-2', name: null }, carrying];
  const shown = sanitizeTenantLocationPayload(grid({ drivers }), 'damascus').drivers;
  expect(shown.map(({ name }) => name)).toEqual(['driver-2', carrying.name]);
});

// Both ages must be below 10,000 ms, so 9,900 passes and 10,000 does not. A negative age means
// that the server's stamp lies ahead, which is tolerated up to 30,000 ms.
test.each([
  // Milliseconds since the request, and since the server put the answer together.
  [9_900, 9_900, true],
  [100, -20_000, true],
  [100, -31_000, false],
  [10_000, 500, false],
  [500, 10_000, false],
])('asked %i ms ago and %i ms old: on view is %s', (sinceRequest, age, isShown) => {
  const now = REFRESHED + age;
  const payload = sanitizeTenantLocationPayload(grid(), 'damascus');
  const shown = visibleTenantLocationPayload({ payload, requestedAt: now - sinceRequest }, now);
  expect(shown !== undefined).toBe(isShown);
});

test('only an active operator may see the drivers', () => {
  const operator = testSession({ role: 'tenant', tenantId: 'damascus' });
  expect(tenantLocationObserver(operator)).toContain('damascus');
  // Each case spoils one property of a valid session, and one is enough for null.
  for (const other of [{ tenantId: undefined }, { role: 'merchant' }, { accountStatus: 'SUSPENDED' }] as const) {
    expect(tenantLocationObserver({ ...operator, ...other })).toBeNull();
  }
  expect(tenantLocationObserver(null)).toBeNull();
});
