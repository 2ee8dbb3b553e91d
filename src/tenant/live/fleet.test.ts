/*
 * Checks the area that the map covers, the filters with their counts, and the label for a driver's
 * status, all as plain functions without a screen.
 */
import { buildRegion, type LocatedDriver, matchesTenantFleetFilter, tenantFleetCounts } from './fleet';
import { driverStatusLabel } from './liveMap.copy';

/**
 * Leaves out accountStatus and isOnline, hence the cast; such a driver stands for one of unknown
 * state.
 */
const at = (lastLat: number, lastLng: number) =>
  ({ id: `${lastLat}`, name: '', assignedZones: [], lastLat, lastLng }) as unknown as LocatedDriver;

test('the map begins where everybody is in view, and never closer than a quarter of the town', () => {
  expect(buildRegion([])).toBeUndefined();
  expect(buildRegion([at(33.5, 36.3)])).toEqual({
    latitude: 33.5,
    longitude: 36.3,
    latitudeDelta: 0.05,
    longitudeDelta: 0.05,
  });
  // One degree apart gives a span of 1.6, which leaves a margin. The longitudes are equal, so the
  // least span of 0.05 applies.
  expect(buildRegion([at(33, 36), at(34, 36)])).toMatchObject({
    latitude: 33.5,
    latitudeDelta: 1.6,
    longitudeDelta: 0.05,
  });
});

test('a driver of whom nothing is known counts, but as neither active nor inactive, online nor offline', () => {
  const active = { ...at(33, 36), accountStatus: 'ACTIVE', isOnline: true };
  const suspended = { ...at(34, 36), accountStatus: 'SUSPENDED', isOnline: false };
  expect(tenantFleetCounts([active, suspended, at(35, 36)])).toEqual({
    totalDrivers: 3,
    activeDrivers: 1,
    inactiveDrivers: 1,
    onlineDrivers: 1,
    offlineDrivers: 1,
  });
  expect(matchesTenantFleetFilter(at(35, 36), 'all')).toBe(true);
});

// An unknown status such as ASLEEP falls back to the online flag.
test.each([
  ['busy', true, 'Busy'],
  [undefined, false, 'Offline'],
  ['ASLEEP', true, 'Online'],
])('a driver who is %s and online: %s reads "%s"', (liveStatus, isOnline, label) => {
  expect(driverStatusLabel(liveStatus, isOnline, 'en')).toBe(label);
});
