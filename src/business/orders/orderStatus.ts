import { asString } from '@/core/coercion';

export const ORDER_STATUSES = [
  'CREATED',
  'NEW_ORDER',
  'PENDING_STORE_CONFIRMATION',
  'PREPARING',
  'READY',
  'ASSIGNED',
  'ACCEPTED',
  'PICKED_UP',
  'ON_THE_WAY',
  'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION',
  'DELIVERED',
  'COMPLETED',
  'REJECTED',
  'MISSED',
  'CANCELLED',
  'EXPIRED',
] as const;
export type OrderStatus = (typeof ORDER_STATUSES)[number];

export function normalizeOrderStatus(value: unknown): OrderStatus {
  const text = asString(value).toUpperCase();
  return ORDER_STATUSES.find((status) => status === text) ?? 'CREATED';
}

const DELIVERED_BY_DRIVER = 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION';

/** The way of an order that goes well. */
export const ORDER_STEPS: OrderStatus[] = [
  'ACCEPTED',
  'PREPARING',
  'READY',
  'ASSIGNED',
  'PICKED_UP',
  'ON_THE_WAY',
  DELIVERED_BY_DRIVER,
  'DELIVERED',
  'COMPLETED',
];

/** Whether somebody who moves an order on has got his way, perhaps with others after him. */
export function hasReached(status: OrderStatus, goal: OrderStatus): boolean {
  // Whether it has arrived is for the customer to say; the driver's part is done.
  const step = ORDER_STEPS.indexOf(goal === 'DELIVERED' ? DELIVERED_BY_DRIVER : goal);
  return status === goal || (step !== -1 && ORDER_STEPS.indexOf(status) >= step);
}

const LOST: OrderStatus[] = ['REJECTED', 'MISSED', 'CANCELLED', 'EXPIRED'];

/** It will never arrive. */
export function isLost(status: OrderStatus): boolean {
  return LOST.includes(status);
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
