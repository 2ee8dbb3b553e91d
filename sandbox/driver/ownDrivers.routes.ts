/*
 * Lets a store invite, list and revoke its own drivers and set how they are paid, and lets an
 * operator page through the same drivers and a report of their orders. A store's request starts
 * from the store that the caller stands for, and a single membership is reached through a check
 * that it belongs to that store. Both lists share one builder, which counts deliveries from the
 * world's orders on each request, so there are no stored totals to keep in step. The report turns
 * orders into assignment rows, filters and sorts them, sums the earned ones and cuts the page
 * last.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { storesOfTenant } from '../accounts/relationships.routes.ts';
import type { Store } from '../catalogue/stores.ts';
import { deliveredAt, isLost, type Order, ownDeliveryOf, shares } from '../orders/orders.ts';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { merchantStoreOf, tenantIdOf, viewerOf, workspaceTenantId } from '../server/viewer.ts';
import type { World } from '../server/world.ts';
import { invite, type Membership, modeOf } from './memberships.ts';

const mode = z.enum(['DIRECT_TO_DRIVER', 'MERCHANT_MANAGED']);
/**
 * The email is lowercased before the duplicate check compares it with those of the memberships, so
 * a different letter case in the request makes no difference.
 */
const invitation = z.object({
  name: z.string().min(2),
  phone: z.string().min(6),
  email: z.email().toLowerCase(),
  driverDeliverySettlementMode: mode,
  preferredLanguage: z.enum(['ar', 'en']).default('ar'),
});
/**
 * A settlement change applies to the store as a whole and needs no id, while a revocation names
 * one membership.
 */
const change = z.discriminatedUnion('action', [
  z.object({ action: z.literal('settlement'), driverDeliverySettlementMode: mode }),
  z.object({ action: z.literal('revoke'), id: z.string() }),
]);

/**
 * This counts stores, not drivers: each store on a page brings its full list of drivers.
 */
const STORES_A_PAGE = 10;
const ROWS_A_PAGE = 15;

