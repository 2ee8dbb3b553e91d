/*
 * Covers a driver's work from the offer to the proof of delivery. Orders reach a driver in two
 * ways, by accepting an open mission or by answering an order that the operator has assigned, and
 * both lead to take. From then on the order routes go through ownOrder, and moveOn passes status
 * changes to move. Location and proof are written straight onto the order, where other screens
 * read them.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import type { MissionFeed } from '../../src/business/drivers/drivers.api.ts';
import type { OrderStatus } from '../../src/business/orders/orderStatus.ts';
import type { Driver } from '../accounts/people.ts';
import { inCountry } from '../accounts/places.ts';
import { orderRecord, timelineOf } from '../orders/orderRecord.ts';
import { createdAt, deliveredAt, isOver, isWithDriver, newestFirst, type Order } from '../orders/orders.ts';
import { move } from '../orders/steps.ts';
import { DAY } from '../server/clock.ts';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { readUpload } from '../server/uploads.ts';
import { driverOf, urlOf, viewerOf } from '../server/viewer.ts';
import { settlementOf } from './memberships.ts';
import {
  isBusy,
  isFor,
  isUnanswered,
  type MissionWithOrders,
  missionsOf,
  navigationOf,
  offerOf,
  offerRest,
  openMissions,
} from './missions.ts';
import { availabilityOf } from './presence.routes.ts';
import { giveBack, take } from './rides.ts';

const offerVersion = z.looseObject({ expectedOfferVersion: z.string() });
/**
 * At least one id is required, because the check of the ids against the offer would pass for an
 * empty list.
 */
const acceptance = offerVersion.extend({ acceptedOrderIds: z.array(z.string()).min(1) });
/**
 * Limits the general transition route to the same three steps that have routes of their own.
 */
