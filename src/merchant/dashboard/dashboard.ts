import type { Order } from '@/business/orders/order';
import { asArray, asRecord, isWholeNumber } from '@/core/coercion';
import { latestOf } from '../latestOf';
import { classifyMerchantOrderQueue, type MerchantOrderQueue } from '../orders/merchantOrders';

/** What the store has earned, in the minor units of the currency. A figure that cannot be read is left out. */
export function merchantDashboardSummary(answer: unknown) {
  const summary = asRecord(asRecord(answer).summary);
  const { currencyCode } = summary;
  return {
    currency: typeof currencyCode === 'string' ? currencyCode : undefined,
    gross: minorAmount(summary.grossEligibleSalesCents),
    tenantShare: minorAmount(summary.tenantShareAmountCents),
    net: minorAmount(summary.merchantNetAmountCents),
  };
}

function minorAmount(value: unknown): string | undefined {
  return isWholeNumber(value) ? String(value) : undefined;
}

/** Each currency has an average of its own. */
export function averageOrderValue(answer: unknown, currency: string): string | undefined {
  const entry = asArray(asRecord(answer).currencies)
    .map(asRecord)
    .find(({ currencyCode }) => currencyCode === currency);
  const average = entry?.averageOrderValueMinor;
  return typeof average === 'string' && /^-?\d+$/.test(average) ? average : undefined;
}

const RECENT = 3;

export function recentOrders(orders: Order[]): Order[] {
  return latestOf(orders, RECENT, ({ updatedAt }) => updatedAt);
}

/** Nothing as long as the orders are not known: none is said only of a list without any. */
export function countIn(queue: MerchantOrderQueue, orders: Order[] | undefined): number | undefined {
  return orders?.filter(({ status }) => classifyMerchantOrderQueue(status) === queue).length;
}
