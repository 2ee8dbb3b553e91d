import type { PaymentMethod } from '../../src/business/orders/orderPayment.ts';
import type { OrderStatus } from '../../src/business/orders/orderStatus.ts';
import type { Address } from '../checkout/addresses.ts';
import type { Line } from '../checkout/lines.ts';
import { MINUTE, nextVersion, timeText } from '../server/clock.ts';

export type Step = { status: OrderStatus; at: string; by: 'CUSTOMER' | 'MERCHANT' | 'DRIVER' | 'SYSTEM' };

export type Order = {
  id: string;
  number: string;
  groupId: string | null;
  tenantId: string;
  storeId: string;
  customerId: string;
  customerName: string;
  customerPhone: string;
  driverId: string | null;
  rejectedDriverIds: string[];
  lines: (Line & { id: string })[];
  deliveryFeeMinor: number;
  discountMinor: number;
  paymentMethod: PaymentMethod;
  address: Address;
  notes: string;
  prepMinutes: number;
  /** The status is the last of these; every other time that the order shows is read from them too. */
  steps: [Step, ...Step[]];
  driverAcceptedAt: string | null;
  photoUrl: string | null;
  signatureUrl: string | null;
  updatedAt: string;
};

export const FIRST_NUMBER = 10_001;

/** How long a store may think before the order is lost to it. */
export const DECISION_TIME = 15 * MINUTE;

const UNDECIDED: OrderStatus[] = ['CREATED', 'NEW_ORDER', 'PENDING_STORE_CONFIRMATION'];
const HANDED_OVER: OrderStatus[] = ['DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION', 'DELIVERED', 'COMPLETED'];
const OVER: OrderStatus[] = ['DELIVERED', 'COMPLETED', 'REJECTED', 'MISSED', 'CANCELLED', 'EXPIRED'];

export function statusOf(order: Order): OrderStatus {
  return order.steps.at(-1)?.status ?? 'CREATED';
}

export function advance(order: Order, status: OrderStatus, by: Step['by']): void {
  order.updatedAt = nextVersion(order.updatedAt);
  order.steps.push({ status, at: order.updatedAt, by });
}

/** When the order came to a status, the last time if it was there twice. */
export function reachedAt(order: Order, ...statuses: OrderStatus[]): string | null {
  return order.steps.findLast(({ status }) => statuses.includes(status))?.at ?? null;
}

export function createdAt(order: Order): string {
  return order.steps[0].at;
}

export function newestFirst(orders: Order[]): Order[] {
  return orders.toSorted((one, other) => createdAt(other).localeCompare(createdAt(one)));
}

export function isUndecided(order: Order): boolean {
  return UNDECIDED.includes(statusOf(order));
}

export function isHandedOver(order: Order): boolean {
  return HANDED_OVER.includes(statusOf(order));
}

export function isOver(order: Order): boolean {
  return OVER.includes(statusOf(order)) || storeDecision(order).state === 'TIMEOUT';
}

export function deliveredAt(order: Order): string | null {
  return isHandedOver(order) ? (order.steps.find(({ status }) => HANDED_OVER.includes(status))?.at ?? null) : null;
}

/** Nobody has to end the time to decide: whoever looks at the order after it finds it over. */
export function storeDecision(order: Order, now = Date.now()) {
  const deadline = Date.parse(createdAt(order)) + DECISION_TIME;
  const decision = order.steps.find(({ status }) => ['ACCEPTED', 'REJECTED', 'MISSED'].includes(status));
  const timedOut =
    decision?.status === 'MISSED' || statusOf(order) === 'EXPIRED' || (isUndecided(order) && now >= deadline);
  return {
    deadlineAt: timeText(deadline),
    remainingSeconds: Math.max(0, Math.floor((deadline - now) / 1000)),
    state: timedOut ? 'TIMEOUT' : decision ? decision.status : 'PENDING',
    at: decision?.at ?? null,
    reason: timedOut ? 'MERCHANT_ACCEPTANCE_TIMEOUT' : null,
  };
}

/**
 * Who gets what of an order's money. Every statement, balance and total of the sandbox is a sum of these, so that they
 * add up whoever looks at them.
 */
export function shares({ lines, deliveryFeeMinor, discountMinor }: Order) {
  const goods = lines.reduce((sum, { unitMinor, quantity }) => sum + unitMinor * quantity, 0);
  const tenantFromStore = Math.round((goods - discountMinor) * 0.1);
  const driver = Math.round(deliveryFeeMinor * 0.8);
  return {
    goods,
    total: goods - discountMinor + deliveryFeeMinor,
    /** The goods as the customer paid them: what store and tenant share. */
    sales: goods - discountMinor,
    tenantFromStore,
    store: goods - discountMinor - tenantFromStore,
    driver,
    tenant: tenantFromStore + deliveryFeeMinor - driver,
  };
}