const transition = z.looseObject({
  status: z.enum(['PICKED_UP', 'ON_THE_WAY', 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION']),
});
const point = z.looseObject({
  latitude: z.number().min(-90).max(90),
  longitude: z.number().min(-180).max(180),
  recordedAt: z.iso.datetime(),
});

export const driverMissions = new Hono<SandboxEnv>()
  .get('/api/driver/orders', (c) => {
    const driver = driverOf(c);
    const { world } = c.var;
    const now = world.clock.now();
    const record = (order: Order) => orderRecord(order, world, viewerOf(c));
    // The first order stands for the whole mission, while the navigation lists the stops of all
    // its orders.
    const withRoute = (mission: MissionWithOrders) => ({
      ...record(mission.orders[0]),
      navigation: navigationOf(mission, world, viewerOf(c).language),
    });
    // What was over two days ago appears in the driver's statements only.
    const isRecent = (order: Order) =>
      !isOver(order) || now - Date.parse(deliveredAt(order) ?? createdAt(order)) < 2 * DAY;
    // The age limit applies before the lists are split, so it holds for assigned, grouped and
    // rejected orders alike. An order delivered 47 hours ago is still shown, one of 48 hours is
    // not.
    const recent = newestFirst(world.orders.filter(isRecent));
    const mine = recent.filter(({ driverId }) => driverId === driver.id);
    // A driver who is not available gets an empty list of offers, but still sees assigned orders.
    // Those offers that remain are narrowed by isFor to the driver's operator and to missions with
    // no order the driver has refused.
    const open = availabilityOf(driver, world) === 'AVAILABLE' ? openMissions(world) : [];
    return c.json({
      availableOffers: open
        .filter((mission) => isFor(driver, mission))
        .map((mission) => ({ ...withRoute(mission), offer: offerOf(mission, now) })),
      assignedOrders: mine.map(record),
      deliveryMissions: missionsOf(mine).map(withRoute),
      rejectedOrders: recent.filter(({ rejectedDriverIds }) => rejectedDriverIds.includes(driver.id)).map(record),
    } satisfies Record<keyof MissionFeed, unknown[]>);
  })
  .get('/api/driver/orders/:id', (c) => {
    const { world } = c.var;
    const { order, driver } = ownOrder(c);
    // The mission is rebuilt from this driver's orders alone. The search by identity works because
    // missionsOf keeps the order objects themselves. An order without a mission has no navigation.
    const mission = missionsOf(world.orders.filter(({ driverId }) => driverId === driver.id)).find(({ orders }) =>
      orders.includes(order),
    );
    const navigation = mission && navigationOf(mission, world, viewerOf(c).language);
    const deliverySettlement = settlementOf(order, world, viewerOf(c).language);
    return c.json({
      ...orderRecord(order, world, viewerOf(c)),
      navigation,
      deliverySettlement,
      timeline: timelineOf(order),
    });
  })

  .post('/api/driver/missions/:id/accept', async (c) => {
    const driver = driverOf(c);
    const { world } = c.var;
    const { acceptedOrderIds, expectedOfferVersion } = await readBody(c, acceptance);
    const wanted = world.orders.filter(({ id }) => acceptedOrderIds.includes(id));
    // The driver asks again because the answer to the first acceptance was lost.
    const isTaken = wanted.every((order) => order.driverId === driver.id && order.driverAcceptedAt);
    // This has to come before requireFree: after the first acceptance the driver is busy, and the
    // repeated request would be refused. The length check is needed because every is true for an
    // empty list.
    if (wanted.length > 0 && isTaken) return c.json({ success: true });

    requireFree(driver, c);
    const { orders } = offeredMission(c, expectedOfferVersion);
    // The driver may take part of a mission, but nothing from outside the offer. Ids that match no
    // order were dropped from wanted, so the check runs on the ids as they were sent.
    if (!acceptedOrderIds.every((id) => orders.some((order) => order.id === id))) {
      refuse(422, 'The offer holds no such order.');
    }
    take(world, wanted, driver);
    // Of three orders offered and two accepted, the third moves to a new mission and is offered
    // again.
    offerRest(world, wanted);
    return c.json({ success: true });
  })
  .post('/api/driver/missions/:id/reject', async (c) => {
    const driver = driverOf(c);
    const { expectedOfferVersion } = await readBody(c, offerVersion);
    // The refusal is stored on each order and not on the mission, so it outlasts a regrouping by
    // offer. The mission stays open to other drivers.
    for (const { rejectedDriverIds } of offeredMission(c, expectedOfferVersion).orders) {
      if (!rejectedDriverIds.includes(driver.id)) rejectedDriverIds.push(driver.id);
    }
    return c.json({ success: true });
  })

  .post('/api/driver/orders/:id/accept', (c) => {
    const { order, driver } = ownOrder(c);
    const { world } = c.var;
    // An acceptance time that is already set marks a repeated request. It skips the checks and
    // take, and returns the order as it stands now.
    const idempotent = order.driverAcceptedAt !== null;
    if (!idempotent) {
      if (!isUnanswered(order)) refuse(409, 'The order does not wait for a driver.', 'ORDER_STATUS_CONFLICT');
      // A driver who has accepted one order of a mission may accept its other orders too.
      const begun = world.orders.some((other) => other.mission?.id === order.mission?.id && other.driverAcceptedAt);
      if (!begun) requireFree(driver, c);
      take(world, [order], driver);
    }
    return c.json({ success: true, idempotent, order: orderRecord(order, world, viewerOf(c)) });
  })
  .post('/api/driver/orders/:id/reject', (c) => {
    const { order, driver } = ownOrder(c);
    if (order.driverAcceptedAt !== null) refuse(409, 'The order has been accepted.', 'ORDER_STATUS_CONFLICT');
    // The refusal is recorded before the order is given back, so that isFor already excludes this
    // driver from any offer made afterwards.
    order.rejectedDriverIds.push(driver.id);
    giveBack(c.var.world, order, 'DRIVER');
    return c.json({ success: true });
  })

  .post('/api/driver/orders/:id/picked-up', (c) => moveOn(c, 'PICKED_UP'))
  .post('/api/driver/orders/:id/out-for-delivery', (c) => moveOn(c, 'ON_THE_WAY'))
  .post('/api/driver/orders/:id/deliver', (c) => moveOn(c, 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION'))
  .post('/api/driver/orders/:id/transition', async (c) => moveOn(c, (await readBody(c, transition)).status))

  .post('/api/driver/orders/:id/location', async (c) => {
    const { order } = ownOrder(c);
    const { latitude, longitude, recordedAt } = await readBody(c, point);
    // Positions are taken only between the acceptance and the end of the delivery, so a phone that
    // goes on sending later gets a 409.
    if (!order.driverAcceptedAt || !isWithDriver(order)) {
      refuse(409, 'Nobody waits for this order any more.', 'LIVE_LOCATION_NOT_ACTIVE');
    }
    // An equal time is refused as well, so sending the same point twice does not store it twice.
    if (order.driverFix && recordedAt <= order.driverFix.recordedAt) {
      refuse(409, 'A later position is known.', 'STALE_LOCATION_UPDATE');
    }
    const { clock } = c.var.world;
    // The interval is measured from when the last position was received, not from the phone's own
    // time. A position 2.9 seconds later is refused, one 3 seconds later passes.
    if (order.driverFix && clock.now() - Date.parse(order.driverFix.receivedAt) < 3000) {
      refuse(429, 'Every ten seconds is enough.', 'LOCATION_RATE_LIMITED');
    }
    const { lat, lng } = inCountry({ lat: latitude, lng: longitude });
    // The live grid reads this position and judges its age by receivedAt. What is stored is the
    // point that inCountry returned, which is also what the driver gets back.
    order.driverFix = { latitude: lat, longitude: lng, recordedAt, receivedAt: clock.text() };
    return c.json({ success: true, location: order.driverFix });
  })
  .post('/api/driver/orders/:id/proof', async (c) => {
    const { order } = ownOrder(c);
    const { url, fields } = await readUpload(c);
    // Any kind other than "signature" is stored as the photo. A later upload of the same kind
    // replaces the earlier reference.
    if (fields.kind === 'signature') order.signatureUrl = url;
    else order.photoUrl = url;
    const record = orderRecord(order, c.var.world, viewerOf(c));
    // The order keeps the plain reference, returned as fileRef, while url is the form made for
    // this viewer.
    return c.json({ url: urlOf(url, viewerOf(c)), fileRef: url, order: record });
  });

/**
 * Gives the order routes their order and driver together. An unknown id ends in a 404 and an order
 * of another driver in a 403, so callers need no check of their own for ownership.
 */
function ownOrder(c: Context<SandboxEnv>): { order: Order; driver: Driver } {
  const driver = driverOf(c);
  const order = c.var.world.orders.find(({ id }) => id === c.req.param('id')) ?? refuse(404, 'There is no such order.');
  if (order.driverId !== driver.id) refuse(403, 'This order is not yours.', 'ASSIGNED_ORDER_NOT_FOUND');
  return { order, driver };
}

function requireFree(driver: Driver, c: Context<SandboxEnv>): void {
  if (isBusy(driver, c.var.world)) refuse(409, 'You already have a mission.', 'DRIVER_ASSIGNMENT_CONFLICT');
}

/** The open offer of this mission. Refuses when it is taken, or no longer the version that the driver saw. */
function offeredMission(c: Context<SandboxEnv>, version: string): MissionWithOrders {
  // Open missions are derived from the orders that are READY at this moment. One that has been
  // taken is therefore no longer found, and neither is an unknown id.
  const { world } = c.var;
  const mission = openMissions(world).find(({ id }) => id === c.req.param('id'));
  if (!mission) return refuse(409, 'Another driver was faster.', 'MISSION_UNAVAILABLE');
  if (!driverOf(c).isOnline) refuse(409, 'Go online to take missions.', 'DRIVER_OFFLINE');
  // The version joins the time of the offer with a round of three minutes. For an offer made at
  // 12:00, the driver sees round 1 at 12:02; an answer at 12:04 falls in round 2 and is refused.
  if (offerOf(mission, world.clock.now()).expectedOfferVersion !== version) {
    refuse(409, 'The offer has ended.', 'OFFER_VERSION_CONFLICT');
  }
  return mission;
}

/**
 * Shared by the three fixed steps and the transition route. It checks ownership and acceptance
 * itself, then hands the status to move with DRIVER as the one who acts.
 */
function moveOn(c: Context<SandboxEnv>, status: OrderStatus): Response {
  const { order } = ownOrder(c);
  if (!order.driverAcceptedAt) refuse(409, 'Accept the order first.', 'ORDER_STATUS_CONFLICT');
  move(c.var.world, order, status, 'DRIVER');
  return c.json({ order: orderRecord(order, c.var.world, viewerOf(c)) });
}
