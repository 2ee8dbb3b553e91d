import { hasReached, isFinished, knownOrderStatus } from '@/business/orders/orderStatus';
import { DEFAULT_CURRENCY } from '@/core/market';
import { type Money, money, sumsByCurrency } from '@/core/money';
import { matchesTenantOrderFilter } from '../orders/orderList';
import type { TenantOrderRow } from '../orders/tenantOrders';

/** What waits for the answer of its store is no work of the staff. */
function isActive({ status }: TenantOrderRow): boolean {
  const known = knownOrderStatus(status);
  if (!known) return false;
  return known === 'CREATED' || (hasReached(known, 'ACCEPTED') && !isFinished(known));
}

export function dashboardFigures(orders: TenantOrderRow[]) {
  const active = orders.filter(isActive);
  return {
    active: active.length,
    waiting: active.filter(({ driverId }) => !driverId).length,
    revenue: revenueOf(orders),
    statuses: statusesOf(orders),
  };
}

/** What deliveries have brought in, each currency for itself: also those whose accounts are closed since. */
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

/** The more there is to do, the louder. */
export function pickBadgeVariant(count: number): 'neutral' | 'success' | 'info' | 'warning' {
  if (count <= 0) return 'neutral';
  if (count >= 10) return 'warning';
  return count >= 3 ? 'info' : 'success';
}
