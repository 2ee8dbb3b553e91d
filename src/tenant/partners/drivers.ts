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

export function findDrivers(drivers: TenantDriver[], filter: DriverFilter, search: string): TenantDriver[] {
  const wanted = search.trim().toLowerCase();
  return drivers.filter(
    (driver) =>
      driverFilters[filter](driver) &&
      [driver.name, driver.email, driver.phone].some((text) => (text ?? '').toLowerCase().includes(wanted)),
  );
}

/** Some records have no availability state, only whether the driver is online. */
export function availabilityOf({ availabilityState, isOnline }: TenantDriver): string {
  return availabilityState ?? (isOnline ? 'AVAILABLE' : 'OFFLINE');
}
