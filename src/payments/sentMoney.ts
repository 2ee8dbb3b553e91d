import { isWaitingForMoney } from '@/checkout/shamCash';
import type { OwnedCollection } from './ownedCollection';
import type { PaymentCopyKey } from './payment.copy';

type SentMoney = Pick<OwnedCollection, 'status' | 'reportedAt' | 'receivedMinor' | 'refundedMinor'>;

/**
 * Text about money that the customer has sent and that has not paid for anything yet, so that they neither pay twice nor
 * give it up for lost. Undefined when there is none.
 */
export function sentMoneyText(
  { status, reportedAt, receivedMinor, refundedMinor }: SentMoney,
  isReported = reportedAt !== null,
): PaymentCopyKey | undefined {
  const hasEnded = hasEndedUnpaid(status);
  // Any other payment has paid for its orders, or is being refunded.
  if (!hasEnded && !isWaitingForMoney(status)) return undefined;
  if (BigInt(receivedMinor) > BigInt(refundedMinor)) {
    return status === 'CANCELLED' ? 'moneyWasNotRefunded' : 'moneyHasArrived';
  }
  const isUnderWay = isReported || status === 'AWAITING_PROVIDER_CONFIRMATION';
  if (!isUnderWay || receivedMinor !== '0') return undefined;
  return hasEnded ? 'youReportedATransferDoNotPayAgain' : 'transferUnderWay';
}

/** Whether a payment has ended before it was paid in full. */
export function hasEndedUnpaid(status: string | undefined): boolean {
  return status === 'EXPIRED' || status === 'CANCELLED';
}
