import type { DeliverySettlement, PaymentMethod } from '../../src/business/orders/orderPayment.ts';
import type { OrderStatus } from '../../src/business/orders/orderStatus.ts';
import type { Address } from '../checkout/addresses.ts';
import type { Line } from '../checkout/lines.ts';
import { MINUTE, timeText } from '../server/clock.ts';

export type Actor = 'CUSTOMER' | 'MERCHANT' | 'DRIVER' | 'OPERATOR' | 'SYSTEM';
export type Step = { status: OrderStatus; at: string; by: Actor };

export type Order = {
  id: string;
  groupId: string | null;
  tenantId: string;
  storeId: string;
  customerId: string;
  customerName: string;
  customerPhone: string;
  /** Of a recipient without an account, whose customer id is empty. */
  customerEmail?: string;
  priority?: 'low' | 'medium' | 'high';
  driverId: string | null;
  rejectedDriverIds: string[];
  lines: (Line & { id: string })[];
  deliveryFeeMinor: number;
  discountMinor: number;
  /** Of the discount, what is for the delivery. */
  deliveryDiscountMinor?: number;
  /** Whether an offer may take the delivery off, also when the order is changed later. */
  isFreeByOffers?: boolean;
  /** Of what the goods cost, what the operator has added to the store's prices. */
  markupMinor?: number;
  /** What the store keeps of its sales, where that is not the usual share. */
  storePercent?: number;
  taxMinor?: number;
  /** What the driver is paid for it, where that is not the usual share of the delivery fee. */
  driverRate?: DriverRate;
  paymentMethod: PaymentMethod;
  address: Address;
  notes: string;
  prepMinutes: number;
  /** The status is the last of these; every other time that the order shows is read from them too. */
  steps: [Step, ...Step[]];
  /** From when the order can be fetched: those with the same mission are carried in one go. */
  mission?: Mission;
  driverAcceptedAt: string | null;
  /** Each time that it was given to a driver of the store's own. */
  ownDeliveries?: OwnDelivery[];
  /** Where the driver's phone was when it last said so on the way with this order. */
  driverFix?: DriverFix;
  /** The customer goes on without it, after its store did not take it. */
  isGivenUp?: true;
  /** From when it goes on by itself, where nobody is signed in to bring it on. */
  awakeSince?: number;
  photoUrl: string | null;
  signatureUrl: string | null;
  updatedAt: string;
};

/** A percentage of the delivery fee, or an amount in pounds. */
export type DriverRate = { type: 'PERCENT' | 'FIXED'; value: number };

export const USUAL_RATE: DriverRate = { type: 'PERCENT', value: 80 };

/** What one driver carries to one customer in one go. */
export type Mission = { id: string; offeredAt: string; offeredTo: string[] };

/** What was agreed with the driver when he got the order holds for it, whatever is agreed later. */
export type OwnDelivery = {
  membershipId: string;
  driverId: string;
  mode: DeliverySettlement['mode'];
  assignedAt: string;
};

export type DriverFix = { latitude: number; longitude: number; recordedAt: string; receivedAt: string };

export const FIRST_NUMBER = 26_010_001;

/** How long a store may think before the order is lost to it. */
export const DECISION_TIME = 15 * MINUTE;

export const UNDECIDED: OrderStatus[] = ['CREATED', 'NEW_ORDER', 'PENDING_STORE_CONFIRMATION'];
const WITH_DRIVER: OrderStatus[] = ['ASSIGNED', 'PICKED_UP', 'ON_THE_WAY'];
const HANDED_OVER: OrderStatus[] = ['DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION', 'DELIVERED', 'COMPLETED'];
const LOST: OrderStatus[] = ['REJECTED', 'MISSED', 'CANCELLED', 'EXPIRED'];

export function statusOf(order: Order): OrderStatus {
  return order.steps.at(-1)?.status ?? 'CREATED';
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

/** As accounts list them: the money comes with the delivery. */
export function latestDeliveryFirst(orders: Order[]): Order[] {
  return orders.toSorted((one, other) => (deliveredAt(other) ?? '').localeCompare(deliveredAt(one) ?? ''));
}

export function isUndecided(order: Order): boolean {
  return UNDECIDED.includes(statusOf(order));
}

/** A driver has it, or is on the way to it. */
export function isWithDriver(order: Order): boolean {
  return WITH_DRIVER.includes(statusOf(order));
}

export function isHandedOver(order: Order): boolean {
  return HANDED_OVER.includes(statusOf(order));
}

/** It ended without a delivery. */
export function isLost(order: Order): boolean {
  return LOST.includes(statusOf(order));
}

export function isOver(order: Order): boolean {
  return isLost(order) || ['DELIVERED', 'COMPLETED'].includes(statusOf(order));
}

export function deliveredAt(order: Order): string | null {
  return isHandedOver(order) ? (order.steps.find(({ status }) => HANDED_OVER.includes(status))?.at ?? null) : null;
}

export function storeDecision(order: Order, now: number) {
  const deadline = Date.parse(createdAt(order)) + DECISION_TIME;
  // What the operator enters for a store stands ready from the start.
  const decision = order.steps.find(({ status }) => ['ACCEPTED', 'READY', 'REJECTED', 'MISSED'].includes(status));
  const timedOut = decision?.status === 'MISSED' || statusOf(order) === 'EXPIRED';
  return {
    deadlineAt: timeText(deadline),
    remainingSeconds: Math.max(0, Math.floor((deadline - now) / 1000)),
    state: timedOut ? 'TIMEOUT' : decision?.status === 'READY' ? 'ACCEPTED' : (decision?.status ?? 'PENDING'),
    at: decision?.at ?? null,
    reason: timedOut ? 'MERCHANT_ACCEPTANCE_TIMEOUT' : null,
  };
}

/** Nothing where one of the operator's drivers has the order. */
export function ownDeliveryOf({ ownDeliveries = [], driverId }: Order): OwnDelivery | undefined {
  return ownDeliveries.findLast((own) => own.driverId === driverId);
}

/**
 * Who gets what of an order's money. Every statement, balance and total of the sandbox is a sum of these, so that they
 * add up whoever looks at them.
 */
export function shares(order: Order) {
  const { lines, deliveryFeeMinor, discountMinor, markupMinor = 0, taxMinor = 0, storePercent = 90 } = order;
  const goods = lines.reduce((sum, { unitMinor, quantity }) => sum + unitMinor * quantity, 0);
  const sales = goods - discountMinor - markupMinor;
  const tenantFromStore = Math.round((sales * (100 - storePercent)) / 100);
  const own = ownDeliveryOf(order)?.mode;
  const deliveryForStore = own === 'MERCHANT_MANAGED' ? deliveryFeeMinor : 0;
  const driver = own ? deliveryFeeMinor - deliveryForStore : commissionOf(order);
  return {
    goods,
    total: goods - discountMinor + deliveryFeeMinor + taxMinor,
    /** The goods at the store's own prices, after its offers: what store and tenant share. */
    sales,
    tenantFromStore,
    store: sales - tenantFromStore + deliveryForStore,
    /** Part of it for a store that pays its driver itself. */
    deliveryForStore,
    driver,
    tenant: tenantFromStore + markupMinor + taxMinor + deliveryFeeMinor - driver - deliveryForStore,
  };
}

function commissionOf({ deliveryFeeMinor, driverRate: { type, value } = USUAL_RATE }: Order): number {
  return Math.round(type === 'PERCENT' ? (deliveryFeeMinor * value) / 100 : value * 100);
}
