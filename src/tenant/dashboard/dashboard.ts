import { hasReached, isFinished, knownOrderStatus } from '@/business/orders/orderStatus';
import { DEFAULT_CURRENCY } from '@/core/market';
import { type Money, money, sumsByCurrency } from '@/core/money';
import { matchesTenantOrderFilter } from '../orders/orderList';
import { driverIdOf, type TenantOrderRow } from '../orders/tenantOrders';

/**
 * Whether the order is active. An order that waits for its store's answer is not: the staff cannot do anything about
 * it.
 */
function isActive({ status }: TenantOrderRow): boolean {
  const known = knownOrderStatus(status);
  if (!known) return false;
  return known === 'CREATED' || (hasReached(known, 'ACCEPTED') && !isFinished(known));
}

export function dashboardFigures(orders: TenantOrderRow[]) {
  const active = orders.filter(isActive);
  return {
    active: active.length,
    waiting: active.filter((order) => !driverIdOf(order)).length,
    revenue: revenueOf(orders),
    statuses: statusesOf(orders),
  };
}

/** The delivery fees of delivered orders, in each currency. */
function revenueOf(orders: TenantOrderRow[]): Money[] {
  const delivered = orders.filter(({ status }) => matchesTenantOrderFilter(status, 'completed'));
  const sums = sumsByCurrency(delivered.flatMap(({ deliveryFee }) => deliveryFee ?? []));
  return sums.length > 0 ? sums : [money(0n, DEFAULT_CURRENCY)];
}

function statusesOf(orders: TenantOrderRow[]) {
  const counts = new Map<string, number>();
  for (const { status } of orders) counts.set(status || 'UNKNOWN', (counts.get(status || 'UNKNOWN') ?? 0) + 1);
  return [...counts].map(([status, count]) => ({ status, count })).sort((one, other) => other.count - one.count);
}

/** The colour of a badge: the more work a count stands for, the stronger. */
export function pickBadgeVariant(count: number): 'neutral' | 'success' | 'info' | 'warning' {
  if (count <= 0) return 'neutral';
  if (count >= 10) return 'warning';
  return count >= 3 ? 'info' : 'success';
}
