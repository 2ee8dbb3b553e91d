import type { MissionOffer } from '../../src/business/drivers/mission.ts';
import type { Language } from '../../src/core/market.ts';
import type { Driver } from '../accounts/people.ts';
import { type Point, quarters } from '../accounts/places.ts';
import { pointOf } from '../checkout/addresses.ts';
import { groupOf, uncoveredOf } from '../orders/groups.ts';
import { isLost, isWithDriver, type Mission, type Order, statusOf } from '../orders/orders.ts';
import { cashDueOf } from '../payments/payments.ts';
import { MINUTE, timeText } from '../server/clock.ts';
import type { World } from '../server/world.ts';

/** A mission with its orders: one, or the orders of several stores that are delivered together. */
export type MissionWithOrders = Mission & { orders: [Order, ...Order[]] };

/** How long an offer is valid. Then the same mission is offered again under a new version. */
export const OFFER_TIME = 3 * MINUTE;

export function missionsOf(orders: Order[]): MissionWithOrders[] {
  const missions = new Map<string, MissionWithOrders>();
  for (const order of orders) {
    if (!order.mission) continue;
    const mission = missions.get(order.mission.id);
    if (mission) mission.orders.push(order);
    else missions.set(order.mission.id, { ...order.mission, orders: [order] });
  }
  return [...missions.values()];
}

/** Missions that no driver has taken yet. */
export function openMissions({ orders }: World): MissionWithOrders[] {
  return missionsOf(orders.filter((order) => statusOf(order) === 'READY'));
}

/** Offers a basket to the drivers of its operators once all its stores are ready and the customer has nothing left to decide. */
export function offerWhatIsReady(world: World, { id, groupId }: Order): void {
  const group = groupId ? groupOf(world, groupId) : { id, orders: world.orders.filter((order) => order.id === id) };
  const waiting = group.orders.filter((order) => !order.mission && !isLost(order));
  if (waiting.every((order) => statusOf(order) === 'READY') && uncoveredOf(group).length === 0) {
    // Each operator pays its own drivers, so they carry no order of another one.
    for (const orders of Map.groupBy(waiting, ({ tenantId }) => tenantId).values()) offer(world, orders);
  }
}

/**
 * Puts these orders into one new mission, whatever mission they belonged to, and offers it to the drivers who are free.
 */
export function offer(world: World, orders: Order[]): void {
  const isOpen = orders.every((order) => statusOf(order) === 'READY');
  const free = world.drivers.filter(
    (driver) => isOpen && driver.isOnline && !isBusy(driver, world) && isFor(driver, { orders }),
  );
  const mission = {
    id: `mission-${crypto.randomUUID()}`,
    offeredAt: world.clock.text(),
    offeredTo: free.map(({ id }) => id),
  };
  for (const order of orders) order.mission = mission;
}

/** Offers the remaining orders of a mission again, after a driver has taken only some of them. */
export function offerRest(world: World, taken: Order[]): void {
  const missionId = taken[0]?.mission?.id;
  const rest = openMissions(world)
    .find(({ id }) => id === missionId)
    ?.orders.filter((order) => !taken.includes(order));
  if (rest) offer(world, rest);
}

export function offerOf({ id, offeredAt, orders: [first, ...others] }: MissionWithOrders, now: number) {
  const round = Math.floor((now - Date.parse(offeredAt)) / OFFER_TIME) + 1;
  return {
    missionId: id,
    orderIds: [first.id, ...others.map((order) => order.id)],
    expectedOfferVersion: `${offeredAt} ${round}`,
    expiresAt: timeText(Date.parse(offeredAt) + round * OFFER_TIME),
  } satisfies MissionOffer;
}

/** Whether orders may be offered to a driver: all belong to the driver's operator, and the driver has refused none. */
export function isFor({ id, tenantId }: Driver, { orders }: { orders: Order[] }): boolean {
  return orders.every((order) => order.tenantId === tenantId && !order.rejectedDriverIds.includes(id));
}

export function navigationOf({ id, orders }: MissionWithOrders, world: World, language: Language) {
  const [first] = orders;
  const door = pointOf(first.address);
  return {
    missionId: id,
    orderReference: first.id,
    stops: orders.map((order) => {
      const quarter = quarterOf(order, world);
      return {
        id: order.id,
        name: world.stores.find((store) => store.id === order.storeId)?.name[language] ?? '',
        address: storeAddress(order, world, language),
        coordinate: { latitude: quarter.lat, longitude: quarter.lng },
        status: statusOf(order),
        accepted: order.driverAcceptedAt !== null,
        codAmountMinor: cashDueOf(order, world) > 0 ? String(cashDueOf(order, world)) : null,
        currency: 'SYP',
        items: order.lines.map(({ quantity, name }) => ({ quantity, name: name[language] })),
      };
    }),
    // An address that was typed has no position on the map.
    destination: { coordinate: door && { latitude: door.lat, longitude: door.lng } },
  };
}

/** The quarter of the order's store, where the driver picks it up. */
export function quarterOf({ storeId }: Pick<Order, 'storeId'>, { stores }: World) {
  return quarters[stores.find(({ id }) => id === storeId)?.quarter ?? 'mazraa'];
}

export function storeAddress(of: Pick<Order, 'storeId'>, world: World, language: Language): string {
  const { streets, name } = quarterOf(of, world);
  const { own } = world.stores.find(({ id }) => id === of.storeId) ?? {};
  return `${(own?.address ?? streets[0])[language]}${language === 'ar' ? '، ' : ', '}${name[language]}`;
}

/** Where the order is delivered. An address without a position counts as one in the quarter Mazraa. */
export function deliveryPointOf({ address }: Order): Point {
  return pointOf(address) ?? quarters.mazraa;
}

/** Whether the operator has assigned the order to a driver who has not accepted it yet. */
export function isUnanswered(order: Order): boolean {
  return order.driverAcceptedAt === null && statusOf(order) === 'ASSIGNED';
}

export function unansweredOrders({ id }: Driver, { orders }: World): Order[] {
  return orders.filter((order) => order.driverId === id && isUnanswered(order));
}

/** Whether the driver is on a mission. A driver carries only one at a time. */
export function isBusy({ id }: Driver, { orders }: World): boolean {
  return orders.some((order) => order.driverId === id && order.driverAcceptedAt !== null && isWithDriver(order));
}
