import type { Order } from '@/business/orders/order';
import { asArray, asRecord, optionalNumber, optionalString } from '@/core/coercion';
import { type Money, readMinor, readPriceMinor } from '@/core/money';
import { latestItems } from '../latestItems';
import { classifyMerchantOrderQueue, type MerchantOrderQueue } from '../orders/merchantOrders';

/** The store's earnings from the server's answer. `ordersCurrency` applies if the answer names no currency. */
export function merchantDashboardSummary(answer: unknown, ordersCurrency: string) {
  const summary = asRecord(asRecord(answer).summary);
  const currency = optionalString(summary.currencyCode) ?? ordersCurrency;
  const amount = (cents: unknown) => readPriceMinor(cents, currency);
  return {
    currency,
    gross: amount(summary.grossEligibleSalesCents),
    tenantShare: amount(summary.tenantShareAmountCents),
    net: amount(summary.merchantNetAmountCents),
  };
}

/**
 * Average value of delivered orders in this currency. Undefined without a delivered order, for which the answer still
 * has a number.
 */
export function averageOrderValue(answer: unknown, currency: string): Money | undefined {
  const entry = asArray(asRecord(answer).currencies)
    .map(asRecord)
    .find(({ currencyCode }) => currencyCode === currency);
  return optionalNumber(entry?.deliveredOrders) === 0 ? undefined : readMinor(entry?.averageOrderValueMinor, currency);
}

const RECENT = 3;

export function recentOrders(orders: Order[]): Order[] {
  return latestItems(orders, RECENT, ({ updatedAt }) => updatedAt);
}

/** Number of orders in a queue, or undefined while the orders are not known. */
export function countIn(queue: MerchantOrderQueue, orders: Order[] | undefined): number | undefined {
  return orders?.filter(({ status }) => classifyMerchantOrderQueue(status) === queue).length;
}
