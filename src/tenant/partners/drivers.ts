import { finds } from '@/ui/input/finds';
import type { TenantDriver } from './partners';

/**
 * Filters of the driver list. A driver whose record lacks a flag matches neither the filter for true nor the one for
 * false.
 */
export const driverFilters = {
  all: () => true,
  network: ({ relationshipType }) => relationshipType === 'NETWORK',
  store: ({ relationshipType }) => relationshipType === 'STORE_OWNED',
  online: ({ isOnline }) => isOnline === true,
  offline: ({ isOnline }) => isOnline === false,
  active: ({ isActive }) => isActive === true,
  inactive: ({ isActive }) => isActive === false,
} as const satisfies Record<string, (driver: TenantDriver) => boolean>;
export type DriverFilter = keyof typeof driverFilters;

/** A phone number is found as it is stored. */
export function findDrivers(drivers: TenantDriver[], filter: DriverFilter, search: string): TenantDriver[] {
  return drivers.filter(
    (driver) => driverFilters[filter](driver) && finds(search, [driver.name, driver.email, driver.phone]),
  );
}

/** Some records have no availability state, only whether the driver is online. */
export function availabilityOf({ availabilityState, isOnline }: TenantDriver): string {
  return availabilityState ?? (isOnline ? 'AVAILABLE' : 'OFFLINE');
}
