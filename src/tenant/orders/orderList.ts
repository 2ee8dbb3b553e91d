import {
  hasReached,
  isFinished,
  knownOrderStatus,
  type OrderPhase,
  type OrderStatus,
  phaseOf,
} from '@/business/orders/orderStatus';
import { serverNow } from '@/core/serverClock';
import { displayFinancialReference } from '@/finance/financialReference';
import { toLatinDigits } from '@/ui/input/digits';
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

/** The dashboard asks for one status by the server's own name for it; the chips for a group of them. */
export function matchesTenantOrderFilter(status: string, filter: string): boolean {
  if (filter === 'all') return true;
  if (!tenantOrderFilters.some((group) => group === filter)) return status === filter.toUpperCase();
  const known = statusOfRow(status);
  return known !== undefined && groups[phaseOf(known)] === filter;
}

/** The server has more than one word for an order that can be fetched. */
function statusOfRow(status: string): OrderStatus | undefined {
  return status.startsWith('READY_FOR_') ? 'READY' : knownOrderStatus(status);
}

/** What waits for the answer of its store, or only for the word of its customer, is no work of the staff. */
function isUnderWay(status: string): boolean {
  const known = statusOfRow(status);
  if (!known) return false;
  return known === 'CREATED' || (hasReached(known, 'ACCEPTED') && !hasReached(known, 'DELIVERED'));
}

export const tenantOrderPeriods = ['all', '24h', '48h', '7d', '30d', '3m', '6m', '12m', 'custom'] as const;
export type TenantOrderPeriod = (typeof tenantOrderPeriods)[number];

/** What the person has asked to see of all orders. */
export type OrderListView = {
  /** A group of statuses, or one status. */
  filter: string;
  search: string;
  period: TenantOrderPeriod;
  /** The days of a range of one's own, as they were typed. */
  from: string;
  to: string;
  size: number;
  page: number;
};

/** A bound that is missing is open. */
type TenantOrderDateRange = { start?: Date; end?: Date };

const HOUR = 3_600_000;
const hours: Partial<Record<TenantOrderPeriod, number>> = { '24h': 24, '48h': 48, '7d': 7 * 24, '30d': 30 * 24 };
const months: Partial<Record<TenantOrderPeriod, number>> = { '3m': 3, '6m': 6, '12m': 12 };

/** The ranges that reach back from now have no end, or the order that comes next would lie outside. */
export function resolveDateRange(period: TenantOrderPeriod, from: string, to: string): TenantOrderDateRange {
  const start = new Date(serverNow());
  if (hours[period]) return { start: new Date(start.getTime() - hours[period] * HOUR) };
  if (months[period]) {
    start.setMonth(start.getMonth() - months[period]);
    return { start };
  }
  return period === 'custom' ? { start: readDay(from, 'T00:00:00'), end: readDay(to, 'T23:59:59.999') } : {};
}

function readDay(typed: string, time: string): Date | undefined {
  const day = new Date(toLatinDigits(typed).trim() + time);
  return Number.isNaN(day.getTime()) ? undefined : day;
}

export function isWithinDateRange(createdAt: string, { start, end }: TenantOrderDateRange): boolean {
  const at = Date.parse(createdAt);
  return !Number.isNaN(at) && !(start && at < start.getTime()) && !(end && at > end.getTime());
}

export const orderReference = ({ id }: Pick<TenantOrderRow, 'id'>) => displayFinancialReference(id, 'ORD');

const joined = (...parts: (string | undefined)[]) => parts.filter(Boolean).join(', ');

export const orderAddress = ({ address, addressLine2 }: TenantOrderRow) => joined(address, addressLine2);

export const orderLocation = ({ addressCity, addressZip, addressCountry }: TenantOrderRow) =>
  joined(addressCity, addressZip, addressCountry);

/** What the server has for a name is sometimes the customer's id. */
export function customerNameOf({ customer, customerId }: TenantOrderRow): string | undefined {
  return customer.name && customer.name !== customerId ? customer.name : undefined;
}

type Named = { id: string; name: string };

/** A row may name its store and its driver only by their ids. */
export function nameOf(id: string | undefined, list: Named[] | undefined): string | undefined {
  return (id && list?.find((one) => one.id === id)?.name) || undefined;
}

export function searchTenantOrders(orders: TenantOrderRow[], search: string, stores: Named[] | undefined) {
  const query = search.trim().toLowerCase();
  if (!query) return orders;
  return orders.filter((order) =>
    [
      orderReference(order),
      order.merchantName ?? nameOf(order.merchantId, stores),
      order.customer.name,
      ...[order.address, order.addressCity, order.addressZip],
      order.driverName,
    ]
      .filter(Boolean)
      .join(' ')
      .toLowerCase()
      .includes(query),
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

/** The part of a list that is on view. A list that has become shorter shows its last page. */
export function pageOf<Row>(rows: Row[], asked: number, size: number) {
  const pages = Math.max(1, Math.ceil(rows.length / size));
  const page = Math.min(asked, pages);
  const start = (page - 1) * size;
  const visible = rows.slice(start, start + size);
  return { page, pages, visible, first: rows.length && start + 1, last: start + visible.length };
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
  const known = statusOfRow(status);
  return known ? variants[phaseOf(known)] : 'error';
}

/** No driver is sent for an order that is over. */
export function canOpenDispatch({ status }: Pick<TenantOrderRow, 'status'>): boolean {
  const known = statusOfRow(status);
  return known === undefined || !isFinished(known);
}
