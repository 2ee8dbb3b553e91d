/*
 * Holds the Arabic and English wording for reviewing an order, giving up a wallet payment and
 * recovering a confirmation whose outcome is unclear. Tables built with copyByLanguage are read by
 * language first and key second, as in recoveryCopy[language].unknown, while freeItemsText holds
 * functions because its sentence contains a number. The code that picks a text sits with the
 * callers, such as whatHasChanged and RecoveryNotice. Several texts state what a button will do or
 * what it may cost the customer, so they have to change together with that behaviour.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * Some entries are fragments that callers complete. newPrice puts totalNow on a new line after
 * quoteChanged and adds a colon and the amount, and soldOut and address also get their colon from
 * the caller, so none of them may end in punctuation. The Arabic text for a single item already
 * contains the word for "one", while the English is the bare noun. The tests in terms.test.ts
 * match the English openings of basketGone, basketChanged and quoteChanged, and the words of
 * soldOut and totalNow, so rewording these breaks them.
 */
export const reviewCopy = copyByLanguage({
  title: { ar: 'مراجعة الطلب', en: 'Review order' },
  subtitle: { ar: 'هل كل شيء صحيح؟', en: 'Everything look right?' },
  item: { ar: 'منتج واحد', en: 'item' },
  items: { ar: 'منتجات', en: 'items' },
  address: { ar: 'عنوان التوصيل', en: 'Delivery address' },
  payment: { ar: 'الدفع', en: 'Payment' },
  change: { ar: 'تغيير', en: 'Change' },
  cod: { ar: 'الدفع عند التسليم', en: 'Pay on delivery' },
  codHint: { ar: 'الدفع نقداً عند الاستلام', en: 'Cash at handover' },
  summary: { ar: 'إجمالي الطلب', en: 'Order total' },
  subtotal: { ar: 'المجموع الفرعي', en: 'Subtotal' },
  delivery: { ar: 'التوصيل', en: 'Delivery' },
  discount: { ar: 'الخصم', en: 'Discount' },
  tax: { ar: 'الضرائب', en: 'Taxes' },
  total: { ar: 'الإجمالي', en: 'Total' },
  place: { ar: 'تأكيد الطلب', en: 'Place cash-on-delivery order' },
  missingAddress: { ar: 'أضف عنوان توصيل كاملاً.', en: 'Add a complete delivery address.' },
  empty: {
    ar: 'السلة فارغة أو ملخص الطلب غير متاح.',
    en: 'The basket is empty or the order summary is unavailable.',
  },
  soldOut: { ar: 'غير متاح الآن', en: 'Not available now' },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
  onlinePending: {
    ar: 'أكمل التفويض لدى مزود الدفع أو اختر الدفع عند التسليم.',
    en: 'Complete provider authorization or choose cash on delivery.',
  },
  placeOnline: { ar: 'تفويض الدفع وإرسال الطلب', en: 'Authorize & place order' },
  quoteChanged: {
    ar: 'تغير عرض التوصيل أو انتهت صلاحيته. راجع السعر المحدّث ثم أكّد الطلب مجدداً.',
    en: 'The delivery quote changed or expired. Review the refreshed price, then confirm your order again.',
  },
  totalNow: { ar: 'الإجمالي الآن', en: 'Total now' },
  basketGone: {
    ar: 'السلة فارغة الآن: طُلبت أو أُفرغت. راجع طلباتك.',
    en: 'Your basket is empty now: it was ordered or emptied. Look at your orders.',
  },
  basketChanged: {
    ar: 'تغيّرت السلة. راجعها ثم أكّد الطلب.',
    en: 'The basket has changed. Review it, then place the order.',
  },
  addressChanged: {
    ar: 'تغيّر عنوان التوصيل. راجع العنوان والسعر ثم أكّد الطلب.',
    en: 'The delivery address has changed. Review the address and the price, then place the order.',
  },
  paymentOpen: {
    ar: 'دفعة شام كاش هذه ما زالت مفتوحة. يمكنك طلب شيء آخر بعد تأكيدها أو إلغائها.',
    en: 'This Sham Cash payment is still open. You can order something else once it is confirmed or cancelled.',
  },
  cashInstead: {
    ar: 'إن لم ترسل المبلغ وأردت الدفع نقدًا، يمكنك إلغاء هذه الدفعة. تلغى معها طلباتها، فاطلب بعدها من جديد.',
    en: 'If you have not sent the money and want to pay in cash, cancel this payment. That cancels its orders; then order again.',
  },
  paymentStuck: {
    ar: 'لتطلب شيئاً آخر، تخلَّ عن دفعة شام كاش هذه.',
    en: 'To order something else, give up this Sham Cash payment.',
  },
  orderFrom: { ar: 'الطلب من', en: 'Order from' },
});

