import { normalizePaymentMethod, normalizePaymentStatus } from '@/business/orders/orderPayment';
import {
  hasReached,
  isFinished,
  isLost,
  knownOrderStatus,
  type OrderPhase,
  phaseOf,
} from '@/business/orders/orderStatus';
import type { Language } from '@/core/market';
import { serverNow } from '@/core/serverClock';
import { displayFinancialReference, orderNumbers } from '@/finance/financialReference';
import { readDay } from '@/ui/input/digits';
import { finds } from '@/ui/input/finds';
import { localeList } from '@/ui/locale/locale';
import type { TenantOrderRow } from './tenantOrders';

export const tenantOrderFilters = ['all', 'new', 'ready', 'assigned', 'inProgress', 'completed', 'cancelled'] as const;
export type TenantOrderFilter = (typeof tenantOrderFilters)[number];

const groups: Record<OrderPhase, TenantOrderFilter> = {
  placed: 'new',
  accepted: 'assigned',
  preparing: 'new',
  ready: 'ready',
  assigned: 'assigned',
  underWay: 'inProgress',
  handedOver: 'inProgress',
  delivered: 'completed',
  lost: 'cancelled',
};

/**
 * Whether the status matches the filter: a group of statuses from the chips, or a single status from a link of the
 * dashboard.
 */
export function matchesTenantOrderFilter(status: string, filter: string): boolean {
  if (filter === 'all') return true;
  if (!tenantOrderFilters.some((group) => group === filter)) return (status || 'UNKNOWN') === filter.toUpperCase();
  const known = knownOrderStatus(status);
  return known !== undefined && groups[phaseOf(known)] === filter;
}

/**
 * Whether the staff still has to follow the order. They cannot do anything while it waits for its store's answer, or
 * only for the customer's confirmation.
 */
function isUnderWay(status: string): boolean {
  const known = knownOrderStatus(status);
  if (!known) return false;
  return known === 'CREATED' || (hasReached(known, 'ACCEPTED') && !hasReached(known, 'DELIVERED'));
}

export const tenantOrderPeriods = ['all', '24h', '48h', '7d', '30d', '3m', '6m', '12m', 'custom'] as const;
export type TenantOrderPeriod = (typeof tenantOrderPeriods)[number];

/** Filters, search and page of the order list. */
export type OrderListView = {
  /** A group of statuses, or one status. */
  filter: string;
  search: string;
  period: TenantOrderPeriod;
  /** The period of the link that has led here, such as that of a count. It applies until another one is chosen. */
  linked?: TenantOrderDateRange;
  /** The typed first and last day of a custom period. */
  from: string;
  to: string;
  size: number;
  page: number;
};

/** Without `start` or `end`, the range is open on that side. */
export type TenantOrderDateRange = { start?: Date; end?: Date };

/** Route parameters that open the list with exactly the orders of this period. */
export function periodParameters({ start, end }: TenantOrderDateRange) {
  return { ...(start && { from: start.toISOString() }), ...(end && { to: end.toISOString() }) };
}

/** The period in the route parameters, if there is one. */
export function linkedPeriod({ from, to }: { from?: string; to?: string }): TenantOrderDateRange | undefined {
  return from ? { start: new Date(from), ...(to && { end: new Date(to) }) } : undefined;
}

const HOUR = 3_600_000;
const hours: Partial<Record<TenantOrderPeriod, number>> = { '24h': 24, '48h': 48, '7d': 7 * 24, '30d': 30 * 24 };
const months: Partial<Record<TenantOrderPeriod, number>> = { '3m': 3, '6m': 6, '12m': 12 };

/**
 * The start and end of a period. Periods that count back from now have no end, so that the next new order is included.
 */
export function resolveDateRange(period: TenantOrderPeriod, from: string, to: string): TenantOrderDateRange {
  const start = new Date(serverNow());
  if (hours[period]) return { start: new Date(start.getTime() - hours[period] * HOUR) };
  if (months[period]) {
    start.setMonth(start.getMonth() - months[period]);
    return { start };
  }
  return period === 'custom' ? { start: momentOf(from, 'T00:00:00'), end: momentOf(to, 'T23:59:59.999') } : {};
}

function momentOf(typedDay: string, time: string): Date | undefined {
  const day = readDay(typedDay);
  return day === undefined ? undefined : new Date(day + time);
}

export function isWithinDateRange(createdAt: string, { start, end }: TenantOrderDateRange): boolean {
  const at = Date.parse(createdAt);
  return !Number.isNaN(at) && !(start && at < start.getTime()) && !(end && at > end.getTime());
}

export const orderReference = ({ id }: Pick<TenantOrderRow, 'id'>) => displayFinancialReference(id, 'ORD');

export const orderAddress = ({ address, addressLine2 }: TenantOrderRow, language: Language) =>
  localeList([address, addressLine2], language);

export const orderLocation = ({ addressCity, addressZip, addressCountry }: TenantOrderRow, language: Language) =>
  localeList([addressCity, addressZip, addressCountry], language);

/** The customer's name. The server sometimes sends the customer's id in its place, which is left out. */
export function customerNameOf({ customer, customerId }: TenantOrderRow): string | undefined {
  return customer.name && customer.name !== customerId ? customer.name : undefined;
}

export function searchTenantOrders(orders: TenantOrderRow[], search: string) {
  // Mostly nothing is searched, and the texts of many orders take a cheap phone a while.
  if (search.trim() === '') return orders;
  return orders.filter((order) =>
    finds(search, [
      ...orderNumbers(order.id, order.orderNumber),
      order.merchantName,
      order.customer.name,
      order.address,
      order.addressCity,
      order.addressZip,
      order.driverName,
    ]),
  );
}

export function tenantOrderFigures(orders: TenantOrderRow[]) {
  const count = (counts: (order: TenantOrderRow) => unknown) => orders.filter(counts).length;
  return {
    active: count(({ status }) => isUnderWay(status)),
    assigned: count(({ driverId }) => driverId),
    delivered: count(({ status }) => matchesTenantOrderFilter(status, 'completed')),
    liveMissions: count(({ status }) => matchesTenantOrderFilter(status, 'inProgress')),
  };
}

/** Whether the customer has not got the order yet, and still will. */
export function isExpected({ status }: Pick<TenantOrderRow, 'status'>): boolean {
  const known = knownOrderStatus(status);
  return known !== undefined && !isLost(known) && !hasReached(known, 'DELIVERED');
}

/** Whether the wallet has paid, though perhaps for the goods alone, so that the delivery is paid in cash at the door. */
export function mayOweDelivery(order: TenantOrderRow): boolean {
  const paymentStatus = normalizePaymentStatus(order);
  const isPaid = paymentStatus === 'PAID' || paymentStatus === 'CAPTURED';
  return isPaid && normalizePaymentMethod(order.paymentMethod) === 'SHAM_CASH' && isExpected(order);
}

const variants = {
  placed: 'warning',
  accepted: 'warning',
  preparing: 'warning',
  ready: 'warning',
  assigned: 'info',
  underWay: 'info',
  handedOver: 'info',
  delivered: 'success',
  lost: 'error',
} as const satisfies Record<OrderPhase, string>;

export function statusVariant(status: string) {
  const known = knownOrderStatus(status);
  return known ? variants[phaseOf(known)] : 'error';
}

/** Whether a driver may still be assigned to the order. After its end there is no dispatch. */
export function canOpenDispatch({ status }: Pick<TenantOrderRow, 'status'>): boolean {
  const known = knownOrderStatus(status);
  return known === undefined || !isFinished(known);
}
