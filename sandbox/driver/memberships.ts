import type { DeliverySettlement } from '../../src/business/orders/orderPayment.ts';
import type { Language } from '../../src/core/market.ts';
import type { Account } from '../accounts/accounts.ts';
import type { Driver } from '../accounts/people.ts';
import type { Store } from '../catalogue/stores.ts';
import { type Order, ownDeliveryOf, reachedAt, shares } from '../orders/orders.ts';
import { DAY, timeText } from '../server/clock.ts';
import type { World } from '../server/world.ts';

type Mode = DeliverySettlement['mode'];

/** A store's own driver, or one that it would like to have. */
export type Membership = {
  id: string;
  storeId: string;
  /** As the store has written them. The invitation is for whoever has an account with this address. */
  name: string;
  phone: string;
  email: string;
  /** Whoever has accepted. */
  driverId: string | null;
  status: 'ONBOARDING' | 'INVITED' | 'ACTIVE' | 'EXPIRED' | 'DECLINED' | 'REVOKED';
  /** Without one of its own, that of the store holds. */
  mode: Mode | null;
  language: Language;
  revision: number;
  acceptedAt: string | null;
  expiresAt: string | null;
};

/** An invitation can be answered for so long. */
export const INVITATION_TIME = 7 * DAY;

type Row = [driverId: string, storeId: string, Membership['status'], Mode | null, daysLeft?: number];

const table: Row[] = [
  ['driver-yousef', 'store-qasioun', 'INVITED', 'DIRECT_TO_DRIVER', 5],
  ['driver-yousef', 'store-hara', 'INVITED', 'MERCHANT_MANAGED', 2],
  ['driver-yousef', 'store-yasmin', 'ACTIVE', 'DIRECT_TO_DRIVER'],
  // Nobody has marked it as expired yet.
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

export function modeOf({ mode }: Membership, store: Store | undefined): Mode {
  return mode ?? store?.driverSettlement ?? 'DIRECT_TO_DRIVER';
}

/** Whoever is the store's own is paid for this order as it was agreed when he got it. */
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
