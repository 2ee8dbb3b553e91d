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
  if (status === 'VERIFIED_PAID') return undefined;
  const isCancelled = status === 'CANCELLED';
  if (BigInt(receivedMinor) > BigInt(refundedMinor)) return isCancelled ? 'moneyWasNotRefunded' : 'moneyHasArrived';
  const isUnderWay = isReported || status === 'AWAITING_PROVIDER_CONFIRMATION';
  if (!isUnderWay || receivedMinor !== '0') return undefined;
  return hasEndedUnpaid(status) ? 'youReportedATransferDoNotPayAgain' : 'transferUnderWay';
}

/** Whether a payment has ended before it was paid in full. */
export function hasEndedUnpaid(status: string | undefined): boolean {
  return status === 'EXPIRED' || status === 'CANCELLED';
}
