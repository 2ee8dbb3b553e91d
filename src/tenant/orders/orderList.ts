import { serverNow } from '@/core/serverClock';
import { displayFinancialReference } from '@/finance/financialReference';
import { toLatinDigits } from '@/ui/input/digits';
import type { TenantOrderRow } from './tenantOrders';

const groups = {
  new: ['CREATED', 'NEW_ORDER', 'PENDING_STORE_CONFIRMATION', 'PREPARING'],
  ready: ['READY'],
  assigned: ['ASSIGNED', 'ACCEPTED'],
  inProgress: ['PICKED_UP', 'ON_THE_WAY', 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION'],
  completed: ['DELIVERED', 'COMPLETED'],
  cancelled: ['CANCELLED', 'REJECTED', 'EXPIRED', 'MISSED'],
};

export type TenantOrderFilter = 'all' | keyof typeof groups;

export const tenantOrderFilters: TenantOrderFilter[] = [
  'all',
  'new',
  'ready',
  'assigned',
  'inProgress',
  'completed',
  'cancelled',
];

const isGroup = (filter: string): filter is keyof typeof groups => Object.hasOwn(groups, filter);

/** The dashboard asks for one status by the server's own name for it; the chips for a group of them. */
export function matchesTenantOrderFilter(status: string, filter: string): boolean {
  if (filter === 'all') return true;
  return isGroup(filter) ? groups[filter].includes(status) : status === filter.toUpperCase();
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

/** In pounds. The hundredths are exact, so they come first. */
export const totalOf = ({ totalCents, total }: Pick<TenantOrderRow, 'totalCents' | 'total'>) =>
  totalCents === undefined ? total : totalCents / 100;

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

const ACTIVE = [
  ...['CREATED', 'ACCEPTED', 'PREPARING', 'READY', 'READY_FOR_PICKUP', 'READY_FOR_DISPATCH'],
  ...['ASSIGNED', 'PICKED_UP', 'ON_THE_WAY'],
];

export function tenantOrderFigures(orders: TenantOrderRow[]) {
  const count = (counts: (order: TenantOrderRow) => unknown) => orders.filter(counts).length;
  return {
    active: count(({ status }) => ACTIVE.includes(status)),
    assigned: count(({ driverId }) => driverId),
    delivered: count(({ status }) => status === 'DELIVERED'),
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
  info: ['ASSIGNED', 'PICKED_UP', 'ON_THE_WAY'],
  success: ['DELIVERED', 'PAID_CONFIRMED'],
  warning: ['CREATED', 'ACCEPTED', 'PREPARING', 'READY', 'READY_FOR_PICKUP', 'READY_FOR_DISPATCH'],
};

export function statusVariant(status: string): keyof typeof variants | 'error' {
  return (['info', 'success', 'warning'] as const).find((one) => variants[one].includes(status)) ?? 'error';
}

const CLOSED = ['DELIVERED', 'CANCELLED', 'REJECTED', 'EXPIRED'];

export const canOpenDispatch = ({ status }: Pick<TenantOrderRow, 'status'>) => !CLOSED.includes(status);
