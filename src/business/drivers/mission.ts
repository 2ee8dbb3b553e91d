import {
  asArray,
  asNumber,
  asRecord,
  asString,
  asStrings,
  financeCurrency,
  isRecord,
  type JsonRecord,
  optionalBoolean,
  optionalString,
} from '@/core/coercion';
import { placeOnEarth } from '@/core/fields';
import { type Money, readMinor } from '@/core/money';
import type { MapPoint } from '@/platform/MapView';
import { normalizeOrderStatus, type OrderStatus } from '../orders/orderStatus';

/** Orders that the server offers to a driver together: those of several stores for one customer come as one mission. */
export type MissionOffer = {
  missionId: string;
  orderIds: [string, ...string[]];
  /** Version of the offer, sent back unchanged so that the server refuses to accept an offer that has changed since. */
  expectedOfferVersion: unknown;
  expiresAt: string;
};

/** Undefined for an offer without a mission id or orders, which the driver could not answer. */
export function readMissionOffer(payload: unknown): MissionOffer | undefined {
  const offer = asRecord(payload);
  const missionId = asString(offer.missionId);
  const [first, ...others] = asStrings(offer.orderIds);
  if (!missionId || !first) return undefined;
  return {
    missionId,
    orderIds: [first, ...others],
    expectedOfferVersion: offer.expectedOfferVersion,
    expiresAt: asString(offer.expiresAt),
  };
}

/** One store's part of a mission. Its id is the order's id. */
export type MissionStop = {
  id: string;
  name: string;
  address: string;
  coordinate: MapPoint | undefined;
  status: OrderStatus;
  accepted: boolean;
  /**
   * What the customer pays in cash for this order. Null when that is nothing, undefined when the amount is not known.
   */
  cash: Money | null | undefined;
  items: { quantity: number; name: string }[];
};

/** Route of a mission: the stores in the order of the visits, then the customer. */
export type MissionNavigation = {
  missionId: string;
  orderReference: string | undefined;
  stops: MissionStop[];
  destination: { coordinate: MapPoint | undefined };
};

/** What the route does not repeat of the order that it comes with. */
type RoutedOrder = { id: string; currency: string; isPaidInCash: boolean };

/**
 * Reads as much as possible of a damaged route: a store without coordinates still has its address, and one that cannot
 * be read is still a stop.
 */
export function readMissionNavigation(payload: unknown, order: RoutedOrder): MissionNavigation | undefined {
  if (!isRecord(payload)) return undefined;
  return {
    missionId: asString(payload.missionId) || order.id,
    orderReference: optionalString(payload.orderReference),
    stops: asArray(payload.stops).map((stop, position) => readStop(asRecord(stop), position, order)),
    destination: { coordinate: placeOnEarth.safeParse(asRecord(payload.destination).coordinate).data },
  };
}

function readStop(stop: JsonRecord, position: number, order: RoutedOrder): MissionStop {
  const id = asString(stop.id);
  // A server may leave out what is null. An order that is paid in cash has an amount, so that one is missing.
  const isUnknown = id === '' || (id === order.id && order.isPaidInCash);
  const { codAmountMinor = isUnknown ? undefined : null } = stop;
  const currency = financeCurrency(stop.currency) ?? order.currency;
  return {
    id: id || `stop_${position}`,
    name: asString(stop.name),
    address: asString(stop.address),
    coordinate: placeOnEarth.safeParse(stop.coordinate).data,
    status: normalizeOrderStatus(stop.status),
    accepted: optionalBoolean(stop.accepted) ?? false,
    cash: codAmountMinor === null ? null : readMinor(codAmountMinor, currency),
    items: asArray(stop.items).map((payload) => {
      const item = asRecord(payload);
      return { quantity: asNumber(item.quantity, 1), name: asString(item.name) };
    }),
  };
}
