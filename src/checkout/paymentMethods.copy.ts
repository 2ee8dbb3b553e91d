/*
 * Gives the sentences that localizeCustomerPaymentCapabilityReason shows when a payment method
 * cannot be used. It looks a reason up by its exact key and then by language, so a key has to
 * match the server's code letter for letter. A reason without an entry here is shown as it stands
 * if it is fit for people, and otherwise gives way to the caller's fallback.
 */
import type { CopyTable } from '@/ui/language/copyTable';

/**
 * Shared by the two codes about the payment mode, so that the customer reads the same sentence for
 * both. An edit here changes both entries.
 */
const temporarilyUnavailable = {
  ar: 'الدفع الالكتروني غير متاح مؤقتا.',
  en: 'Online payment is temporarily unavailable.',
};

/** Texts by the server's code for why a payment method cannot be used. */
export const paymentReasonTexts = {
  CHECKOUT_PRICING_INCOMPLETE: { ar: 'السعر النهائي غير متاح بعد.', en: 'Final pricing is not available yet.' },
  CASH_ON_DELIVERY_NOT_AVAILABLE: {
    ar: 'الدفع عند الاستلام غير متاح لهذا الطلب.',
    en: 'Cash on delivery is not available for this order.',
  },
  PAYMENT_CURRENCY_NOT_SUPPORTED: {
    ar: 'طريقة الدفع هذه لا تدعم عملة الطلب.',
    en: 'This method does not support the order currency.',
  },
  STRIPE_CUSTOMER_PAYIN_NOT_CONFIGURED: {
    ar: 'الدفع الالكتروني غير مهيأ لهذا الطلب.',
    en: 'Online payment is not configured for this order.',
  },
  STRIPE_CUSTOMER_PAYIN_MODE_NOT_CONFIGURED: temporarilyUnavailable,
  STRIPE_CUSTOMER_PAYIN_TEST_MODE_REQUIRED: temporarilyUnavailable,
  STRIPE_CUSTOMER_PAYIN_ACCESS_RESTRICTED: {
    ar: 'الدفع الالكتروني متاح حاليا لحساب اختبار مصرح له فقط.',
    en: 'Online payment is currently limited to an authorized test account.',
  },
  STRIPE_PUBLIC_CLIENT_NOT_CONFIGURED: {
    ar: 'نموذج الدفع الآمن غير مهيأ.',
    en: 'The secure payment form is not configured.',
  },
  STRIPE_CUSTOMER_PAYIN_METHOD_DISABLED: {
    ar: 'طريقة الدفع هذه غير مفعلة لمرحلة الاختبار الحالية.',
    en: 'This payment method is not enabled for the current test rollout.',
  },
  PAYMENT_COUNTRY_NOT_SUPPORTED: {
    ar: 'طريقة الدفع هذه غير متاحة في البلد المحدد.',
    en: 'This method is not available in the selected country.',
  },
  STRIPE_PAYPAL_NOT_ELIGIBLE: {
    ar: 'PayPal غير مفعل بعد لعملية الدفع هذه.',
    en: 'PayPal is not enabled for this checkout yet.',
  },
} satisfies CopyTable<string>;
