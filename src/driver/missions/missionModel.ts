import type { MissionFeed } from '@/business/drivers/drivers.api';
import type { MissionStop } from '@/business/drivers/mission';
import { localizedOrderAddress } from '@/business/orders/addressNames';
import type { Order } from '@/business/orders/order';
import {
  hasReached,
  isFinished,
  isLost,
  type OrderPhase,
  type OrderStatus,
  phaseOf,
} from '@/business/orders/orderStatus';
import type { Language } from '@/core/market';
import { serverNow } from '@/core/serverClock';
import type { MinorAmount } from '@/ui/money/money';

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
  if (active.length === 0) return null;
  return active.find((stop) => !pickupComplete(stop))?.id ?? 'customer';
}

const stopsOf = ({ navigation }: Order) => activeMissionStops(navigation?.stops ?? []);

/** Tells missions apart, whichever of their orders they came with. */
export const missionKey = ({ navigation, id }: Order) => navigation?.missionId ?? id;

/** Whether there still is something to do, and whether the driver has said yes to it. */
export function missionState(order: Order): { active: boolean; accepted: boolean } {
  const stops = stopsOf(order);
  return {
    active: stops.length > 0 ? stops.some((stop) => !isFinished(stop.status)) : !isFinished(order.status),
    accepted: order.navigation
      ? stops.some((stop) => stop.accepted || pickupComplete(stop))
      : Boolean(order.driverAcceptedAt) || order.driverConfirmed,
  };
}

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
    cod: cashToCollect(stops),
    progressKnown: navigation !== undefined,
  };
}

function cashToCollect(stops: MissionStop[]): { currency: string; minor: MinorAmount }[] {
  const sums = new Map<string, bigint>();
  for (const { codAmountMinor, currency } of stops) {
    if (codAmountMinor === null || !/^\d+$/.test(codAmountMinor)) continue;
    sums.set(currency, (sums.get(currency) ?? 0n) + BigInt(codAmountMinor));
  }
  return [...sums].map(([currency, sum]) => ({ currency, minor: String(sum) }));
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

/** What the driver carries, and what he could take. He carries one mission at a time. */
export function driverWorkspace(feed: MissionFeed | undefined) {
  const own = ownOrders(feed).map((order) => ({ order, ...missionState(order) }));
  const active = own.filter((mission) => mission.active && mission.accepted).map(({ order }) => order);
  const given = own.filter(({ order, accepted }) => !accepted && order.status === 'ASSIGNED');
  return {
    active,
    available: [
      ...given.map(({ order }) => order),
      ...(feed?.availableOffers ?? []).filter((order) => isOffered(order)),
    ],
    busy: active.length > 0,
  };
}

/** An offer holds until its time is up. One without a readable time never does. */
export function isOffered({ offer }: Order, now = serverNow()): boolean {
  return offer !== undefined && Date.parse(offer.expiresAt) > now;
}

/** Everything is with the customer, whether or not he has said so. */
export function isHandedOver(order: Order): boolean {
  const stops = stopsOf(order);
  const parts = stops.length > 0 ? stops : [order];
  return parts.every(({ status }) => hasReached(status, 'DELIVERED'));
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
  const stops = stopsOf(order);
  if (stops.length === 0) {
    const wasCancelled = (order.navigation?.stops ?? []).length > 0;
    return wasCancelled ? 'other' : stageOf([order.status]);
  }
  const stage = stageOf(stops.map(({ status }) => status));
  return stage === 'other' ? 'active' : stage;
}

function stageOf(statuses: OrderStatus[]): DriverOrderStage {
  const areAll = (...some: DriverOrderStage[]) => statuses.every((status) => some.includes(stages[phaseOf(status)]));
  if (areAll('completed')) return 'completed';
  if (areAll('pickedUp', 'completed')) return 'pickedUp';
  return areAll('active') ? 'active' : 'other';
}

/** The lists of the missions screen. */
export function driverOrderFilters(feed: MissionFeed | undefined) {
  const { active, available, busy } = driverWorkspace(feed);
  const own = ownOrders(feed);
  const inStage = (orders: Order[], stage: DriverOrderStage) =>
    orders.filter((order) => driverOrderStage(order) === stage);
  return {
    available: busy ? [] : available,
    active: inStage(active, 'active'),
    pickedUp: inStage(own, 'pickedUp'),
    completed: inStage(own, 'completed'),
    rejected: feed?.rejectedOrders ?? [],
  };
}
