import type { Order } from '@/business/orders/order';
import { asArray, asRecord, isWholeNumber, optionalString } from '@/core/coercion';
import { type Money, readMinor } from '@/core/money';
import { latestItems } from '../latestItems';
import { classifyMerchantOrderQueue, type MerchantOrderQueue } from '../orders/merchantOrders';

/** What the store has earned. An answer that does not say its currency has that of the store's orders. */
export function merchantDashboardSummary(answer: unknown, ordersCurrency: string) {
  const summary = asRecord(asRecord(answer).summary);
  const currency = optionalString(summary.currencyCode) ?? ordersCurrency;
  const amount = (cents: unknown) => (isWholeNumber(cents) ? readMinor(cents, currency) : undefined);
  return {
    currency,
    gross: amount(summary.grossEligibleSalesCents),
    tenantShare: amount(summary.tenantShareAmountCents),
    net: amount(summary.merchantNetAmountCents),
  };
}

/** Each currency has an average of its own. Nothing delivered has none, whatever number the answer has in its place. */
export function averageOrderValue(answer: unknown, currency: string): Money | undefined {
  const entry = asArray(asRecord(answer).currencies)
    .map(asRecord)
    .find(({ currencyCode }) => currencyCode === currency);
  return entry?.deliveredOrders === 0 ? undefined : readMinor(entry?.averageOrderValueMinor, currency);
}

const RECENT = 3;

export function recentOrders(orders: Order[]): Order[] {
  return latestItems(orders, RECENT, ({ updatedAt }) => updatedAt);
}

/** Nothing as long as the orders are not known: none is said only of a list without any. */
export function countIn(queue: MerchantOrderQueue, orders: Order[] | undefined): number | undefined {
  return orders?.filter(({ status }) => classifyMerchantOrderQueue(status) === queue).length;
}
