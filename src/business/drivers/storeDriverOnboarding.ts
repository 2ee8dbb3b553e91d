import { isEmail } from '@/core/email';
import type { DeliverySettlement } from '../orders/orderPayment';

type Contact = { name: string; phone: string; email: string };

/** What a store states about its own drivers when it registers. */
type OwnDriverOnboarding = {
  hasOwnDrivers: boolean;
  drivers: Contact[];
  driverDeliverySettlementMode: DeliverySettlement['mode'];
};

/** Whether the contact is complete enough to send an invitation. */
export function isInvitable({ name, phone, email }: Contact): boolean {
  return name.trim().length >= 2 && phone.trim().length >= 6 && isEmail(email);
}

export const MAX_OWN_DRIVERS = 50;

export function validOwnDriverOnboarding({ hasOwnDrivers, drivers }: OwnDriverOnboarding): boolean {
  if (!hasOwnDrivers) return true;
  const emails = new Set(drivers.map(({ email }) => email.trim().toLowerCase()));
  return (
    drivers.length >= 1 &&
    drivers.length <= MAX_OWN_DRIVERS &&
    emails.size === drivers.length &&
    drivers.every(isInvitable)
  );
}
