import { useOwnedCollection } from '@/payments/ownedCollection.queries';
import { paymentCopy } from '@/payments/payment.copy';
import { useCodUI } from '@/ui/kits/cod/useCodUI';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { openScreen } from '@/ui/openScreen';
import type { CheckoutAttempt } from '../attempt/attempt';
import { useCustomerBackendCart } from '../cart.queries';
import { reviewCopy } from './review.copy';
import type { CheckoutMethod } from './terms';

type OpenPaymentNoticeProps = { attempt: CheckoutAttempt; collectionId: string; method: CheckoutMethod };

/**
 * Stands above an open payment that is not for what the customer came to order: the basket has changed since, perhaps on
 * another phone, or they have chosen cash.
 */
export function OpenPaymentNotice({ attempt, collectionId, method }: OpenPaymentNoticeProps) {
  const { palette, language } = useCodUI();
  const { data: cart } = useCustomerBackendCart({ isFollowed: true });
  const { data: payment } = useOwnedCollection(collectionId);
  const { status } = payment?.collection ?? {};
  const isForThisBasket = !cart?.supported || cart.updatedAt === attempt.cartUpdatedAt;
  // A payment that has arrived changes the basket too, as what was paid for leaves it.
  const isOver = ['VERIFIED_PAID', 'CANCELLED', 'REFUNDED'].includes(status ?? '');
  if (isOver || (isForThisBasket && method === 'SHAM_CASH')) return null;

  const copy = reviewCopy[language];
  const open = () => openScreen({ pathname: '/(customer)/central-payment/[collectionId]', params: { collectionId } });
  return (
    <>
      <V2Notice tone="warning" title={status === 'EXPIRED' ? copy.paymentRanOut : copy.paymentOpen} palette={palette} />
      <V2Button
        kind="secondary"
        label={paymentCopy('viewPayment', language)}
        onPress={open}
        palette={palette}
        language={language}
      />
    </>
  );
}
