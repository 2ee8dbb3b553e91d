/*
 * Holds the Arabic and English wording for the step where card details are entered, and hands it
 * to copyByLanguage as one table. The texts follow two courses of a payment: a card is authorized
 * first and captured once the store confirms, while Bancontact is charged at once and refunded if
 * the store stays silent.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * The two courses make different promises, so their texts must not be swapped: pendingBody speaks
 * of an authorization that is released, immediatePendingBody of a refund that is started. The same
 * split decides isCustomerPaymentProviderConfirmed, which expects PAID for BANCONTACT and
 * AUTHORIZED otherwise.
 */
export const cardEntryCopy = copyByLanguage({
  title: { ar: 'إدخال بيانات البطاقة', en: 'Enter card details' },
  subtitle: { ar: 'دفع آمن', en: 'Secure payment' },
  authorization: { ar: 'تفويض البطاقة', en: 'Card authorization' },
  captured: { ar: 'يتم التحصيل فقط بعد تأكيد المتجر', en: 'Captured only after store confirmation' },
  card: { ar: 'بطاقة ائتمان أو خصم', en: 'Credit or debit card' },
  hosted: {
    ar: 'تُدخل البيانات في صفحة المزود الآمنة',
    en: 'Card details are entered on the provider-hosted secure page',
  },
  number: { ar: 'رقم البطاقة', en: 'Card number' },
  expiry: { ar: 'تاريخ الانتهاء', en: 'Expiry' },
  cvc: { ar: 'CVC', en: 'CVC' },
  never: {
    ar: 'لا تمر بيانات البطاقة عبر خوادم NOLTO Devid.',
    en: 'Your card details never touch NOLTO Devid servers.',
  },
  pending: { ar: 'يبقى طلبك قيد الانتظار', en: 'Your order stays pending' },
  pendingBody: {
    ar: 'يملك المتجر مهلة التأكيد قبل تحرير التفويض.',
    en: 'The store keeps its confirmation window before the authorization is released.',
  },
  immediate: { ar: 'دفع Bancontact فوري', en: 'Immediate Bancontact payment' },
  immediateBody: {
    ar: 'يتم الخصم بعد تأكيد Bancontact، ويُرد المبلغ إذا انتهت مهلة المتجر.',
    en: 'Charged after Bancontact confirms, then refunded if the store does not respond in time.',
  },
  immediatePendingBody: {
    ar: 'يملك المتجر مهلة للتأكيد. عند انتهائها يبدأ استرداد الدفع وقد يستغرق ظهوره وقتاً.',
    en: 'The store keeps its confirmation window. If it expires, the refund is started and may take time to appear.',
  },
  open: { ar: 'المتابعة إلى الدفع الآمن', en: 'Continue to secure payment' },
  unavailable: {
    ar: 'لا تتوفر جلسة دفع آمنة لهذا الطلب.',
    en: 'No secure payment session is available for this order.',
  },
  back: { ar: 'اختيار طريقة أخرى', en: 'Choose another method' },
});
