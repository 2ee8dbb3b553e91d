import { type Context, Hono } from 'hono';
import { z } from 'zod';
import type { MissionFeed } from '../../src/business/drivers/drivers.api.ts';
import type { OrderStatus } from '../../src/business/orders/orderStatus.ts';
import type { Driver } from '../accounts/people.ts';
import { orderRecord } from '../orders/orderRecord.ts';
import { advance, createdAt, newestFirst, type Order, statusOf } from '../orders/orders.ts';
import { DAY } from '../server/clock.ts';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { readUpload } from '../server/uploads.ts';
import { driverOf, viewerOf } from '../server/viewer.ts';
import { type Mission, missionsOf, navigationOf, offerOf, openMissions } from './missions.ts';
import { availabilityOf } from './presence.routes.ts';

const offerVersion = z.looseObject({ expectedOfferVersion: z.string() });
const acceptance = offerVersion.extend({ acceptedOrderIds: z.array(z.string()).min(1) });
const transition = z.looseObject({
  status: z.enum(['PICKED_UP', 'ON_THE_WAY', 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION']),
});

/** Each step of the way with the one before it. */
const before = {
  PICKED_UP: 'ASSIGNED',
  ON_THE_WAY: 'PICKED_UP',
  DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION: 'ON_THE_WAY',
} satisfies Partial<Record<OrderStatus, OrderStatus>>;

export const driverMissions = new Hono<SandboxEnv>()
  .get('/api/driver/orders', (c) => {
    const driver = driverOf(c);
    const { world } = c.var;
    const { language } = viewerOf(c);
    const record = (order: Order) => orderRecord(order, world, viewerOf(c));
    const withRoute = (mission: Mission) => ({
      ...record(mission.orders[0]),
      navigation: navigationOf(mission, world, language),
    });
    // Older ones stand in the statements.
    const recent = newestFirst(world.orders.filter((order) => Date.now() - Date.parse(createdAt(order)) < 2 * DAY));
    const mine = recent.filter(({ driverId }) => driverId === driver.id);
    const open = availabilityOf(driver, world) === 'AVAILABLE' ? openMissions(world, driver) : [];
    return c.json({
      availableOffers: open.map((mission) => ({ ...withRoute(mission), offer: offerOf(mission) })),
      assignedOrders: mine.map(record),
      deliveryMissions: missionsOf(mine).map(withRoute),
      rejectedOrders: recent.filter(({ rejectedDriverIds }) => rejectedDriverIds.includes(driver.id)).map(record),
    } satisfies Record<keyof MissionFeed, unknown[]>);
  })
  .get('/api/driver/orders/:id', (c) => {
    const { world } = c.var;
    const { order, driver } = ownOrder(c);
    const mission = missionsOf(world.orders.filter(({ driverId }) => driverId === driver.id)).find(({ orders }) =>
      orders.includes(order),
    );
    const navigation = mission && navigationOf(mission, world, viewerOf(c).language);
    return c.json({ ...orderRecord(order, world, viewerOf(c)), navigation });
  })

  .post('/api/driver/missions/:id/accept', async (c) => {
    const driver = driverOf(c);
    const { acceptedOrderIds, expectedOfferVersion } = await readBody(c, acceptance);
    const mission = offeredMission(c, driver, expectedOfferVersion);
    const accepted = mission.orders.filter(({ id }) => acceptedOrderIds.includes(id));
    if (accepted.length !== acceptedOrderIds.length) refuse(422, 'The offer holds no such order.');
    for (const order of accepted) take(order, driver);
    return c.json({ success: true });
  })
  .post('/api/driver/missions/:id/reject', async (c) => {
    const driver = driverOf(c);
    const { expectedOfferVersion } = await readBody(c, offerVersion);
    for (const order of offeredMission(c, driver, expectedOfferVersion).orders) order.rejectedDriverIds.push(driver.id);
    return c.json({ success: true });
  })

  .post('/api/driver/orders/:id/accept', (c) => {
    const { order, driver } = ownOrder(c);
    const idempotent = order.driverAcceptedAt !== null;
    if (!idempotent) take(order, driver);
    return c.json({ success: true, idempotent, order: orderRecord(order, c.var.world, viewerOf(c)) });
  })
  .post('/api/driver/orders/:id/reject', (c) => {
    const { order, driver } = ownOrder(c);
    if (order.driverAcceptedAt !== null) refuse(409, 'The order has been accepted.', 'ORDER_STATUS_CONFLICT');
    order.rejectedDriverIds.push(driver.id);
    order.driverId = null;
    advance(order, 'READY', 'DRIVER');
    return c.json({ success: true });
  })

  .post('/api/driver/orders/:id/picked-up', (c) => moveOn(c, 'PICKED_UP'))
  .post('/api/driver/orders/:id/out-for-delivery', (c) => moveOn(c, 'ON_THE_WAY'))
  .post('/api/driver/orders/:id/deliver', (c) => moveOn(c, 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION'))
  .post('/api/driver/orders/:id/transition', async (c) => moveOn(c, (await readBody(c, transition)).status))

  .post('/api/driver/orders/:id/proof', async (c) => {
    const { order } = ownOrder(c);
    const { url, fields } = await readUpload(c);
    if (fields.kind === 'signature') order.signatureUrl = url;
    else order.photoUrl = url;
    const record = orderRecord(order, c.var.world, viewerOf(c));
    return c.json({ url: new URL(url, viewerOf(c).origin).href, fileRef: url, order: record });
  });

function ownOrder(c: Context<SandboxEnv>): { order: Order; driver: Driver } {
  const driver = driverOf(c);
  const order = c.var.world.orders.find(({ id }) => id === c.req.param('id')) ?? refuse(404, 'There is no such order.');
  if (order.driverId !== driver.id) refuse(403, 'This order is not yours.');
  return { order, driver };
}

function offeredMission(c: Context<SandboxEnv>, driver: Driver, version: string): Mission {
  const mission = openMissions(c.var.world, driver).find(({ id }) => id === c.req.param('id'));
  if (!mission) return refuse(409, 'Another driver was faster.', 'MISSION_UNAVAILABLE');
  if (offerOf(mission).expectedOfferVersion !== version)
    refuse(409, 'The offer has changed.', 'OFFER_VERSION_CONFLICT');
  return mission;
}

function take(order: Order, driver: Driver): void {
  order.driverId = driver.id;
  advance(order, 'ASSIGNED', 'DRIVER');
  order.driverAcceptedAt = order.updatedAt;
}

function moveOn(c: Context<SandboxEnv>, status: keyof typeof before): Response {
  const { order } = ownOrder(c);
  // The same step twice is one step: the answer to the first may have been lost.
  if (statusOf(order) !== status) {
    if (statusOf(order) !== before[status] || !order.driverAcceptedAt) {
      refuse(409, `An order cannot go from ${statusOf(order)} to ${status}.`, 'ORDER_STATUS_CONFLICT');
    }
    advance(order, status, 'DRIVER');
  }
  return c.json({ order: orderRecord(order, c.var.world, viewerOf(c)) });
}
