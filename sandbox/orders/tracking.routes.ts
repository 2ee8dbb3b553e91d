/*
 * Answers customers who follow an order or a group of orders, and shows the proof of delivery to
 * the roles that may read it. A handler first finds the order or group and checks who is asking,
 * then builds its answer from the world as it stands at that moment. Both tracking answers take
 * the same path: the driver must have accepted, the order must be with him, and then his position
 * is looked up. The group decision changes orders, so it compares revisions before it acts and
 * builds the group record again afterwards.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import type { Account } from '../accounts/accounts.ts';
import type { Driver } from '../accounts/people.ts';
import { pointOf } from '../checkout/addresses.ts';
import { offerWhatIsReady, quarterOf } from '../driver/missions.ts';
import { positionOf } from '../driver/rides.ts';
import { MINUTE } from '../server/clock.ts';
import { caller, readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { customerOf, urlOf, type Viewer, viewerOf } from '../server/viewer.ts';
import { isSignedIn, type World } from '../server/world.ts';
import { ownOrder } from './customerOrders.routes.ts';
import { goOnWithoutUncovered, groupOf, groupRecord, type OrderGroup } from './groups.ts';
import { orderRecord, timelineOf } from './orderRecord.ts';
import { type DriverFix, deliveredAt, isLost, isOver, isWithDriver, type Order, statusOf } from './orders.ts';
import { move } from './steps.ts';

/**
 * The key has 8 to 200 characters: a letter or digit first, then 7 to 199 more.
 */
const decisionBody = z.object({
  decision: z.enum(['CONTINUE_WITHOUT_UNCOVERED', 'CANCEL_ENTIRE_GROUP']),
  expectedRevision: z.int().min(1),
  idempotencyKey: z.string().regex(/^[A-Za-z0-9][A-Za-z0-9._:-]{7,199}$/),
});

/** What a customer sees of an order after placing it. */
export const tracking = new Hono<SandboxEnv>()
  .get('/api/customer/orders/:id/tracking', (c) => c.json(trackingRecord(ownOrder(c), c.var.world, viewerOf(c))))
  .get('/api/customer/orders/:id/live-location', (c) => c.json(liveLocation(ownOrder(c), c.var.world)))

  .get('/api/customer/order-groups/:id', (c) => {
    return c.json({ success: true, orderGroup: groupRecord(ownGroup(c), c.var.world, viewerOf(c)) });
  })
  .post('/api/customer/order-groups/:id/decision', async (c) => {
    const { world } = c.var;
    const group = ownGroup(c);
    const { decision, expectedRevision } = await readBody(c, decisionBody);
    const { revision, status, decision: choices } = groupRecord(group, world, viewerOf(c));
    // Checked before the status, so a customer who decides on an outdated view hears that the
    // orders have changed. With the group at revision 4, a request that expects 3 ends here with
    // 409.
    if (revision !== expectedRevision) refuse(409, 'The orders have changed.', 'ORDER_GROUP_REVISION_CONFLICT');
    // Going on without the lost part needs no further condition, while cancelling must be among
    // the choices offered. Without any choices the optional chain gives undefined, which counts as
    // not possible.
    const isPossible = decision === 'CONTINUE_WITHOUT_UNCOVERED' || choices?.cancelEntireGroup.available;
    if (status !== 'WAITING_CUSTOMER_DECISION' || !isPossible) {
      refuse(409, 'There is nothing to decide.', 'ORDER_GROUP_NOT_WAITING');
    }
    // Collected before anything moves, since cancelled orders would drop out of this filter.
    // Orders that are already over, such as one a store has rejected, keep their status.
    const running = group.orders.filter((order) => !isOver(order));
    if (decision === 'CANCEL_ENTIRE_GROUP') for (const order of running) move(world, order, 'CANCELLED', 'SYSTEM');
    else goOnWithoutUncovered(group);
    // Passes on at most one order, and none when nothing was running.
    for (const order of running.slice(0, 1)) offerWhatIsReady(world, order);
    return c.json({ success: true, orderGroup: groupRecord(group, world, viewerOf(c)) });
  })

  .get('/api/delivery-proof/:id', (c) => {
    const { world } = c.var;
    const order = world.orders.find(({ id }) => id === c.req.param('id')) ?? refuse(404, 'There is no such order.');
    if (!mayReadProof(caller(c).account, order)) refuse(403, 'This is the order of somebody else.');
    const { photoUrl, signatureUrl, driverId } = order;
    return c.json({
      photoUrl: photoUrl && urlOf(photoUrl, viewerOf(c)),
      signatureUrl: signatureUrl && urlOf(signatureUrl, viewerOf(c)),
      deliveredAt: deliveredAt(order),
      driverName: world.drivers.find(({ id }) => id === driverId)?.name ?? null,
    });
  });

/**
 * Compares the id that belongs to the role of the account. Support and superadmins read the proof
 * of any order; a role not named here needs the tenant of the order.
 */
