import { normalizeOrderStatus, type OrderStatus } from '@/business/orders/orderStatus';
import type { Language } from '@/core/market';
import type { Money } from '@/core/money';
import { waitingPaymentTexts } from '@/payments/waitingPayment.copy';
import { formatMoney } from '@/ui/money/formatMoney';
import { checkoutTexts } from './orderLabels.copy';

type CheckoutLabelKey = keyof typeof checkoutTexts;

/** Arabic is the language of the market, so every language but English gets the Arabic texts. */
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

/** Label of a payment status. Empty when nothing is known of the payment. */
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
  if (paymentMethod === 'SHAM_CASH') {
    // The wallet may have paid for the products only, with the delivery to be paid in cash at the door.
    if (key === 'paymentPaid') return customerCheckoutLabel(language, 'paidByWallet');
    // The usual label speaks of a released hold, and the wallet never holds money back.
    if (key === 'paymentCanceled') return customerCheckoutLabel(language, 'notPaid');
  }
  return key ? customerCheckoutLabel(language, key) : '';
}

/** The amount, or a text in its place while it is missing. */
export function customerCheckoutAmountLabel(amount: Money | undefined, language: Language): string {
  return amount ? formatMoney(amount, language) : customerCheckoutLabel(language, 'notConfigured');
}