/** The stores' own drivers, as a store and its operator see them. */
export const ownDrivers = new Hono<SandboxEnv>()
  .get('/api/merchant/own-drivers', (c) => {
    const store = merchantStoreOf(c);
    return c.json({
      drivers: driversOf(store, c),
      driverDeliverySettlementMode: store.driverSettlement ?? 'DIRECT_TO_DRIVER',
    });
  })
  .post('/api/merchant/own-drivers', async (c) => {
    const { id: storeId } = merchantStoreOf(c);
    const { world } = c.var;
    const { driverDeliverySettlementMode, preferredLanguage, ...contact } = await readBody(c, invitation);
    const earlier = world.memberships.find((one) => one.storeId === storeId && one.email === contact.email);
    // Only a linked membership blocks the invitation. One with another status, such as REVOKED,
    // lets it through.
    if (earlier && isLinked(earlier)) refuse(409, 'This driver belongs to the store already.');
    invite(world, storeId, contact, { mode: driverDeliverySettlementMode, language: preferredLanguage });
    return c.json({ success: true, deliveryStatus: 'sent' });
  })
  .patch('/api/merchant/own-drivers', async (c) => {
    const store = merchantStoreOf(c);
    const wanted = await readBody(c, change);
    if (wanted.action === 'settlement') store.driverSettlement = wanted.driverDeliverySettlementMode;
    else {
      const membership = ownMembership(c, store, wanted.id);
      // The membership stays in the world and in the lists, now with its new status, and its
      // revision goes up by one, from 3 to 4 for example.
      Object.assign(membership, { status: 'REVOKED', revision: membership.revision + 1 });
    }
    return c.json({ success: true });
  })
  .get('/api/merchant/own-drivers/:id', (c) => {
    const { world } = c.var;
    const { driverId } = ownMembership(c, merchantStoreOf(c), c.req.param('id'));
    const driver = world.drivers.find(({ id }) => id === driverId) ?? refuse(404, 'The driver has no account yet.');
    const accountId = accountOf(driver.id, world);
    // Where an account has several applications, the last in the list counts. With none, the
    // answer still succeeds, with nulls and an empty list of documents.
    const application = world.applications.findLast((one) => one.accountId === accountId);
    return c.json({
      vehicleType: driver.vehicle,
      plateNumber: application?.details.vehicle_plate_number ?? null,
      drivingLicenseNumber: application?.details.driving_license_number ?? null,
      address: application?.details.street ?? null,
      documents: application?.documents.filter(({ status }) => status === 'READY') ?? [],
    });
  })

  .get('/api/tenant/own-drivers', (c) => {
    const stores = ownStores(c).map((store) => ({
      id: store.id,
      name: store.name[viewerOf(c).language],
      mode: store.driverSettlement ?? 'DIRECT_TO_DRIVER',
      drivers: driversOf(store, c),
    }));
    // The drivers of all stores are built before the cut, because their number decides the order.
    const { page, nextCursor } = pageOf(
      c,
      stores.sort((one, other) => other.drivers.length - one.drivers.length),
      STORES_A_PAGE,
    );
    return c.json({ stores: page, nextCursor });
  })
  .get('/api/own-driver-reports', (c) => {
    const { world } = c.var;
    const tenantId = tenantIdOf(c);
    const { mode: wanted, from, to } = c.req.query();
    // The map serves twice: its keys limit the report to the chosen stores, and its values give
    // the rows their store names.
    const stores = new Map(ownStores(c).map((store) => [store.id, store.name[viewerOf(c).language]]));
    const all = world.orders
      .filter((order) => order.tenantId === tenantId && stores.has(order.storeId))
      .flatMap((order) => assignmentsOf(order, stores.get(order.storeId) ?? '', world))
      .filter((row) => (!wanted || row.mode === wanted) && isWithin(row.assignedAt, from, to))
      .sort((one, other) => other.assignedAt.localeCompare(one.assignedAt));
    // The summary covers all filtered rows, so it is the same on each page. The mode is part of
    // the key: a driver with three direct and two managed deliveries for one store gets two
    // totals.
    const earned = Map.groupBy(
      all.filter((row) => row.earned),
      ({ merchantId, driverId, mode: agreed }) => `${merchantId} ${driverId} ${agreed}`,
    );
    const { page: rows, nextCursor } = pageOf(c, all, ROWS_A_PAGE);
    return c.json({ summary: [...earned.values()].flatMap(totalOf), rows, nextCursor });
  });

function isLinked({ status }: Membership): boolean {
  return status === 'ACTIVE' || status === 'ONBOARDING';
}

/**
 * An unknown id gives 404 and another store's membership gives 403, so callers get a membership of
 * the given store or no result.
 */
function ownMembership(c: Context<SandboxEnv>, store: Store, id: string): Membership {
  const membership = c.var.world.memberships.find((one) => one.id === id) ?? refuse(404, 'There is no such driver.');
  return membership.storeId === store.id ? membership : refuse(403, 'This is the driver of another store.');
}

/**
 * The merchantId of the query can only narrow the operator's stores. The id of a store outside
 * them gives an empty list.
 */
function ownStores(c: Context<SandboxEnv>): Store[] {
  const tenantId = tenantIdOf(c);
  const { merchantId } = c.req.query();
  return storesOfTenant(c.var.world, tenantId).filter(({ id }) => !merchantId || id === merchantId);
}

/** The id of the driver's account, or that of the driver where the sandbox has no account. */
function accountOf(driverId: string, { accounts }: World): string {
  return accounts.find((account) => account.driverId === driverId)?.id ?? driverId;
}

