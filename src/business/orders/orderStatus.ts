import { asString } from '@/core/coercion';

type StatusFacts = {
  /** How far the order is. Each role has its own wording, and may treat several phases as one. */
  phase:
    | 'placed'
    | 'accepted'
    | 'preparing'
    | 'ready'
    | 'assigned'
    | 'underWay'
    | 'handedOver'
    | 'delivered'
    /** The order will never arrive: rejected, missed, cancelled or expired. */
    | 'lost';
  /** Who has to act next. */
  waitsFor: 'store' | 'operator' | 'driver' | 'customer' | 'nobody';
};
export type OrderPhase = StatusFacts['phase'];

/** Every status that the app knows, in the sequence of a successful order. Failed ones come last. */
const statusFacts = {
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
} satisfies Record<string, StatusFacts>;

export type OrderStatus = keyof typeof statusFacts;
export const ORDER_STATUSES = Object.keys(statusFacts) as OrderStatus[];

/** Other names that the server has for a status. */
const otherNames = new Map<string, OrderStatus>([
  ['READY_FOR_PICKUP', 'READY'],
  ['READY_FOR_DISPATCH', 'READY'],
  ['CANCELED', 'CANCELLED'],
]);

/** Undefined for a status that the app does not know. */
export function knownOrderStatus(text: string | undefined): OrderStatus | undefined {
  const code = text?.toUpperCase() ?? '';
  // Not a search through the list of statuses: a screen asks for each of an operator's thousands of orders.
  return Object.hasOwn(statusFacts, code) ? (code as OrderStatus) : otherNames.get(code);
}

export function normalizeOrderStatus(value: unknown): OrderStatus {
  return knownOrderStatus(asString(value)) ?? 'CREATED';
}

export function phaseOf(status: OrderStatus): OrderPhase {
  return statusFacts[status].phase;
}

export type OrderWaitingFor<Who> = {
  [Status in OrderStatus]: (typeof statusFacts)[Status]['waitsFor'] extends Who ? Status : never;
}[OrderStatus];

export function isWaitingFor<Who extends StatusFacts['waitsFor']>(
  status: OrderStatus,
  ...who: Who[]
): status is OrderWaitingFor<Who> {
  return who.some((one) => one === statusFacts[status].waitsFor);
}

/** Whether the order is over, successfully or not. */
export function isFinished(status: OrderStatus): boolean {
  return isWaitingFor(status, 'nobody');
}

/** Whether the order will never arrive. */
export function isLost(status: OrderStatus): boolean {
  return phaseOf(status) === 'lost';
}

/** The statuses of a successful order after the store has accepted it, in their sequence. */
export const ORDER_STEPS = ORDER_STATUSES.filter((status) => phaseOf(status) !== 'placed' && !isLost(status));

/**
 * Whether the order has reached the status `goal` or a later one: a command towards `goal` has then been carried out.
 */
export function hasReached(status: OrderStatus, goal: OrderStatus): boolean {
  // Only the customer can confirm the delivery, so for a driver's "delivered" the wait for that confirmation is enough.
  const step = ORDER_STEPS.indexOf(goal === 'DELIVERED' ? 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION' : goal);
  return status === goal || (step !== -1 && ORDER_STEPS.indexOf(status) >= step);
}

type StoreDecision = { storeDecisionState?: string | null; storeDecisionReason?: string | null };

/** Whether the store let its time to accept the order run out. The server's `status` alone does not say so. */
export function isMerchantAcceptanceTimedOut({ storeDecisionState, storeDecisionReason }: StoreDecision): boolean {
  return (
    storeDecisionState?.toUpperCase() === 'TIMEOUT' ||
    storeDecisionReason?.toUpperCase() === 'MERCHANT_ACCEPTANCE_TIMEOUT'
  );
}

type DecidedOrder<Status> = StoreDecision & { status: Status };

/** For the store, an order that it did not accept in time is "missed". */
export function merchantOrderPresentationStatus<Status>(order: DecidedOrder<Status>): Status | 'MISSED' {
  return isMerchantAcceptanceTimedOut(order) ? 'MISSED' : order.status;
}

/** For the customer, an order that the store did not accept in time has "expired". */
export function customerOrderPresentationStatus<Status>(order: DecidedOrder<Status>): Status | 'EXPIRED' {
  return isMerchantAcceptanceTimedOut(order) ? 'EXPIRED' : order.status;
}
