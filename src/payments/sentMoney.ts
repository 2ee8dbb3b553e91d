import { isGivenBack, normalizePaymentStatus } from '@/business/orders/orderPayment';
import { isWaitingForMoney } from '@/checkout/shamCash';
import type { OwnedCollection } from './ownedCollection';
import type { PaymentCopyKey } from './payment.copy';

type SentMoney = Pick<OwnedCollection, 'status' | 'reportedAt' | 'receivedMinor' | 'refundedMinor'> & {
  orders: Pick<OwnedCollection['orders'][number], 'paymentStatus'>[];
};

/**
 * Text about money that the customer has sent and that has not paid for anything yet, so that they neither pay twice
 * nor give it up for lost. Undefined when there is none. `wasReported` comes from `useWasTransferReported`, since the
 * server drops the report of a transfer that the wallet does not find.
 */
export function sentMoneyText(
  { status, reportedAt, receivedMinor, refundedMinor, orders }: SentMoney,
  wasReported: boolean,
): PaymentCopyKey | undefined {
  const hasEnded = hasEndedUnpaid(status);
  // Any other payment has paid for its orders, or is being refunded.
  if (!hasEnded && !isWaitingForMoney(status)) return undefined;
  // The payment itself may stay cancelled while its money goes back.
  if (hasEnded && orders.some((order) => isGivenBack(normalizePaymentStatus(order)))) return undefined;
  if (BigInt(receivedMinor) > BigInt(refundedMinor)) {
    return status === 'CANCELLED' ? 'moneyWasNotRefunded' : 'moneyHasArrived';
  }
  if (receivedMinor !== '0') return undefined;
  const isLookedFor = reportedAt !== null || status === 'AWAITING_PROVIDER_CONFIRMATION';
  if (isLookedFor && !hasEnded) return 'transferUnderWay';
  return isLookedFor || wasReported ? 'youReportedATransferDoNotPayAgain' : undefined;
}

/** Whether a payment has ended before it was paid in full. */
export function hasEndedUnpaid(status: string | undefined): boolean {
  return status === 'EXPIRED' || status === 'CANCELLED';
}
