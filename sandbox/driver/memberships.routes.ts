import { Hono } from 'hono';
import { z } from 'zod';
import type { DeliverySettlement } from '../../src/business/orders/orderPayment.ts';
import type { Language } from '../../src/core/market.ts';
import type { DriverStoreMembership } from '../../src/driver/stores/memberships.ts';
import { type Order, shares } from '../orders/orders.ts';
import { DAY, timeText } from '../server/clock.ts';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { driverOf, viewerOf } from '../server/viewer.ts';
import type { World } from '../server/world.ts';
import { storeAddress } from './missions.ts';

/** A store's own driver, or one that it would like to have. */
export type Membership = {
  id: string;
  driverId: string;
  storeId: string;
  status: 'ONBOARDING' | 'INVITED' | 'ACTIVE' | 'EXPIRED' | 'DECLINED' | 'REVOKED';
  mode: 'DIRECT_TO_DRIVER' | 'MERCHANT_MANAGED';
  revision: number;
  acceptedAt: string | null;
  expiresAt: string | null;
};

const table: [storeId: string, Membership['status'], Membership['mode'], daysLeft: number | null][] = [
  ['store-qasioun', 'INVITED', 'DIRECT_TO_DRIVER', 5],
  ['store-hara', 'INVITED', 'MERCHANT_MANAGED', 2],
  ['store-yasmin', 'ACTIVE', 'DIRECT_TO_DRIVER', null],
  // Nobody has marked it as expired yet.
  ['store-rayhan', 'INVITED', 'DIRECT_TO_DRIVER', -1],
  ['store-furn', 'DECLINED', 'MERCHANT_MANAGED', -20],
  ['store-barada', 'REVOKED', 'MERCHANT_MANAGED', null],
  ['store-souq', 'EXPIRED', 'DIRECT_TO_DRIVER', -45],
];

export function createMemberships(now: number): Membership[] {
  return table.map(([storeId, status, mode, daysLeft]) => ({
    id: `membership-${storeId}`,
    driverId: 'driver-yousef',
    storeId,
    status,
    mode,
    revision: 1,
    acceptedAt: daysLeft === null ? timeText(now - 90 * DAY) : null,
    expiresAt: daysLeft === null ? null : timeText(now + daysLeft * DAY),
  }));
}

/** How a store's own driver is paid for its order. */
export function settlementOf(order: Order, { memberships, stores }: World, language: Language) {
  const membership = memberships.find(
    ({ driverId, storeId, status }) => driverId === order.driverId && storeId === order.storeId && status === 'ACTIVE',
  );
  if (!membership) return undefined;
  const share = String(shares(order).driver);
  const isByStore = membership.mode === 'MERCHANT_MANAGED';
  return {
    mode: membership.mode,
    merchantName: stores.find(({ id }) => id === order.storeId)?.name[language] ?? '',
    currencyCode: 'SYP',
    driverEarningMinor: isByStore ? '0' : share,
    merchantDeliveryFeeMinor: isByStore ? share : '0',
  } satisfies Record<string, unknown> & { mode: DeliverySettlement['mode'] };
}

const PAGE_SIZE = 5;
const answer = z.object({ id: z.string(), revision: z.number(), action: z.enum(['accept', 'decline']) });

export const driverMemberships = new Hono<SandboxEnv>()
  .get('/api/driver/merchant-invitations', (c) => {
    const { id } = driverOf(c);
    const { world } = c.var;
    const { language } = viewerOf(c);
    const own = world.memberships.filter(({ driverId }) => driverId === id);
    const start = Number(c.req.query('cursor') ?? 0);
    const end = start + PAGE_SIZE;
    return c.json({
      memberships: own.slice(start, end).map(({ driverId: _, storeId, ...membership }) => ({
        ...membership,
        merchantName: world.stores.find((store) => store.id === storeId)?.name[language] ?? '',
        address: storeAddress({ storeId }, world, language),
      })) satisfies DriverStoreMembership[],
      nextCursor: end < own.length ? String(end) : null,
    });
  })
  .post('/api/driver/merchant-invitations', async (c) => {
    const driver = driverOf(c);
    const { clock, memberships } = c.var.world;
    const { id, revision, action } = await readBody(c, answer);
    const invitation = memberships.find((membership) => membership.id === id);
    if (!invitation) return refuse(404, 'There is no such invitation.');
    if (invitation.driverId !== driver.id) refuse(403, 'This invitation is for another driver.');
    const isOpen = invitation.status === 'INVITED' && Date.parse(invitation.expiresAt ?? '') > clock.now();
    if (!isOpen || invitation.revision !== revision) refuse(409, 'The invitation has changed.');
    invitation.status = action === 'accept' ? 'ACTIVE' : 'DECLINED';
    invitation.acceptedAt = action === 'accept' ? clock.text() : null;
    invitation.revision += 1;
    return c.json({ success: true });
  });
