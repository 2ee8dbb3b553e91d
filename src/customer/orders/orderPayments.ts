import { useEffect } from 'react';
import type { CustomerOrder } from '@/business/orders/customerOrders';
import { hasReached, isLost } from '@/business/orders/orderStatus';
import { type Money, money, sumOf } from '@/core/money';
import { hasFailed } from '@/core/queryCache';
import type { CentralGateway } from '@/payments/centralGateway';
import { useWalletPayments } from '@/payments/walletPayments.queries';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatMoney } from '@/ui/money/formatMoney';

export const NEVER_PAID = ['CANCELED', 'VOIDED', 'FAILED'];

/**
 * The cash that the customer still has to pay when these orders arrive. The wallet may have paid for the products only,
 * which only the payment's own record tells. Undefined when nothing is left to pay, or while that is unknown.
 */
export function useCashAtDoor(orders: CustomerOrder[]): string | undefined {
  const { language } = useI18n();
  const onTheirWay = orders.filter(
    ({ status, paymentStatus = '' }) =>
      !isLost(status) && !hasReached(status, 'DELIVERED') && !NEVER_PAID.includes(paymentStatus),
  );
  const payments = useWalletPayments(onTheirWay.some(({ paymentMethod }) => paymentMethod === 'SHAM_CASH'));
  const amounts = onTheirWay.map((order) => cashPartOf(order, payments.data));
  const unknown = onTheirWay.filter((_, position) => !amounts[position]).map(({ id }) => id);
  const isAwaited = unknown.length > 0 && (payments.isFetching || !payments.data) && !hasFailed(payments);

  // An order that is missing in the payments is newer than that answer, so they are read again.
  const { refetch, isSuccess } = payments;
  const isMissing = isSuccess && unknown.join();
  useEffect(() => {
    if (isMissing) void refetch({ cancelRefetch: false });
  }, [isMissing, refetch]);

  if (isAwaited || amounts.every((amount) => amount?.minor === 0n)) return undefined;
  return formatMoney(sumOf(amounts), language);
}

/**
 * The latest refund of an order: one that was made cheaper before it was cancelled has several. Without a record of its
 * own, it is what the wallet paid.
 */
export function useWalletRefund({ id, paymentMethod }: CustomerOrder): Money | undefined {
  const { data } = useWalletPayments(paymentMethod === 'SHAM_CASH');
  const [refund] = newestFirst(data?.refunds?.filter(({ orderId }) => orderId === id));
  return refund ? money(BigInt(refund.amountMinor), refund.currencyCode) : walletPartOf(id, data)?.paid;
}

function cashPartOf({ id, paymentMethod, total, currency }: CustomerOrder, gateway: CentralGateway | undefined) {
  if (paymentMethod === 'COD') return total;
  return paymentMethod === 'SHAM_CASH' ? walletPartOf(id, gateway)?.cash : money(0n, currency);
}

function walletPartOf(id: string, gateway: CentralGateway | undefined) {
  const payment = latestPaymentOf(id, gateway);
  const part = payment?.orders.find(({ orderId }) => orderId === id);
  if (!payment || !part) return undefined;
  return {
    paid: money(BigInt(part.electronicMinor), payment.currencyCode),
    cash: money(BigInt(part.cashMinor), payment.currencyCode),
  };
}

/** The latest payment of an order: an expired one may have been followed by another. */
export function latestPaymentOf(id: string, gateway: CentralGateway | undefined) {
  return newestFirst(gateway?.collections.filter(({ orders }) => orders.some(({ orderId }) => orderId === id)))[0];
}

function newestFirst<Row extends { createdAt: string }>(rows: Row[] = []): Row[] {
  return [...rows].sort((one, other) => other.createdAt.localeCompare(one.createdAt));
}
