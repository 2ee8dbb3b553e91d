import { isLost } from '@/business/orders/orderStatus';
import { paymentCopy } from '@/payments/payment.copy';
import { needsPaymentInstructions } from '@/payments/paymentDisplay';
import { hasEndedUnpaid } from '@/payments/sentMoney';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { openScreen } from '@/ui/openScreen';
import type { TrackedOrder } from './trackedOrder';
import { payBy, payRestBy, screenCopy } from './tracking.copy';
import type { SentMoney } from './useSentMoney';

/**
 * Leads back to a payment that was left for the wallet's own app: until when to pay, and after that, what to do if the
 * money was sent. Money that the app knows of is told beside the button to cancel, and only there: an invitation to pay
 * would make the customer pay twice. Where it was too little, the order still times out unless the rest arrives.
 */
export function UnpaidNotice({ order, payment }: { order: TrackedOrder; payment: SentMoney }) {
  const { language } = useI18n();
  const { collectionId, collection, sentMoney } = payment;
  if (!collection) return null;
  const { status, expiresAt, receivedMinor } = collection;
  const isOver = isLost(order.status);
  const isShort = status === 'PARTIALLY_PAID' && !isOver;
  // What has arrived, and was given back since, needs no advice any more.
  if (!isShort && (sentMoney || receivedMinor !== '0')) return null;
  if (!(isOver ? hasEndedUnpaid(status) : needsPaymentInstructions(status))) return null;
  const pay = isShort ? payRestBy : payBy;
  return (
    <>
      <V2Notice
        tone="warning"
        title={isOver ? paymentCopy('doNotPayAgain', language) : pay[language](formatDate(expiresAt, 'time', language))}
      />
      <V2Button
        kind={isOver ? 'secondary' : 'primary'}
        label={isOver ? paymentCopy('viewPayment', language) : screenCopy[language].payOrReport}
        onPress={() => openScreen({ pathname: '/(customer)/central-payment/[collectionId]', params: { collectionId } })}
      />
    </>
  );
}
