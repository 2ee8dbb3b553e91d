import { useOwnedCollection } from '@/payments/ownedCollection.queries';
import { paymentCopy } from '@/payments/payment.copy';
import { useWasTransferReported } from '@/payments/reportedTransfer.queries';
import { sentMoneyText } from '@/payments/sentMoney';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { openScreen } from '@/ui/openScreen';
import type { CheckoutAttempt } from '../attempt/attempt';
import { useCustomerBackendCart } from '../cart.queries';
import { reviewCopy } from './review.copy';
import { destinationOf, isWantedOrder, type Reviewed } from './terms';

type OpenPaymentNoticeProps = { attempt: CheckoutAttempt; collectionId: string; wanted: Omit<Reviewed, 'cart'> };

/**
 * Stands above an open payment that is not for what the customer came to order: the basket has changed since, perhaps on
 * another phone, or they have chosen another address or way to pay.
 */
export function OpenPaymentNotice({ attempt, collectionId, wanted }: OpenPaymentNoticeProps) {
  const { palette, language } = useCodUI();
  const { data: cart } = useCustomerBackendCart({ isFollowed: true });
  const { data } = useOwnedCollection(collectionId);
  const payment = data?.collection;
  const wasReported = useWasTransferReported(collectionId);
  const isSent = payment && sentMoneyText(payment, wasReported) === 'transferUnderWay';
  // What was paid for leaves the basket, which may be read before the payment.
  const hasArrived = isSent && cart?.supported && cart.items.length === 0;
  const isOver = ['VERIFIED_PAID', 'CANCELLED', 'REFUNDED'].includes(payment?.status ?? '');
  if (hasArrived || isOver || isWantedOrder(attempt, { ...wanted, cart }, payment?.orders)) return null;

  const copy = reviewCopy[language];
  function title(): string {
    if (payment?.status === 'EXPIRED') return copy.paymentRanOut;
    return isSent ? copy.paymentReported : copy.paymentOpen;
  }
  const open = () => openScreen({ pathname: '/(customer)/central-payment/[collectionId]', params: { collectionId } });
  return (
    <>
      <V2Notice tone="warning" title={title()} body={destinationOf(attempt, language)} palette={palette} />
      <V2Button kind="secondary" label={paymentCopy('viewPayment', language)} onPress={open} palette={palette} />
    </>
  );
}
