import type { MapRegion } from '@/platform/MapView';
import { regionOver } from '@/ui/map/region';
import type { TenantLiveGridDriver } from './liveGrid';

export const FLEET_FILTERS = ['all', 'online', 'offline', 'active', 'inactive'] as const;
export type FleetFilter = (typeof FLEET_FILTERS)[number];

/**
 * Whether the driver passes the filter. A driver whose state is unknown matches neither of two opposites, such as
 * online and offline.
 */
export function matchesTenantFleetFilter(
  { accountStatus, isOnline }: Pick<TenantLiveGridDriver, 'accountStatus' | 'isOnline'>,
  filter: FleetFilter,
): boolean {
  switch (filter) {
    case 'active':
      return accountStatus === 'ACTIVE';
    case 'inactive':
      return Boolean(accountStatus) && accountStatus !== 'ACTIVE';
    case 'online':
      return isOnline === true;
    case 'offline':
      return isOnline === false;
    default:
      return true;
  }
}

export function tenantFleetCounts(drivers: TenantLiveGridDriver[]) {
  const count = (filter: FleetFilter) => drivers.filter((driver) => matchesTenantFleetFilter(driver, filter)).length;
  return {
    totalDrivers: drivers.length,
    activeDrivers: count('active'),
    inactiveDrivers: count('inactive'),
    onlineDrivers: count('online'),
    offlineDrivers: count('offline'),
  };
}

export type LocatedDriver = TenantLiveGridDriver & { lastLat: number; lastLng: number };

export function isLocated(driver: TenantLiveGridDriver): driver is LocatedDriver {
  return driver.lastLat !== undefined && driver.lastLng !== undefined;
}

const LEAST_SPAN = 0.05;

/** The map region that shows all drivers, or undefined while no driver has a position. */
export function buildRegion(drivers: LocatedDriver[]): MapRegion | undefined {
  const [first, ...others] = drivers.map(({ lastLat, lastLng }) => ({ latitude: lastLat, longitude: lastLng }));
  return first && regionOver([first, ...others], LEAST_SPAN);
}
