import type { DeliverySettlement, PaymentMethod } from '../../src/business/orders/orderPayment.ts';
import type { OrderStatus } from '../../src/business/orders/orderStatus.ts';
import { goodsPicture } from '../catalogue/menus.ts';
import type { Markup } from '../catalogue/stores.ts';
import type { Address } from '../checkout/addresses.ts';
import type { Line } from '../checkout/lines.ts';
import { dayText, MINUTE, timeText } from '../server/clock.ts';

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
  /** Email of a recipient without an account, whose `customerId` is empty. */
  customerEmail?: string;
  priority?: 'low' | 'medium' | 'high';
  driverId: string | null;
  rejectedDriverIds: string[];
  /** Drivers from whom the operator has taken the order, to give it to another one. */
  formerDrivers?: { driverId: string; until: string }[];
  lines: (Line & { id: string })[];
  deliveryFeeMinor: number;
  discountMinor: number;
  /** The share of the discount that is for the delivery. */
  deliveryDiscountMinor?: number;
  /** Whether offers may make the delivery free, also when the order is changed later. */
  isFreeByOffers?: boolean;
  /** What offers have taken off the prices of the goods, which the lines no longer contain. */
  reductionMinor?: number;
  /** The share of the goods' price that is the operator's markup. */
  markupMinor?: number;
  /** The rule of this markup, by which the order is also priced when it is changed later. */
  markup?: Markup;
  /** The store's share of its sales in percent, where it differs from the usual one. */
  storePercent?: number;
  taxMinor?: number;
  /** The driver's pay for this order, where it differs from the usual share of the delivery fee. */
  driverRate?: DriverRate;
  paymentMethod: PaymentMethod;
  address: Address;
  notes: string;
  prepMinutes: number;
  /** Every status that the order has had, with its time. The last one is the current status. */
  steps: [Step, ...Step[]];
  /** Set once the order can be collected. Orders with the same mission are delivered together. */
  mission?: Mission;
  driverAcceptedAt: string | null;
  /** One entry for each assignment to a driver of the store's own. */
  ownDeliveries?: OwnDelivery[];
  /** Last position that the driver's phone has sent for this order. */
  driverFix?: DriverFix;
  /** The store did not accept the order, and the customer has decided to continue without it. */
  isGivenUp?: true;
  /** Time from which people who are not signed in act on the order by themselves. */
  awakeSince?: number;
  photoUrl: string | null;
  signatureUrl: string | null;
  updatedAt: string;
};

/** The proof of delivery by drivers who are not signed in. */
export const BAGS_AT_THE_DOOR = goodsPicture('home', 'door+shopping-bags');

/** The driver's pay: a percentage of the delivery fee, or an amount in pounds. */
export type DriverRate = { type: 'PERCENT' | 'FIXED'; value: number };

export const USUAL_RATE: DriverRate = { type: 'PERCENT', value: 80 };

/** Orders that one driver carries to one customer in one trip. */
export type Mission = { id: string; offeredAt: string; offeredTo: string[] };

/**
 * Delivery by a driver of the store's own. The terms are those at the time of the assignment, whatever is agreed later.
 */
export type OwnDelivery = {
  membershipId: string;
  driverId: string;
  mode: DeliverySettlement['mode'];
  assignedAt: string;
};

export type DriverFix = { latitude: number; longitude: number; recordedAt: string; receivedAt: string };

export const FIRST_NUMBER = 26_010_001;

/** Time for a store to accept an order before it counts as missed. */
export const DECISION_TIME = 15 * MINUTE;

export const UNDECIDED: OrderStatus[] = ['CREATED', 'NEW_ORDER', 'PENDING_STORE_CONFIRMATION'];
const WITH_DRIVER: OrderStatus[] = ['ASSIGNED', 'PICKED_UP', 'ON_THE_WAY'];
const HANDED_OVER: OrderStatus[] = ['DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION', 'DELIVERED', 'COMPLETED'];
const LOST: OrderStatus[] = ['REJECTED', 'MISSED', 'CANCELLED', 'EXPIRED'];

export function statusOf(order: Order): OrderStatus {
  return order.steps.at(-1)?.status ?? 'CREATED';
}

/** Time at which the order last reached one of these statuses. */
export function reachedAt(order: Order, ...statuses: OrderStatus[]): string | null {
  return order.steps.findLast(({ status }) => statuses.includes(status))?.at ?? null;
}

export function createdAt(order: Order): string {
  return order.steps[0].at;
}

export function newestFirst(orders: Order[]): Order[] {
  return orders.toSorted((one, other) => createdAt(other).localeCompare(createdAt(one)));
}

/** Sorted by the time of delivery, which is when the money is earned. */
export function latestDeliveryFirst(orders: Order[]): Order[] {
  return orders.toSorted((one, other) => (deliveredAt(other) ?? '').localeCompare(deliveredAt(one) ?? ''));
}

export function isUndecided(order: Order): boolean {
  return UNDECIDED.includes(statusOf(order));
}

/** Whether a driver has the order or is on the way to collect it. */
export function isWithDriver(order: Order): boolean {
  return WITH_DRIVER.includes(statusOf(order));
}

export function isHandedOver(order: Order): boolean {
  return HANDED_OVER.includes(statusOf(order));
}

/** Whether the order has ended without a delivery. */
export function isLost(order: Order): boolean {
  return LOST.includes(statusOf(order));
}

export function isOver(order: Order): boolean {
  return isLost(order) || ['DELIVERED', 'COMPLETED'].includes(statusOf(order));
}

export function deliveredAt(order: Order): string | null {
  return isHandedOver(order) ? (order.steps.find(({ status }) => HANDED_OVER.includes(status))?.at ?? null) : null;
}

/** The day of the delivery in the market, such as "2026-08-02", by which accounts and documents sort orders. */
export function deliveryDay(order: Order): string {
  const time = deliveredAt(order);
  return time ? dayText(Date.parse(time)) : '';
}

export function storeDecision(order: Order, now: number) {
  const deadline = Date.parse(createdAt(order)) + DECISION_TIME;
  // An order that the operator enters for a store is ready from the start, which counts as accepted.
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

/** Undefined where a driver of the operator has the order. */
export function ownDeliveryOf({ ownDeliveries = [], driverId }: Order): OwnDelivery | undefined {
  return ownDeliveries.findLast((own) => own.driverId === driverId);
}

/**
 * How the money of an order is divided. Every statement, balance and total of the sandbox is a sum of these amounts, so
 * that they all agree.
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
    /** The goods at the store's own prices after discounts, which store and operator divide. */
    sales,
    tenantFromStore,
    store: sales - tenantFromStore + deliveryForStore,
    /** The part of the delivery fee for a store that pays its driver itself. */
    deliveryForStore,
    driver,
    /** Without the tax, which is passed on to the state. */
    tenant: tenantFromStore + markupMinor + deliveryFeeMinor - driver - deliveryForStore,
  };
}

function commissionOf({ deliveryFeeMinor, driverRate: { type, value } = USUAL_RATE }: Order): number {
  return Math.round(type === 'PERCENT' ? (deliveryFeeMinor * value) / 100 : value * 100);
}
