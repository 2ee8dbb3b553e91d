import type { Order } from '@/business/orders/order';
import type { OrderStatus } from '@/business/orders/orderStatus';
import { latestItems } from '../latestItems';
import type { MerchantPerformanceReport } from './merchantReports';

type ReportOrder = MerchantPerformanceReport['orders'][number];

/**
 * Number of orders that never reached a customer. The server's totals leave out those that expired because the store
 * did not accept them in time.
 */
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

/** Number of orders by displayed status, most frequent first. Several statuses share one name. */
export function statusBreakdown({ orders }: MerchantPerformanceReport, nameOf: (status: OrderStatus) => string) {
  return countBy(orders, ({ status }) => nameOf(status)).sort(([, one], [, other]) => other - one);
}

/** The store's own records of the reported orders. The report lacks their payment method and proof of delivery. */
export function matchedOrders({ orders }: MerchantPerformanceReport, storeOrders: Order[]): Order[] {
  const reported = new Set(orders.map(({ id }) => id));
  return storeOrders.filter(({ id }) => reported.has(id));
}

export function hasProof({ signatureUrl, deliveryPhotoUrl }: Order): boolean {
  return Boolean(signatureUrl || deliveryPhotoUrl);
}

const paymentBuckets = ['online', 'cod', 'other'] as const;
type PaymentBucket = (typeof paymentBuckets)[number];

function normalizePaymentBucket({ paymentMethod }: Order): PaymentBucket {
  if (!paymentMethod) return 'other';
  return paymentMethod === 'COD' ? 'cod' : 'online';
}

export function paymentMix(orders: Order[]): { bucket: PaymentBucket; count: number }[] {
  const counts = new Map(countBy(orders, normalizePaymentBucket));
  return paymentBuckets.map((bucket) => ({ bucket, count: counts.get(bucket) ?? 0 })).filter(({ count }) => count > 0);
}

function countBy<Item, Key>(items: Item[], keyOf: (item: Item) => Key): [Key, number][] {
  const counts = new Map<Key, number>();
  for (const item of items) counts.set(keyOf(item), (counts.get(keyOf(item)) ?? 0) + 1);
  return [...counts];
}
