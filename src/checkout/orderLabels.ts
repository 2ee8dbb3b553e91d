import { normalizeOrderStatus, type OrderStatus } from '@/business/orders/orderStatus';
import { DEFAULT_CURRENCY, type Language } from '@/core/market';
import { waitingPaymentTexts } from '@/payments/waitingPayment.copy';
import { formatMajorMoney } from '@/ui/money/money';
import { checkoutTexts } from './orderLabels.copy';

type CheckoutLabelKey = keyof typeof checkoutTexts;

/** Arabic is the language of the market: whatever is not English reads it. */
const textLanguage = (language: string | null | undefined): Language => (language === 'en' ? 'en' : 'ar');

export function customerCheckoutLabel(language: string | null | undefined, key: CheckoutLabelKey): string {
  return checkoutTexts[key][textLanguage(language)];
}

const orderStatusLabels: Record<OrderStatus, CheckoutLabelKey> = {
  CREATED: 'statusNew',
  NEW_ORDER: 'statusNew',
  PENDING_STORE_CONFIRMATION: 'statusPendingStore',
  ACCEPTED: 'statusAccepted',
  PREPARING: 'statusPreparing',
  READY: 'statusReady',
  ASSIGNED: 'statusAssigned',
  PICKED_UP: 'statusPickedUp',
  ON_THE_WAY: 'statusOnTheWay',
  DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION: 'statusDeliveredPending',
  DELIVERED: 'statusDelivered',
  COMPLETED: 'statusDelivered',
  REJECTED: 'statusRejected',
  MISSED: 'statusMissed',
  CANCELLED: 'statusCancelled',
  EXPIRED: 'statusExpired',
};

export function describeCustomerOrderStatus(status: string, language: string | null | undefined): string {
  return customerCheckoutLabel(language, orderStatusLabels[normalizeOrderStatus(status)]);
}

const paymentStatusLabels = new Map<string, CheckoutLabelKey>([
  ['HELD', 'paymentHeld'],
  ['AUTHORIZED', 'paymentHeld'],
  ['PAID', 'paymentPaid'],
  ['CAPTURED', 'paymentPaid'],
  ['COD', 'paymentCod'],
  ['UNPAID', 'paymentUnpaid'],
  ['PENDING', 'paymentPending'],
  ['REFUND_PENDING', 'refundPending'],
  ['REFUNDING', 'refundPending'],
  ['REFUNDED', 'refunded'],
  ['CANCELED', 'paymentCanceled'],
  ['VOIDED', 'paymentCanceled'],
  ['FAILED', 'paymentCanceled'],
]);

/** An empty text when nothing is known of the payment. */
export function describeCustomerPaymentStatus(
  paymentStatus: string | null | undefined,
  language: string | null | undefined,
  paymentMethod?: string | null,
): string {
  const isOpen = paymentStatus === 'UNPAID' || paymentStatus === 'PENDING';
  if (paymentMethod === 'SHAM_CASH' && isOpen) {
    return waitingPaymentTexts.waitingPaymentConfirmation[language === 'ar' ? 'ar' : 'en'];
  }
  const key = paymentStatusLabels.get(paymentStatus ?? '');
  return key ? customerCheckoutLabel(language, key) : '';
}

/** An amount in pounds, or in the main unit of another currency. */
export function formatCustomerCurrency(
  amount: number,
  currency: string | null | undefined,
  language: string | null | undefined,
): string {
  const text = formatMajorMoney(amount, currency || DEFAULT_CURRENCY, textLanguage(language));
  // A narrow button does not part the number from its currency.
  return text.replaceAll(' ', '\u00a0');
}

export function customerCheckoutAmountLabel(
  amount: number | null | undefined,
  currency: string | null | undefined,
  language: string | null | undefined,
): string {
  if (typeof amount !== 'number' || !Number.isFinite(amount)) return customerCheckoutLabel(language, 'notConfigured');
  return formatCustomerCurrency(amount, currency, language);
}
