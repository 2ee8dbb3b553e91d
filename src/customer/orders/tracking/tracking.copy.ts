/*
 * Holds the Arabic and English wording shown while an order is followed: its refund, the live map,
 * the question about stores that cannot deliver, and the buttons and notices around them. The
 * tables are written with both languages side by side under each key, and `copyByLanguage` makes
 * them readable by language first, as in `groupCopy[language].title`. `payBy` and `payRestBy` are
 * keyed by language from the start and hold functions, since a time has to be put into their
 * sentences.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * `complete` and `completed` are not interchangeable: the first names the refund and can stand
 * alone, the second is a bare label in line with `approved` and `provider`.
 */
export const refundCopy = copyByLanguage({
  title: { ar: 'الدفع والاسترداد', en: 'Payment & refund' },
  complete: { ar: 'اكتمل الاسترداد', en: 'Refund completed' },
  pending: { ar: 'الاسترداد قيد المعالجة', en: 'Refund in progress' },
  amount: { ar: 'مبلغ الاسترداد', en: 'Refund amount' },
  orderTotal: { ar: 'إجمالي الطلب', en: 'Order total' },
  approved: { ar: 'تمت الموافقة', en: 'Approved' },
  provider: { ar: 'أُرسل إلى مزوّد الدفع', en: 'Sent to provider' },
  completed: { ar: 'مكتمل', en: 'Completed' },
  bank: {
    ar: 'يحدد بنكك متى يظهر الرصيد في كشف الحساب.',
    en: 'Your bank controls when the credit appears on your statement.',
  },
});

/**
 * `waiting`, `stale`, `unavailable` and `error` tell apart a driver who has sent no location yet,
 * one whose location is old, a map that is not offered, and a read that failed. `foreground`
 * promises that updates stop with the screen, so its wording depends on how the location is
 * polled.
 */
export const liveMapCopy = copyByLanguage({
  title: { ar: 'موقع السائق المباشر', en: 'Live driver location' },
  active: { ar: 'موقع السائق متاح', en: 'The driver location is available' },
  stale: { ar: 'الموقع قديم وقد يكون السائق غير متصل', en: 'The location is stale and the driver may be offline' },
  waiting: { ar: 'بانتظار أول موقع من السائق', en: 'Waiting for the first driver location' },
  unavailable: {
    ar: 'ستتوفر متابعة الطلب على الخريطة قريبًا. تبقى تحديثات حالة الطلب متاحة.',
    en: 'Live map tracking will be available soon. Order status updates remain available.',
  },
  error: { ar: 'تعذر تحميل الموقع المباشر', en: 'Live location could not be loaded' },
  lastUpdate: { ar: 'آخر تحديث', en: 'Last update' },
  refresh: { ar: 'تحديث الموقع', en: 'Refresh location' },
  recenter: { ar: 'إعادة توسيط الخريطة', en: 'Recenter map' },
  driver: { ar: 'السائق', en: 'Driver' },
  foreground: { ar: 'يتم التحديث أثناء فتح هذه الشاشة فقط.', en: 'Updates run only while this screen is open.' },
  destination: { ar: 'موقع التسليم', en: 'Delivery location' },
  delivered: { ar: 'تم التسليم في هذا الموقع', en: 'Delivered at this location' },
  noDestination: {
    ar: 'لم تُحفظ إحداثيات التسليم لهذا الطلب',
    en: 'Delivery coordinates were not recorded for this order',
  },
});

/**
 * `title` is also read by `useGroupQuestion`, for the card of an order, so it has to make sense
 * without `reason` beside it. Some texts depend on what stands around them: `confirmGoOn` speaks
 * of stores and items listed below it, and `totalAfter` ends in a colon that an amount has to
 * follow. `waiting` promises that the deadline stays as it was.
 */
