import type { DeliverySettlement } from '../../src/business/orders/orderPayment.ts';
import type { Language } from '../../src/core/market.ts';
import type { Account } from '../accounts/accounts.ts';
import type { Driver } from '../accounts/people.ts';
import type { Store } from '../catalogue/stores.ts';
import { type Order, ownDeliveryOf, reachedAt, shares } from '../orders/orders.ts';
import { DAY, timeText } from '../server/clock.ts';
import type { World } from '../server/world.ts';

type Mode = DeliverySettlement['mode'];

/** Link between a store and a driver of its own, from the invitation on. */
export type Membership = {
  id: string;
  storeId: string;
  /** Name and contact as the store entered them. The account with this email address can accept the invitation. */
  name: string;
  phone: string;
  email: string;
  /** Null until a driver has accepted the invitation. */
  driverId: string | null;
  status: 'ONBOARDING' | 'INVITED' | 'ACTIVE' | 'EXPIRED' | 'DECLINED' | 'REVOKED';
  /** Null when the store's general setting applies. */
  mode: Mode | null;
  language: Language;
  revision: number;
  acceptedAt: string | null;
  expiresAt: string | null;
};

/** How long an invitation can be answered. */
export const INVITATION_TIME = 7 * DAY;

type Row = [driverId: string, storeId: string, Membership['status'], Mode | null, daysLeft?: number];

const table: Row[] = [
  ['driver-yousef', 'store-qasioun', 'INVITED', 'DIRECT_TO_DRIVER', 5],
  ['driver-yousef', 'store-hara', 'INVITED', 'MERCHANT_MANAGED', 2],
  ['driver-yousef', 'store-yasmin', 'ACTIVE', 'DIRECT_TO_DRIVER'],
  // Past its date, but still INVITED: the app has to notice by itself that it can no longer be accepted.
  ['driver-yousef', 'store-rayhan', 'INVITED', 'DIRECT_TO_DRIVER', -1],
  ['driver-yousef', 'store-furn', 'DECLINED', 'MERCHANT_MANAGED', -20],
  ['driver-yousef', 'store-barada', 'REVOKED', 'MERCHANT_MANAGED'],
  ['driver-yousef', 'store-souq', 'EXPIRED', 'DIRECT_TO_DRIVER', -45],
  ['driver-khaled', 'store-yasmin', 'ACTIVE', 'MERCHANT_MANAGED'],
  ['driver-nizar', 'store-yasmin', 'ONBOARDING', null],
  ['driver-majd', 'store-yasmin', 'INVITED', null, 4],
  ['driver-rami', 'store-yasmin', 'REVOKED', 'DIRECT_TO_DRIVER'],
];

export function createMemberships(drivers: Driver[], accounts: Account[], now: number): Membership[] {
  return table.flatMap(([driverId, storeId, status, mode, daysLeft]) => {
    const driver = drivers.find(({ id }) => id === driverId);
    if (!driver) return [];
    const account = accounts.find((one) => one.driverId === driverId);
    return {
      id: account ? `membership-${storeId}` : `membership-${storeId}-${driverId}`,
      storeId,
      status,
      mode,
      language: 'ar',
      revision: 1,
      name: driver.name,
      phone: driver.phone,
      email: account?.email ?? `${driverId}@devid.example`,
      driverId: daysLeft === undefined ? driverId : null,
      acceptedAt: daysLeft === undefined ? timeText(now - 90 * DAY) : null,
      expiresAt: daysLeft === undefined ? null : timeText(now + daysLeft * DAY),
    };
  });
}

type Contact = Pick<Membership, 'name' | 'phone' | 'email'>;
type Terms = Pick<Membership, 'mode' | 'language'>;

/** Invites a driver to deliver for a store, again if an earlier invitation came to nothing. */
export function invite({ memberships, clock }: World, storeId: string, contact: Contact, terms: Terms): void {
  const earlier = memberships.find((one) => one.storeId === storeId && one.email === contact.email);
  const asked = {
    ...contact,
    ...terms,
    status: 'INVITED' as const,
    acceptedAt: null,
    expiresAt: timeText(clock.now() + INVITATION_TIME),
    revision: (earlier?.revision ?? 0) + 1,
  };
  if (earlier) Object.assign(earlier, asked);
  else memberships.push({ id: `membership-${crypto.randomUUID()}`, storeId, driverId: null, ...asked });
}

export function modeOf({ mode }: Membership, store: Store | undefined): Mode {
  return mode ?? store?.driverSettlement ?? 'DIRECT_TO_DRIVER';
}

/**
 * Notes on the order how its driver is paid, if the driver is the store's own. A later change of the terms does not
 * apply to this order.
 */
export function noteOwnDriver({ memberships, stores }: Pick<World, 'memberships' | 'stores'>, order: Order): void {
  const membership = memberships.find(
    ({ driverId, storeId, status }) => driverId === order.driverId && storeId === order.storeId && status === 'ACTIVE',
  );
  if (!membership?.driverId) return;
  order.ownDeliveries = [
    ...(order.ownDeliveries ?? []),
    {
      membershipId: membership.id,
      driverId: membership.driverId,
      mode: modeOf(
        membership,
        stores.find(({ id }) => id === order.storeId),
      ),
      assignedAt: reachedAt(order, 'ASSIGNED') ?? order.updatedAt,
    },
  ];
}

/** How a store's own driver is paid for its order. */
export function settlementOf(order: Order, { stores }: World, language: Language) {
  const own = ownDeliveryOf(order);
  if (!own) return undefined;
  const { driver, deliveryForStore } = shares(order);
  return {
    mode: own.mode,
    merchantName: stores.find(({ id }) => id === order.storeId)?.name[language] ?? '',
    currencyCode: 'SYP',
    driverEarningMinor: String(driver),
    merchantDeliveryFeeMinor: String(deliveryForStore),
  };
}
