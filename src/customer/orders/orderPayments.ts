import { useEffect } from 'react';
import type { CustomerOrder } from '@/business/orders/customerOrders';
import { hasReached, isLost } from '@/business/orders/orderStatus';
import { type Money, money, sumOf } from '@/core/money';
import { hasFailed } from '@/core/queryCache';
import type { CentralGateway } from '@/payments/centralGateway';
import { useWasTransferReported } from '@/payments/reportedTransfer.queries';
import { useWalletPayments } from '@/payments/walletPayments.queries';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatMoney } from '@/ui/money/formatMoney';
import { isUnpaid } from './orderRules';

/** Statuses of a payment or refund by which no money has moved. Refunds come in both spellings. */
export const NEVER_PAID = ['CANCELED', 'CANCELLED', 'VOIDED', 'FAILED'];

/**
 * Until when an order can be paid. Undefined while no money is awaited: nobody should send a second transfer after one
 * that is reported, unless it was too little.
 */
export function usePaymentDeadline(order: CustomerOrder): string | undefined {
  const isAwaited = isUnpaid(order);
  const { data } = useWalletPayments(isAwaited);
  const payment = latestPaymentOf(order.id, data);
  const wasReported = useWasTransferReported(payment?.id ?? '');
  const isSent = (payment?.reportedAt || wasReported) && payment?.status !== 'PARTIALLY_PAID';
  return isAwaited && !isSent ? (payment?.expiresAt ?? undefined) : undefined;
}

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
 * What comes back to the wallet for an order, and once that is completed, all that came back. Undefined until the server
 * has written the refund down. One that was completed before may be for an earlier change of the order, and one that has
 * failed is written down anew.
 */
export function useWalletRefund({ id, paymentMethod, paymentStatus }: CustomerOrder): Money | undefined {
  const isDone = paymentStatus === 'REFUNDED';
  const { data } = useWalletPayments(paymentMethod === 'SHAM_CASH', REFUND_POLLING_MS);
  const leftOut = isDone ? NEVER_PAID : [...NEVER_PAID, ...COMPLETED];
  const refunds = data?.refunds?.filter(({ orderId, status }) => orderId === id && !leftOut.includes(status));
  return sumOf((refunds ?? []).map(({ amountMinor, currencyCode }) => money(BigInt(amountMinor), currencyCode)));
}

const COMPLETED = ['REFUNDED', 'COMPLETED'];
/** Also once the refund is completed, as the last answer may be older than that. */
const REFUND_POLLING_MS = 10_000;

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
