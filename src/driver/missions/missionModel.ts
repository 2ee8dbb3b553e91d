import type { MissionFeed } from '@/business/drivers/drivers.api';
import type { MissionStop } from '@/business/drivers/mission';
import { localizedOrderAddress } from '@/business/orders/addressNames';
import type { Order } from '@/business/orders/order';
import {
  hasReached,
  isFinished,
  isLost,
  ORDER_STATUSES,
  type OrderPhase,
  type OrderStatus,
  phaseOf,
} from '@/business/orders/orderStatus';
import type { Language } from '@/core/market';
import { type Money, sumsByCurrency } from '@/core/money';
import { serverNow } from '@/core/serverClock';

export function pickupComplete({ status }: Pick<MissionStop, 'status'>): boolean {
  return hasReached(status, 'PICKED_UP');
}

/** The stores that the driver has to visit. A store that cancels is left out, and its cash with it. */
export function activeMissionStops(stops: MissionStop[]): MissionStop[] {
  return stops.filter(({ status }) => !isLost(status));
}

/** The id of the next store, "customer" once everything is picked up, or null when nothing is left to deliver. */
export function nextMissionDestination(stops: MissionStop[]): string | null {
  const active = activeMissionStops(stops);
  if (active.every(({ status }) => hasReached(status, 'DELIVERED'))) return null;
  return active.find((stop) => !pickupComplete(stop))?.id ?? 'customer';
}

const stopsOf = ({ navigation }: Order) => activeMissionStops(navigation?.stops ?? []);

/**
 * Whether the order comes with the stores to visit. Without them, the driver's steps belong to the order as a whole.
 */
export const hasStops = ({ navigation }: Order) => Boolean(navigation?.stops.length);

/** Whether the orders of several stores are offered together. */
export const isGrouped = ({ offer }: Order) => offer !== undefined && offer.orderIds.length > 1;

/**
 * The stores to visit. An order without a route has one, whose place on the map is not known. Those of several orders
 * are then unknown.
 */
export function stopsOnView(order: Order): MissionStop[] {
  if (hasStops(order) || isGrouped(order)) return order.navigation?.stops ?? [];
  const { id, merchantName = '', merchantAddress = '', status, items } = order;
  return [
    {
      id,
      name: merchantName,
      address: merchantAddress,
      coordinate: undefined,
      status,
      accepted: true,
      cash: null,
      items,
    },
  ];
}

/** Key of a mission, the same for each of its orders. Without a route, each order is a mission of its own. */
export const missionKey = (order: Order) =>
  order.offer?.missionId ?? (hasStops(order) ? order.navigation?.missionId : undefined) ?? order.id;

/** The status of the whole mission: that of the order with the most steps left. */
export function missionStatus(order: Order): OrderStatus {
  const parts = stopsOf(order).map(({ status }) => status);
  return ORDER_STATUSES.find((status) => parts.includes(status)) ?? order.navigation?.stops[0]?.status ?? order.status;
}

/** Whether the mission is unfinished, and whether the driver has accepted it. */
export function missionState(order: Order): { active: boolean; accepted: boolean } {
  return {
    active: !isFinished(missionStatus(order)),
    accepted: hasStops(order)
      ? stopsOf(order).some((stop) => stop.accepted || pickupComplete(stop))
      : Boolean(order.driverAcceptedAt) || order.driverConfirmed,
  };
}

/** Whether the customer has everything, even if they have not confirmed it yet. */
export function isHandedOver(order: Order): boolean {
  return hasReached(missionStatus(order), 'DELIVERED');
}

/**
 * Id of the order under which the mission opens: the one that represents it in the list, which the phone also knows
 * without a connection, or another one if that was cancelled.
 */
export function orderToOpen(order: Order): string {
  const stops = stopsOf(order);
  return (stops.find(({ id }) => id === order.id) ?? stops[0])?.id ?? order.id;
}

/**
 * Id of the order that the driver accepts first, or hands back, in a mission that the operator has assigned. The order
 * that represents it in the list may be cancelled, or not ready yet.
 */
export const orderToAnswer = (order: Order) =>
  (hasStops(order) ? stopsOf(order) : [order]).find(({ status }) => status === 'ASSIGNED')?.id;

/** What a card shows of a mission, be it one order or those of several stores for one customer. */
export function missionCardModel(order: Order, language: Language = 'ar') {
  const { navigation } = order;
  const stops = stopsOf(order);
  const next = nextMissionDestination(stops);
  const completed = stops.filter(pickupComplete).length;
  return {
    ...missionState(order),
    customer: order.customerName?.trim() || null,
    address: localizedOrderAddress(order, language),
    reference: navigation?.orderReference,
    count: stops.length,
    completed,
    remaining: stops.length - completed,
    nextIsCustomer: next === 'customer',
    nextName: stops.find(({ id }) => id === next)?.name || null,
    progressKnown: hasStops(order),
  };
}

/**
 * The cash that the driver has to collect at the door, in each currency. Leaves out orders that are paid, cancelled or
 * handed over. Undefined when an amount is unknown.
 */
export function cashToCollect(order: Order): Money[] | undefined {
  const amounts = hasStops(order)
    ? stopsOf(order).flatMap(({ status, cash }) => (hasReached(status, 'DELIVERED') || cash === null ? [] : [cash]))
    : cashOfOrder(order);
  const known = amounts.filter((amount) => amount !== undefined);
  return known.length === amounts.length ? sumsByCurrency(known).filter(({ minor }) => minor > 0n) : undefined;
}

