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

/** The stores that the driver has to go to. One that cancels drops out, and its cash with it. */
export function activeMissionStops(stops: MissionStop[]): MissionStop[] {
  return stops.filter(({ status }) => !isLost(status));
}

/** The id of the store to go to, or the customer once everything is collected. Null when nothing is left to bring. */
export function nextMissionDestination(stops: MissionStop[]): string | null {
  const active = activeMissionStops(stops);
  if (active.every(({ status }) => hasReached(status, 'DELIVERED'))) return null;
  return active.find((stop) => !pickupComplete(stop))?.id ?? 'customer';
}

const stopsOf = ({ navigation }: Order) => activeMissionStops(navigation?.stops ?? []);

/** Tells missions apart, whichever of their orders they came with. */
export const missionKey = ({ navigation, id }: Order) => navigation?.missionId ?? id;

/** How far the whole of it is: as far as the store's order that has the longest way to go. */
export function missionStatus(order: Order): OrderStatus {
  const parts = stopsOf(order).map(({ status }) => status);
  return ORDER_STATUSES.find((status) => parts.includes(status)) ?? order.navigation?.stops[0]?.status ?? order.status;
}

/** Whether there still is something to do, and whether the driver has said yes to it. */
export function missionState(order: Order): { active: boolean; accepted: boolean } {
  return {
    active: !isFinished(missionStatus(order)),
    accepted: order.navigation
      ? stopsOf(order).some((stop) => stop.accepted || pickupComplete(stop))
      : Boolean(order.driverAcceptedAt) || order.driverConfirmed,
  };
}

/** Everything is with the customer, whether or not he has said so. */
export function isHandedOver(order: Order): boolean {
  return hasReached(missionStatus(order), 'DELIVERED');
}

/** Opens the whole mission. The order that it came with may have been cancelled. */
export const orderToOpen = (order: Order) => stopsOf(order)[0]?.id ?? order.id;

/** What a card shows of one mission, be it one order or those of several stores for one customer. */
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
    cash: cashToCollect(order),
    progressKnown: navigation !== undefined,
  };
}

/**
 * What the driver has to be given at the door, in each currency: not for what is paid, cancelled or handed over. Nothing
 * when that is not known.
 */
export function cashToCollect(order: Order): Money[] | undefined {
  const amounts = order.navigation?.stops.length
    ? stopsOf(order).flatMap(({ status, cash }) => (hasReached(status, 'DELIVERED') || cash === null ? [] : [cash]))
    : cashOfOrder(order);
  const known = amounts.filter((amount) => amount !== undefined);
  return known.length === amounts.length ? sumsByCurrency(known).filter(({ minor }) => minor > 0n) : undefined;
}

const isPaid = ({ paymentStatus }: Order) => paymentStatus === 'PAID' || paymentStatus === 'CAPTURED';

/** The wallet may have paid for the goods alone. Only a route says whether the delivery is due at the door. */
export function isPaidByWallet(order: Order): boolean {
  return order.paymentMethod === 'SHAM_CASH' && isPaid(order) && !order.navigation?.stops.length;
}

function cashOfOrder(order: Order): (Money | undefined)[] {
  const { status, paymentMethod, total } = order;
  if ((isPaid(order) && !isPaidByWallet(order)) || isLost(status) || hasReached(status, 'DELIVERED')) return [];
  return [paymentMethod === 'COD' ? total : undefined];
}

/** The mission as it would be with one of its stores alone. */
export function partOfMission(order: Order, orderId: string): Order {
  const { navigation } = order;
  return {
    ...order,
    navigation: navigation && { ...navigation, stops: navigation.stops.filter(({ id }) => id === orderId) },
  };
}

/** A server that speaks of missions lists all of the driver's orders there. */
const ownOrders = (feed: MissionFeed | undefined) => feed?.deliveryMissions ?? feed?.assignedOrders ?? [];

/** One of the driver's orders, with the way of the mission that it belongs to. */
export function orderInFeed(feed: MissionFeed | undefined, orderId: string | undefined): Order | undefined {
  const mission = ownOrders(feed).find(
    ({ id, navigation }) => id === orderId || navigation?.stops.some((stop) => stop.id === orderId),
  );
  if (mission?.id === orderId) return mission;
  const order = feed?.assignedOrders.find(({ id }) => id === orderId);
  return order && { ...order, navigation: mission?.navigation };
}

/**
 * What the driver carries, and what he could take. He carries one mission at a time: while he does, only what the operator
 * has given to him waits for his answer. What is handed over waits for its customer, and keeps him from nothing.
 */
export function driverWorkspace(feed: MissionFeed | undefined) {
  const own = ownOrders(feed).map((order) => ({ order, ...missionState(order) }));
  const active = own
    .filter((mission) => mission.active && mission.accepted && !isHandedOver(mission.order))
    .map(({ order }) => order);
  const given = own
    .filter(({ order, accepted }) => !accepted && missionStatus(order) === 'ASSIGNED')
    .map(({ order }) => order);
  const busy = active.length > 0;
  const offers = busy ? [] : (feed?.availableOffers ?? []);
  return { active, available: [...given, ...offers], busy };
}

/** An offer holds until its time is up. One without a readable time never does. */
export function isOffered({ offer }: Order, now: number): boolean {
  return offer !== undefined && Date.parse(offer.expiresAt) > now;
}

/** For every read of the feed: the server may go on listing an offer that has run out. */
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
  // A store that is not ready yet is still one to go to.
  return stage === 'other' && stopsOf(order).length > 0 ? 'active' : stage;
}

/** The lists of the missions screen. */
export function driverOrderFilters(feed: MissionFeed | undefined) {
  const { active, available } = driverWorkspace(feed);
  const own = ownOrders(feed);
  const inStage = (orders: Order[], stage: DriverOrderStage) =>
    orders.filter((order) => driverOrderStage(order) === stage);
  return {
    available,
    active: inStage(active, 'active'),
    pickedUp: inStage(own, 'pickedUp'),
    completed: inStage(own, 'completed'),
    rejected: feed?.rejectedOrders ?? [],
  };
}
