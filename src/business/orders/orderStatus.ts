import { asString } from '@/core/coercion';

type Standing = {
  /** How far the order is. Each role calls it in its own way, and puts some of these together. */
  phase:
    | 'placed'
    | 'accepted'
    | 'preparing'
    | 'ready'
    | 'assigned'
    | 'underWay'
    | 'handedOver'
    | 'delivered'
    /** It will never arrive. */
    | 'lost';
  /** Who has to act for the order to go on. */
  waitsFor: 'store' | 'operator' | 'driver' | 'customer' | 'nobody';
};
export type OrderPhase = Standing['phase'];

/** All that the app knows of a status. An order that goes well comes to them in this order. */
const standings = {
  CREATED: { phase: 'placed', waitsFor: 'store' },
  NEW_ORDER: { phase: 'placed', waitsFor: 'store' },
  PENDING_STORE_CONFIRMATION: { phase: 'placed', waitsFor: 'store' },
  ACCEPTED: { phase: 'accepted', waitsFor: 'store' },
  PREPARING: { phase: 'preparing', waitsFor: 'store' },
  READY: { phase: 'ready', waitsFor: 'operator' },
  ASSIGNED: { phase: 'assigned', waitsFor: 'driver' },
  PICKED_UP: { phase: 'underWay', waitsFor: 'driver' },
  ON_THE_WAY: { phase: 'underWay', waitsFor: 'driver' },
  DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION: { phase: 'handedOver', waitsFor: 'customer' },
  DELIVERED: { phase: 'delivered', waitsFor: 'nobody' },
  COMPLETED: { phase: 'delivered', waitsFor: 'nobody' },
  REJECTED: { phase: 'lost', waitsFor: 'nobody' },
  MISSED: { phase: 'lost', waitsFor: 'nobody' },
  CANCELLED: { phase: 'lost', waitsFor: 'nobody' },
  EXPIRED: { phase: 'lost', waitsFor: 'nobody' },
} satisfies Record<string, Standing>;

export type OrderStatus = keyof typeof standings;
export const ORDER_STATUSES = Object.keys(standings) as OrderStatus[];

/** Nothing for one that the app does not know. */
export function knownOrderStatus(text: string | undefined): OrderStatus | undefined {
  const code = text?.toUpperCase();
  return ORDER_STATUSES.find((status) => status === code);
}

export function normalizeOrderStatus(value: unknown): OrderStatus {
  return knownOrderStatus(asString(value)) ?? 'CREATED';
}

export function phaseOf(status: OrderStatus): OrderPhase {
  return standings[status].phase;
}

export type OrderWaitingFor<Who> = {
  [Status in OrderStatus]: (typeof standings)[Status]['waitsFor'] extends Who ? Status : never;
}[OrderStatus];

export function isWaitingFor<Who extends Standing['waitsFor']>(
  status: OrderStatus,
  ...who: Who[]
): status is OrderWaitingFor<Who> {
  return who.some((one) => one === standings[status].waitsFor);
}

/** Nothing will happen to it any more. */
export function isFinished(status: OrderStatus): boolean {
  return isWaitingFor(status, 'nobody');
}

/** It will never arrive. */
export function isLost(status: OrderStatus): boolean {
  return phaseOf(status) === 'lost';
}

/** The way of an order that goes well, from the store's yes. */
export const ORDER_STEPS = ORDER_STATUSES.filter((status) => phaseOf(status) !== 'placed' && !isLost(status));

/** Whether somebody who moves an order on has got his way, perhaps with others after him. */
export function hasReached(status: OrderStatus, goal: OrderStatus): boolean {
  // Whether it has arrived is for the customer to say; the driver's part is done.
  const step = ORDER_STEPS.indexOf(goal === 'DELIVERED' ? 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION' : goal);
  return status === goal || (step !== -1 && ORDER_STEPS.indexOf(status) >= step);
}

type StoreDecision = { storeDecisionState?: string | null; storeDecisionReason?: string | null };

/** The store let its time to accept run out. The server's status does not say so by itself. */
export function isMerchantAcceptanceTimedOut({ storeDecisionState, storeDecisionReason }: StoreDecision): boolean {
  return (
    storeDecisionState?.toUpperCase() === 'TIMEOUT' ||
    storeDecisionReason?.toUpperCase() === 'MERCHANT_ACCEPTANCE_TIMEOUT'
  );
}

type DecidedOrder<Status> = StoreDecision & { status: Status };

/** The merchant missed the order ... */
export function merchantOrderPresentationStatus<Status>(order: DecidedOrder<Status>): Status | 'MISSED' {
  return isMerchantAcceptanceTimedOut(order) ? 'MISSED' : order.status;
}

/** ... and for the customer it has expired. */
export function customerOrderPresentationStatus<Status>(order: DecidedOrder<Status>): Status | 'EXPIRED' {
  return isMerchantAcceptanceTimedOut(order) ? 'EXPIRED' : order.status;
}
