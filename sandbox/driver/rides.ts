import type { Driver } from '../accounts/people.ts';
import { distanceKm, type Point } from '../accounts/places.ts';
import { BAGS_AT_THE_DOOR, type Order, statusOf } from '../orders/orders.ts';
import { move } from '../orders/steps.ts';
import { type Due, HOUR, MINUTE } from '../server/clock.ts';
import { isSignedIn, type World } from '../server/world.ts';
import { noteOwnDriver } from './memberships.ts';
import {
  deliveryPointOf,
  isBusy,
  isFor,
  isUnanswered,
  type MissionWithOrders,
  missionsOf,
  OFFER_TIME,
  offer,
  quarterOf,
} from './missions.ts';

const KM_AN_HOUR = 25;

/** A driver's way to the next stop, and what happens on arrival. */
type Ride = { from: Point; to: Point; startedAt: number; endsAt: number; arrive: () => void };

/** What happens next to missions. Drivers who are not signed in accept, pick up and deliver by themselves. */
export function ridesDue(world: World): Due[] {
  const carried = missionsOf(world.orders.filter((order) => order.awakeSince && isToBeCarried(order)));
  return carried.flatMap((mission) => {
    const driver = world.drivers.find(({ id }) => id === mission.orders[0].driverId);
    if (!driver) return acceptanceDue(mission, world);
    if (isSignedIn(world, { driverId: driver.id })) {
      return mission.orders.filter(isUnanswered).map((order) => answerDue(order, world));
    }
    const ride = rideOf(driver, mission, world);
    return { at: ride.endsAt, act: ride.arrive };
  });
}

/** Takes an order back when its driver does not answer the operator's assignment in time. */
function answerDue(order: Order, world: World): Due {
  const askedAt = Math.max(Date.parse(order.updatedAt), order.awakeSince ?? 0);
  return { at: askedAt + OFFER_TIME, act: () => giveBack(world, order, 'SYSTEM') };
}

/** The driver's position. A driver who is not signed in moves in a straight line to the next stop. */
export function positionOf(driver: Driver, world: World): Point | null {
  const [mission] = missionsOf(world.orders.filter((order) => order.driverId === driver.id && isToBeCarried(order)));
  if (!mission?.orders[0].awakeSince || isSignedIn(world, { driverId: driver.id })) return driver.position;
  const { from, to, startedAt, endsAt } = rideOf(driver, mission, world);
  const part = Math.min(1, Math.max(0, (world.clock.now() - startedAt) / (endsAt - startedAt)));
  return { lat: from.lat + (to.lat - from.lat) * part, lng: from.lng + (to.lng - from.lng) * part };
}

function isToBeCarried(order: Order): boolean {
  return ['READY', 'ASSIGNED', 'PICKED_UP', 'ON_THE_WAY'].includes(statusOf(order));
}

/** Gives the orders to this driver, who has accepted them. */
export function take(world: World, orders: Order[], driver: Driver): void {
  for (const order of orders) {
    if (order.driverId !== driver.id) {
      move(world, order, 'ASSIGNED', 'DRIVER');
      order.driverId = driver.id;
      order.driverRate = driver.terms?.payoutRule;
      noteOwnDriver(world, order);
    }
    order.updatedAt = world.clock.version(order.updatedAt);
    order.driverAcceptedAt = order.updatedAt;
  }
}

/** Takes an order from a driver who has not accepted it, and offers it to all drivers. */
export function giveBack(world: World, order: Order, by: 'DRIVER' | 'SYSTEM'): void {
  move(world, order, 'READY', by);
  order.driverId = null;
  offer(world, [order]);
}

/**
 * Lets a driver who is not signed in take the mission. Signed-in drivers get the first round of offers to themselves.
 */
function acceptanceDue(mission: MissionWithOrders, world: World): Due[] {
  const free = world.drivers.filter(
    (driver) => driver.isOnline && driver.position && !isBusy(driver, world) && isFor(driver, mission),
  );
  const store = quarterOf(mission.orders[0], world);
  const [nearest] = free
    .filter(({ id }) => !isSignedIn(world, { driverId: id }))
    .sort((one, other) => distanceKm(one.position ?? store, store) - distanceKm(other.position ?? store, store));
  if (!nearest) return [];
  const isOffered = free.some(({ id }) => isSignedIn(world, { driverId: id }));
  const at = Date.parse(mission.offeredAt) + (isOffered ? OFFER_TIME : MINUTE / world.pace);
  return [{ at, act: () => take(world, mission.orders, nearest) }];
}

function rideOf(driver: Driver, mission: MissionWithOrders, world: World): Ride {
  const { orders } = mission;
  const next = orders.find((order) => statusOf(order) === 'ASSIGNED');
  const from = driver.position ?? quarterOf(orders[0], world);
  const leg = nextLeg();
  const startedAt = Math.max(...orders.map((order) => Math.max(Date.parse(order.updatedAt), order.awakeSince ?? 0)));
  const time = (distanceKm(from, leg.to) / KM_AN_HOUR) * HOUR + MINUTE;
  return {
    from,
    to: leg.to,
    startedAt,
    endsAt: startedAt + time / world.pace,
    arrive: () => {
      leg.act();
      driver.position = leg.to;
    },
  };

  function nextLeg(): { to: Point; act: () => void } {
    const moveAll = (status: Parameters<typeof move>[2]) => () => {
      for (const order of orders) move(world, order, status, 'DRIVER');
    };
    if (next && !next.driverAcceptedAt) return { to: from, act: () => take(world, orders, driver) };
    if (next) return { to: quarterOf(next, world), act: () => move(world, next, 'PICKED_UP', 'DRIVER') };
    if (orders.some((order) => statusOf(order) === 'PICKED_UP')) return { to: from, act: moveAll('ON_THE_WAY') };
    const handOver = moveAll('DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION');
    return {
      to: deliveryPointOf(orders[0]),
      act: () => {
        for (const order of orders) order.photoUrl ??= BAGS_AT_THE_DOOR;
        handOver();
      },
    };
  }
}