/** The store's own drivers, with what they have delivered for the operator whose workspace is open. */
function driversOf(store: Store, c: Context<SandboxEnv>) {
  const { world } = c.var;
  const tenantId = workspaceTenantId(c);
  // The memberships are not filtered by operator. Another workspace shows the same drivers with
  // other statistics.
  return world.memberships
    .filter(({ storeId }) => storeId === store.id)
    .map((membership) => {
      const { id, name, email, phone, status, driverId, mode: own, language, acceptedAt } = membership;
      const delivered = world.orders.filter(
        (order) => order.tenantId === tenantId && ownDeliveryOf(order)?.membershipId === id && deliveredAt(order),
      );
      // The mode noted on the delivery decides, not the store's present setting. Of five
      // deliveries, three of them direct with a share of 1000 each, the result is five completed
      // and earnings of '3000'.
      const direct = delivered.filter((order) => ownDeliveryOf(order)?.mode === 'DIRECT_TO_DRIVER');
      const earned = direct.reduce((sum, order) => sum + shares(order).driver, 0);
      return {
        id,
        name,
        email,
        phone,
        status,
        preferredLanguage: language,
        ...(driverId && { driverUserId: accountOf(driverId, world) }),
        ...(own && { driverDeliverySettlementMode: modeOf(membership, store) }),
        ...(acceptedAt && { acceptedAt }),
        statistics: {
          completedDeliveries: delivered.length,
          directEarnings: earned > 0 ? [{ currencyCode: 'SYP', amountMinor: String(earned) }] : [],
          lastDeliveredAt: delivered.map(deliveredAt).sort().at(-1) ?? undefined,
        },
      };
    });
}

/** One row for each of the store's own drivers who has had the order. */
function assignmentsOf(order: Order, merchantName: string, { drivers }: World) {
  const { driver, deliveryForStore } = shares(order);
  return (order.ownDeliveries ?? []).map((own, index) => {
    // This compares object identity, so a driver who had the order twice still has one current
    // row. Other rows get no delivery time and therefore zero amounts.
    const isHis = own === ownDeliveryOf(order);
    const arrivedAt = isHis ? deliveredAt(order) : null;
    return {
      id: `${order.id}-${index}`,
      orderId: order.id,
      merchantId: order.storeId,
      merchantName,
      driverId: own.driverId,
      driverName: drivers.find(({ id }) => id === own.driverId)?.name,
      assignedAt: own.assignedAt,
      mode: own.mode,
      currencyCode: 'SYP',
      ...(arrivedAt && { deliveredAt: arrivedAt }),
      deliveryFeeMinor: String(order.deliveryFeeMinor),
      driverEarningMinor: String(arrivedAt ? driver : 0),
      merchantDeliveryFeeMinor: String(arrivedAt ? deliveryForStore : 0),
      earned: arrivedAt !== null,
      currentAssignment: isHis && !isLost(order),
    };
  });
}

function totalOf(rows: ReturnType<typeof assignmentsOf>) {
  // The amounts are text and must become numbers first: '1500' and '2000' give '3500', where plain
  // addition would join the digits.
  const sum = (field: 'driverEarningMinor' | 'merchantDeliveryFeeMinor') =>
    String(rows.reduce((total, row) => total + Number(row[field]), 0));
  // The first row can lend its names because a group shares store, driver and mode. An empty group
  // gives no total.
  return rows.slice(0, 1).map(({ merchantId, merchantName, driverId, driverName, mode: agreed, currencyCode }) => ({
    merchantId,
    merchantName,
    driverId,
    driverName,
    mode: agreed,
    currencyCode,
    completedDeliveries: rows.length,
    driverEarningMinor: sum('driverEarningMinor'),
    merchantDeliveryFeeMinor: sum('merchantDeliveryFeeMinor'),
  }));
}

/**
 * Both bounds are inclusive and are compared as text. A missing bound leaves that side open.
 */
function isWithin(at: string, from: string | undefined, to: string | undefined): boolean {
  return (!from || at >= from) && (!to || at <= to);
}

/**
 * The cursor is the index of the next entry. With 32 rows and a size of 15, the pages start at 0,
 * 15 and 30, and the last has no cursor. Exactly 30 rows end after the second page, without an
 * empty third.
 */
function pageOf<Entry>(c: Context<SandboxEnv>, all: Entry[], size: number) {
  const start = Number(c.req.query('cursor') ?? 0);
  const end = start + size;
  return { page: all.slice(start, end), nextCursor: end < all.length ? String(end) : undefined };
}
