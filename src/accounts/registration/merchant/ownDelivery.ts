import { validOwnDriverOnboarding } from '@/business/drivers/storeDriverOnboarding';
import type { SettlementMode } from '@/network/ownDrivers/storeDriver';

type OwnDriver = { name: string; phone: string; email: string };

/** What a store says of its own drivers. */
export type OwnDelivery = {
  hasOwnDrivers: boolean;
  /** How many of the drivers below count. The others were typed before somebody lowered the number. */
  count: number;
  drivers: OwnDriver[];
  mode: SettlementMode;
};

export const noOwnDelivery: OwnDelivery = { hasOwnDrivers: false, count: 1, drivers: [], mode: 'DIRECT_TO_DRIVER' };

const unnamed: OwnDriver = { name: '', phone: '', email: '' };

export function driversOf({ hasOwnDrivers, count, drivers }: OwnDelivery): OwnDriver[] {
  return hasOwnDrivers ? Array.from({ length: count }, (_, index) => drivers[index] ?? unnamed) : [];
}

export function withDriver(delivery: OwnDelivery, position: number, changes: Partial<OwnDriver>): OwnDelivery {
  const counted = driversOf(delivery).map((driver, index) => (index === position ? { ...driver, ...changes } : driver));
  return { ...delivery, drivers: [...counted, ...delivery.drivers.slice(counted.length)] };
}

/** Each driver gets an invitation of his own. */
export function isEmailTaken(delivery: OwnDelivery, position: number): boolean {
  const emails = driversOf(delivery).map(({ email }) => email.trim().toLowerCase());
  return emails[position] !== '' && emails.indexOf(emails[position] ?? '') < position;
}

/** The answer in the form that the server expects. */
export function ownDeliveryAnswer(delivery: OwnDelivery) {
  if (!delivery.hasOwnDrivers) return { hasOwnDrivers: false };
  return { hasOwnDrivers: true, driverDeliverySettlementMode: delivery.mode, drivers: driversOf(delivery) };
}

export function isOwnDeliveryComplete(delivery: OwnDelivery): boolean {
  const { hasOwnDrivers, mode } = delivery;
  return validOwnDriverOnboarding({
    hasOwnDrivers,
    driverDeliverySettlementMode: mode,
    drivers: driversOf(delivery),
  });
}