export const groupCopy = copyByLanguage({
  title: { ar: 'تغطية المتاجر تحتاج قرارك', en: 'Store coverage needs your decision' },
  reason: {
    ar: 'تعذّر على بعض المتاجر تلبية طلبك، وباقي الطلب ينتظر قرارك.',
    en: 'Some stores cannot fulfil your order. The rest of it waits for your decision.',
  },
  several: {
    ar: 'لكل متجر في سلتك طلب مستقل، بمبلغه وعنوانه. وهذا طلب متجر واحد.',
    en: 'Each store in your basket has an order of its own, with its own total and address. This is the order of one store.',
  },
  allOrders: { ar: 'عرض كل الطلبات', en: 'View all orders' },
  unknown: {
    ar: 'تعذر التحقق مما إذا كان هذا الطلب ينتظر قرارًا منك.',
    en: 'Could not check whether this order waits for a decision of yours.',
  },
  error: {
    ar: 'تعذر تحديث القرار. حدّث الحالة قبل إعادة المحاولة.',
    en: 'Unable to update the decision. Refresh before retrying.',
  },
  totalAfter: { ar: 'الإجمالي بعد الإزالة:', en: 'Total after removal:' },
  goOn: { ar: 'المتابعة دون المتاجر غير المغطاة', en: 'Continue without uncovered stores' },
  wait: { ar: 'متابعة الانتظار', en: 'Keep waiting' },
  waiting: {
    ar: 'لم يتم إلغاء الطلب أو إزالة أي منتج. تستمر متابعة حالة الخادم دون تمديد المهلة.',
    en: 'No order or items were cancelled. Server status continues to refresh; the deadline is unchanged.',
  },
  cancelAll: { ar: 'إلغاء الطلب كاملًا', en: 'Cancel entire order group' },
  refresh: { ar: 'تحديث الحالة', en: 'Refresh status' },
  confirmTitle: { ar: 'تأكيد قرار الطلب', en: 'Confirm order decision' },
  confirmGoOn: {
    ar: 'المتابعة دون المتاجر والمنتجات المعروضة أدناه؟ يعتمد الإجمالي النهائي على تأكيد الخادم.',
    en: 'Continue without the stores and items listed below? The server confirms the final total.',
  },
  confirmCancelAll: { ar: 'هل تريد إلغاء الطلب كاملًا؟', en: 'Cancel the entire order group?' },
  back: { ar: 'رجوع', en: 'Back' },
  confirm: { ar: 'تأكيد', en: 'Confirm' },
});

/**
 * `notCancellable` sends the reader to the order's page to see how it stands, and `payOrReport`
 * has to cover both a customer who has yet to pay and one who has already sent the money.
 */
export const screenCopy = copyByLanguage({
  refresh: { ar: 'تحديث الطلب', en: 'Refresh order' },
  call: { ar: 'الاتصال بالسائق', en: 'Call the driver' },
  message: { ar: 'مراسلة السائق', en: 'Message the driver' },
  notDelivered: { ar: 'لن يُسلَّم هذا الطلب.', en: 'This order will not be delivered.' },
  payOrReport: { ar: 'الدفع أو الإبلاغ عن التحويل', en: 'Pay or report the transfer' },
  notCancellable: {
    ar: 'لم يعد ممكنًا إلغاء هذا الطلب. ترى في صفحته أين وصل.',
    en: 'This order can no longer be cancelled. Its page shows how it stands.',
  },
});

/** Until when an order has to be paid by wallet. */
export const payBy = {
  // The time is put in as it comes, so it has to be formatted for the language beforehand. With
  // '18:30', the English text begins "Pay by 18:30, and report".
  ar: (time: string) => `ادفع قبل ${time}، ثم أبلغ عن التحويل بعد إرساله.`,
  en: (time: string) => `Pay by ${time}, and report the transfer once it is sent.`,
};

/**
 * For an order that has received only part of its money. The rest may already be on its way, so
 * the request holds only for a customer who has not sent it yet.
 */
export const payRestBy = {
  ar: (time: string) => `المبلغ الذي وصل ناقص. إن لم ترسل الباقي بعد، فأرسله قبل ${time}.`,
  en: (time: string) => `Too little money has arrived. If you have not sent the rest yet, send it by ${time}.`,
};
