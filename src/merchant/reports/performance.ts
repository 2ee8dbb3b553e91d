import type { Order } from '@/business/orders/order';
import type { OrderStatus } from '@/business/orders/orderStatus';
import { latestItems } from '../latestItems';
import type { MerchantPerformanceReport } from './merchantReports';

type ReportOrder = MerchantPerformanceReport['orders'][number];

/** What never reached a customer. The server counts an order that nobody accepted in time in neither of its totals. */
export function lostOrders({ totals, orders }: MerchantPerformanceReport): number {
  const expired = orders.filter(({ status }) => status === 'EXPIRED').length;
  return totals.rejectedOrders + totals.cancelledOrders + expired;
}

export function completionRate({ totals }: MerchantPerformanceReport): number {
  return totals.totalOrders === 0 ? 0 : totals.deliveredOrders / totals.totalOrders;
}

const LATEST = 6;

export function latestOrders({ orders }: MerchantPerformanceReport): ReportOrder[] {
  return latestItems(orders, LATEST, ({ eventAt }) => eventAt);
}

/** By what a merchant calls them, as several statuses have one name. The most frequent comes first. */
export function statusBreakdown({ orders }: MerchantPerformanceReport, nameOf: (status: OrderStatus) => string) {
  return countBy(orders, ({ status }) => nameOf(status)).sort(([, one], [, other]) => other - one);
}

/** The report tells neither how an order was paid nor whether its delivery was proved; the store's own list does. */
export function matchedOrders({ orders }: MerchantPerformanceReport, storeOrders: Order[]): Order[] {
  const reported = new Set(orders.map(({ id }) => id));
  return storeOrders.filter(({ id }) => reported.has(id));
}

export function hasProof({ signatureUrl, deliveryPhotoUrl }: Order): boolean {
  return Boolean(signatureUrl || deliveryPhotoUrl);
}

const paymentWays = ['online', 'cod', 'other'] as const;
type PaymentWay = (typeof paymentWays)[number];

function wayOf({ paymentMethod }: Order): PaymentWay {
  if (!paymentMethod) return 'other';
  return paymentMethod === 'COD' ? 'cod' : 'online';
}

export function paymentMix(orders: Order[]): { way: PaymentWay; count: number }[] {
  const counts = new Map(countBy(orders, wayOf));
  return paymentWays.map((way) => ({ way, count: counts.get(way) ?? 0 })).filter(({ count }) => count > 0);
}

function countBy<Item, Key>(items: Item[], keyOf: (item: Item) => Key): [Key, number][] {
  const counts = new Map<Key, number>();
  for (const item of items) counts.set(keyOf(item), (counts.get(keyOf(item)) ?? 0) + 1);
  return [...counts];
}