/** Whether the customer has paid. Reserved money counts as well, except where the order may be paid in cash. */
function isPaid({ paymentStatus, paymentMethod = 'COD' }: Order): boolean {
  const isReserved = paymentStatus === 'HELD' || paymentStatus === 'AUTHORIZED';
  return paymentStatus === 'PAID' || paymentStatus === 'CAPTURED' || (isReserved && paymentMethod !== 'COD');
}

/**
 * Whether the wallet has paid, though perhaps for the goods alone. Only a route says whether the delivery fee is due at
 * the door.
 */
export function isPaidByWallet(order: Order): boolean {
  return order.paymentMethod === 'SHAM_CASH' && isPaid(order) && !hasStops(order) && !isGrouped(order);
}

function cashOfOrder(order: Order): (Money | undefined)[] {
  const { status, paymentMethod, total } = order;
  if (isGrouped(order)) return [undefined];
  if ((isPaid(order) && !isPaidByWallet(order)) || isLost(status) || hasReached(status, 'DELIVERED')) return [];
  return [paymentMethod === 'COD' ? total : undefined];
}

/** The mission reduced to one of its stores. */
export function partOfMission(order: Order, orderId: string): Order {
  const { navigation } = order;
  return {
    ...order,
    navigation: navigation && { ...navigation, stops: navigation.stops.filter(({ id }) => id === orderId) },
  };
}

/** Leaves one entry for each mission. The server may list each of its orders, all with the same route and cash. */
function oncePerMission(orders: Order[]): Order[] {
  const seen = new Set<string>();
  // Of the same mission, the driver may have delivered one store's order before taking the next.
  const routeOf = (order: Order) => [missionKey(order), ...stopsOf(order).map(({ id }) => id)].join();
  return orders.filter((order) => seen.size < seen.add(routeOf(order)).size);
}

/** The driver's missions. A server that knows missions lists all of the driver's orders there. */
const ownOrders = (feed: MissionFeed | undefined) =>
  oncePerMission(feed?.deliveryMissions ?? feed?.assignedOrders ?? []);

/** One of the driver's orders, with the route of its mission. */
export function orderInFeed(feed: MissionFeed | undefined, orderId: string | undefined): Order | undefined {
  const mission = ownOrders(feed).find(
    ({ id, navigation }) => id === orderId || navigation?.stops.some((stop) => stop.id === orderId),
  );
  if (mission?.id === orderId) return mission;
  const order = feed?.assignedOrders.find(({ id }) => id === orderId);
  return order && { ...order, navigation: mission?.navigation };
}

/**
 * The missions that the driver carries, and those that wait for an answer. A driver carries one mission at a time:
 * meanwhile, only orders that the operator has assigned wait for an answer. A mission that is handed over does not keep
 * the driver from the next one.
 */
export function driverWorkspace(feed: MissionFeed | undefined) {
  const own = ownOrders(feed).map((order) => ({ order, ...missionState(order) }));
  const active = own
    .filter((mission) => mission.active && mission.accepted && !isHandedOver(mission.order))
    .map(({ order }) => order);
  const given = own
    .filter(({ order, accepted }) => !accepted && orderToAnswer(order) !== undefined)
    .map(({ order }) => order);
  const busy = active.length > 0;
  const offers = busy ? [] : (feed?.availableOffers ?? []);
  return { active, available: oncePerMission([...given, ...offers]), busy };
}

/** Whether the offer is still valid. An offer without a readable end is not. */
export function isOffered({ offer }: Order, now: number): boolean {
  return offer !== undefined && Date.parse(offer.expiresAt) > now;
}

/** The feed without expired offers, which the server may go on listing. */
export function withoutExpiredOffers(feed: MissionFeed): MissionFeed {
  const now = serverNow();
  return { ...feed, availableOffers: feed.availableOffers.filter((order) => isOffered(order, now)) };
}

type DriverOrderStage = 'active' | 'pickedUp' | 'completed' | 'other';

const stages: Record<OrderPhase, DriverOrderStage> = {
  placed: 'other',
  accepted: 'active',
  preparing: 'active',
  ready: 'active',
  assigned: 'active',
  underWay: 'pickedUp',
  handedOver: 'pickedUp',
  delivered: 'completed',
  lost: 'other',
};

export function driverOrderStage(order: Order): DriverOrderStage {
  const stage = stages[phaseOf(missionStatus(order))];
  // A store whose order is not ready yet still has to be visited.
  return stage === 'other' && stopsOf(order).length > 0 ? 'active' : stage;
}

/** The missions in each tab of the missions screen. */
export function driverOrderFilters(feed: MissionFeed | undefined) {
  const { active, available } = driverWorkspace(feed);
  const own = ownOrders(feed);
  const inStage = (orders: Order[], stage: DriverOrderStage) =>
    orders.filter((order) => driverOrderStage(order) === stage);
  return {
    available,
    active: inStage(active, 'active'),
    // What the driver still carries comes first.
    pickedUp: inStage(own, 'pickedUp').sort((one, other) => Number(isHandedOver(one)) - Number(isHandedOver(other))),
    completed: inStage(own, 'completed'),
    rejected: feed?.rejectedOrders ?? [],
  };
}
