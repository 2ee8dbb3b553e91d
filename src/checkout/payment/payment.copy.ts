/*
 * Holds the Arabic and English wording for the last of three checkout steps, where the customer
 * sees the order total and picks a payment method, and hands it to copyByLanguage as one table.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * Brand names read the same in both languages, yet are entered twice so that each entry has the
 * same shape. The card label repeats the one in cardEntryCopy, so a change of wording belongs in
 * both.
 */
export const paymentScreenCopy = copyByLanguage({
  title: { ar: 'الدفع', en: 'Payment' },
  step: { ar: 'الخطوة 3 من 3', en: 'Step 3 of 3' },
  total: { ar: 'إجمالي الطلب', en: 'Order total' },
  choose: { ar: 'اختر طريقة الدفع', en: 'Choose payment method' },
  card: { ar: 'بطاقة ائتمان أو خصم', en: 'Credit or debit card' },
  cardHint: { ar: 'Visa · Mastercard', en: 'Visa · Mastercard' },
  bancontact: { ar: 'Bancontact', en: 'Bancontact' },
  apple: { ar: 'Apple Pay', en: 'Apple Pay' },
  google: { ar: 'Google Pay', en: 'Google Pay' },
  paypal: { ar: 'PayPal', en: 'PayPal' },
  paypalHint: { ar: 'اعتماد المزوّد قيد الانتظار', en: 'Provider approval pending' },
  cash: { ar: 'الدفع عند التسليم', en: 'Pay on delivery' },
  cashHint: { ar: 'نقداً عند الاستلام', en: 'Cash at handover' },
  coming: { ar: 'قريباً', en: 'Coming soon' },
  unavailable: { ar: 'غير مهيّأ لهذا الطلب', en: 'Not configured for this order' },
  addressRequired: { ar: 'يلزم عنوان توصيل متحقق منه.', en: 'A verified delivery address is required.' },
  continueCash: { ar: 'مراجعة طلب الدفع عند التسليم', en: 'Review cash-on-delivery order' },
  totalFailed: { ar: 'تعذّر إكمال حساب الطلب', en: 'Order total unavailable' },
  refresh: { ar: 'تحديث إجمالي الطلب', en: 'Refresh order total' },
  support: { ar: 'تواصل مع الدعم', en: 'Contact support' },
});