/** Texts for giving up a wallet payment that can no longer be paid. */
export const endedPaymentCopy = copyByLanguage({
  leave: { ar: 'التخلي عن هذه الدفعة والطلب من جديد', en: 'Give up this payment and order anew' },
  leaveTitle: { ar: 'هل تتخلى عن هذه الدفعة؟', en: 'Give up this payment?' },
  leaveBody: {
    ar: 'لن يُحضَّر الطلب المرتبط بها. إن كنت قد حوّلت المبلغ فستدفع مرتين.',
    en: 'Its order will not be prepared. If you have already transferred the money, you would pay twice.',
  },
  leaveBodyIfOrderMayCome: {
    ar: 'قد يصلك الطلب المرتبط بها مع ذلك. إن طلبت من جديد فقد يصلك طلبان وتدفع ثمنهما.',
    en: 'Its order may still arrive. If you order anew, you may receive both orders and pay for both.',
  },
});

/**
 * Keyed by language like the tables, but with a function per language because the count stands
 * inside the sentence: freeItemsText.en(2) gives "Includes 2 free". The number is inserted as it
 * is, without plural forms or a special case, so a count of 0 reads "Includes 0 free" unless the
 * caller leaves the text out.
 */
export const freeItemsText = {
  ar: (count: number) => `يشمل ${count} مجانًا`,
  en: (count: number) => `Includes ${count} free`,
};

/**
 * Most titles have a matching body, and RecoveryNotice picks the pair. unknownBody is followed
 * there by a line with the delivery address, and storageBody serves both unreadable storage and an
 * absent attempt. checkOrder has to say that the order may be placed, because checking a cash
 * order sends its confirmation again; check, used for the other methods, names only the existing
 * payment. notThere labels both the button and the final choice in the dialog, and orderAgainBody
 * is the dialog's text as well as its agreesTo value.
 */
export const recoveryCopy = copyByLanguage({
  paymentUnknown: { ar: 'نتيجة الدفع غير مؤكدة', en: 'Payment outcome unresolved' },
  paymentUnknownBody: {
    ar: 'بدأت خطوة الدفع، لكن حالتها لم تتأكد. لا تدفع أو ترسل طلباً آخر. تحقق من الدفع الحالي أو راجع طلباتك.',
    en: 'The payment step started, but its outcome is not confirmed. Do not pay or place another order. Check the existing payment or view your orders.',
  },
  canceled: { ar: 'تم إلغاء الدفع', en: 'Payment canceled' },
  canceledBody: {
    ar: 'تم إلغاء الدفع الحالي. اختر طريقة دفع قبل إرسال طلب جديد.',
    en: 'The existing payment is canceled. Choose a payment method before placing a new order.',
  },
  unknown: { ar: 'لم يصل تأكيد الطلب', en: 'Confirmation not received' },
  unknownBody: {
    ar: 'قد يكون طلبك قد أنشئ بالفعل. لا ترسله مجدداً. راجع طلباتك حتى تتضح النتيجة.',
    en: 'Your order may already have been created. Do not place it again. View your orders while its outcome remains unresolved.',
  },
  viewOrders: { ar: 'عرض الطلبات', en: 'View orders' },
  check: { ar: 'التحقق من الدفع الحالي', en: 'Check existing payment' },
  checkOrder: { ar: 'تحقق من الطلب، وأرسله إن لم يصل', en: 'Check it, and place it if it is missing' },
  storage: { ar: 'تعذر حفظ حالة الطلب', en: 'Checkout recovery unavailable' },
  storageBody: {
    ar: 'تعذر قراءة أو حفظ بيانات استعادة الطلب. تم إيقاف الإرسال لمنع التكرار. أعد المحاولة أو راجع طلباتك.',
    en: 'Unable to read or save checkout recovery. Ordering is paused to avoid duplicates. Retry storage or view your orders.',
  },
  confirmed: { ar: 'تم تأكيد الطلب', en: 'Order confirmed' },
  restInBasket: {
    ar: 'المنتجات أدناه ما زالت في سلتك، ولم تُطلب بعد.',
    en: 'The products below are still in your basket and have not been ordered yet.',
  },
  viewOrder: { ar: 'عرض الطلب', en: 'View order' },
  receiptBody: {
    ar: 'تم تأكيد طلبك لكن تعذر حفظ النتيجة. أعد محاولة الحفظ، ولا ترسل الطلب مجدداً.',
    en: 'Your order is confirmed, but its recovery receipt could not be saved. Retry saving; do not submit again.',
  },
  notComing: { ar: 'لن يصلك طلبك السابق.', en: 'Your previous order will not be delivered.' },
  notPlaced: { ar: 'لم يُنشأ الطلب. يمكنك إرساله الآن.', en: 'The order was not placed. You can place it now.' },
  notThere: { ar: 'الطلب غير موجود، اطلب مجدداً', en: 'It is not there, order again' },
  orderAgain: { ar: 'هل تطلب مجدداً؟', en: 'Order again?' },
  orderAgainBody: {
    ar: 'إن كان الطلب السابق بين طلباتك فسيصلك مرتين وتدفع ثمنه مرتين.',
    en: 'If the earlier order is among your orders after all, it is delivered and paid twice.',
  },
});