function mayReadProof({ role, customerId, merchantId, driverId, tenantId }: Account, order: Order): boolean {
  if (role === 'CUSTOMER') return order.customerId === customerId;
  if (role === 'MERCHANT') return order.storeId === merchantId;
  if (role === 'DRIVER') return order.driverId === driverId;
  return role === 'SUPPORT' || role === 'SUPERADMIN' || order.tenantId === tenantId;
}

function ownGroup(c: Context<SandboxEnv>): OrderGroup {
  const { id: customerId } = customerOf(c);
  const group = groupOf(c.var.world, c.req.param('id') ?? '');
  // An unknown id gives a group without orders. This must come before the comparison below, which
  // would otherwise answer 403 instead of 404.
  if (group.orders.length === 0) refuse(404, 'There is no such group of orders.');
  return group.orders[0]?.customerId === customerId ? group : refuse(403, 'These are the orders of somebody else.');
}

function trackingRecord(order: Order, world: World, viewer: Viewer) {
  const { id: orderId, status, paymentMethod, paymentStatus, ...record } = orderRecord(order, world, viewer);
  // Picks fields by prefix, so `storeDecisionState` and `storeDecisionRemainingSeconds` pass
  // through, and so would a new field that starts the same way.
  const decisions = Object.entries(record).filter(([name]) => name.startsWith('storeDecision') || name === 'serverNow');
  const driver = acceptedDriver(order, world);
  // The driver is named as soon as he has accepted, but his position needs the order to be with
  // him as well. The phase of the route follows the same condition: `TO_PICKUP` while the status
  // is `ASSIGNED`, `TO_DROPOFF` for the other statuses with a driver.
  const fix = driver && isWithDriver(order) ? fixOf(order, driver, world) : null;
  const { lat, lng } = quarterOf(order, world);
  return {
    orderId,
    status,
    paymentMethod,
    paymentStatus,
    ...Object.fromEntries(decisions),
    timeline: timelineOf(order),
    driver: driver ? { id: driver.id, name: driver.name, vehicleType: driver.vehicle, avatarUrl: null } : null,
    location: fix && { latitude: fix.latitude, longitude: fix.longitude, updatedAt: fix.recordedAt },
    locationAvailable: fix !== null,
    trackingMode: fix ? 'LIVE_ORDER_LOCATION' : 'STATUS_TIMELINE_ONLY',
    route: {
      pickup: { lat, lng },
      dropoff: pointOf(order.address),
      phase: driver && isWithDriver(order) ? (status === 'ASSIGNED' ? 'TO_PICKUP' : 'TO_DROPOFF') : null,
      vehicleMode: driver?.vehicle === 'BICYCLE' ? 'BICYCLE' : 'MOTOR_VEHICLE',
    },
  };
}

function liveLocation(order: Order, world: World) {
  const driver = acceptedDriver(order, world);
  const isLive = isWithDriver(order);
  const hasEnded = isLost(order) || deliveredAt(order) !== null;
  const fix = isLive && driver ? fixOf(order, driver, world) : null;
  const staleAfterMs = MINUTE;
  // The limit itself still counts as fresh: a position 60 seconds old is active, one of two
  // minutes is stale.
  const isStale = fix !== null && world.clock.now() - Date.parse(fix.recordedAt) > staleAfterMs;
  // A position decides first. Without one, the state tells an order that has ended from one that
  // may still get a position, including an order no driver has accepted yet.
  const state = fix ? (isStale ? 'STALE' : 'ACTIVE') : hasEnded ? 'ENDED' : 'WAITING_FOR_LOCATION';
  return {
    orderId: order.id,
    status: statusOf(order),
    orderStatus: statusOf(order),
    driver: isLive && driver ? { id: driver.id, name: driver.name } : null,
    location: fix,
    locationAvailable: fix !== null,
    trackingAvailable: isLive && driver !== undefined,
    trackingEnded: hasEnded,
    trackingState: state,
    isStale,
    staleAfterMs,
    pollAfterMs: hasEnded ? null : 5000,
    reason: { ACTIVE: null, STALE: 'LOCATION_STALE', ENDED: 'TRACKING_ENDED', WAITING_FOR_LOCATION: state }[state],
  };
}

/**
 * An order can have a `driverId` before the driver has agreed. Asking for the acceptance keeps him
 * hidden from the customer until then.
 */
function acceptedDriver(order: Order, { drivers }: World): Driver | undefined {
  return order.driverAcceptedAt ? drivers.find(({ id }) => id === order.driverId) : undefined;
}

/**
 * Position of the driver. Drivers who are signed in send it for each order; the others move along their route by
 * themselves.
 */
function fixOf(order: Order, driver: Driver, world: World): DriverFix | null {
  // Null until the driver has sent something for this order; no position is made up for him.
  if (isSignedIn(world, { driverId: driver.id })) return order.driverFix ?? null;
  // Computed at the time of the request and stamped with the present time, so such a position does
  // not grow stale.
  const position = positionOf(driver, world);
  const now = world.clock.text();
  return position && { latitude: position.lat, longitude: position.lng, recordedAt: now, receivedAt: now };
}
