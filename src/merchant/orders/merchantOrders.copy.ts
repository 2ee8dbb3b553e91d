/*
 * Names queues, order statuses, payment methods and payment statuses in Arabic and English, and
 * holds the general texts of the merchant's order screens. Values that may come from the server
 * take one path: a missing one gets a default, the rest is put in capitals and looked up, and what
 * has no entry gets a text for the unknown. Queues and general texts are read by key without a
 * fallback, as their keys are fixed in the code.
 */
import type { OrderStatus } from '@/business/orders/orderStatus';
import type { Language } from '@/core/market';
import { type CopyTable, copyByLanguage, knownText } from '@/ui/language/copyTable';
import type { MerchantOrderQueue } from './merchantOrders';

/**
 * The satisfies clause checks the entries against the queue type and still keeps their exact keys
 * for the lookup below.
 */
const queues = copyByLanguage({
  new: { ar: 'جديدة', en: 'New' },
  preparing: { ar: 'قيد التحضير', en: 'Preparing' },
  ready: { ar: 'جاهزة', en: 'Ready' },
  transit: { ar: 'قيد التوصيل', en: 'Transit' },
  completed: { ar: 'مكتملة', en: 'Completed' },
  failed: { ar: 'متعثرة', en: 'Failed' },
} satisfies CopyTable<MerchantOrderQueue>);

/**
 * A queue without an entry would have no name at run time, so a new queue has to be added to the
 * table first.
 */
export function localizeMerchantOrderQueue(queue: MerchantOrderQueue, language: Language): string {
  return queues[language][queue];
}

/**
 * Shared by the three statuses that come before the store's answer, so that one edit changes them
 * all.
 */
const newOrder = { ar: 'طلب جديد', en: 'New order' };
/**
 * Shared by four statuses, including the one in which the driver has delivered and the customer
 * has yet to confirm.
 */
const inTransit = { ar: 'قيد التوصيل', en: 'In transit' };

/**
 * Keys must be in capitals, because the lookup puts the status in capitals first. A status added
 * to OrderStatus needs its text here, and the tests check the Arabic name of each entry in
 * ORDER_STATUSES.
 */
const statuses = copyByLanguage({
  CREATED: newOrder,
  NEW_ORDER: newOrder,
  PENDING_STORE_CONFIRMATION: newOrder,
  ACCEPTED: { ar: 'مقبول', en: 'Accepted' },
  PREPARING: { ar: 'قيد التحضير', en: 'Preparing' },
  READY: { ar: 'جاهز', en: 'Ready' },
  ASSIGNED: inTransit,
  PICKED_UP: inTransit,
  ON_THE_WAY: inTransit,
  DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION: inTransit,
  DELIVERED: { ar: 'تم التسليم', en: 'Delivered' },
  COMPLETED: { ar: 'مكتمل', en: 'Completed' },
  REJECTED: { ar: 'مرفوض', en: 'Rejected' },
  CANCELLED: { ar: 'ملغى', en: 'Cancelled' },
  EXPIRED: { ar: 'منتهي', en: 'Expired' },
  MISSED: { ar: 'طلب فائت', en: 'Missed order' },
} satisfies CopyTable<OrderStatus>);

/**
 * No type lists the methods here, so the compiler does not report a missing one. It shows as
 * 'Other payment method'.
 */
const methods = copyByLanguage({
  ONLINE: { ar: 'دفع إلكتروني', en: 'Online' },
  CARD: { ar: 'بطاقة', en: 'Card' },
  PAYPAL: { ar: 'باي بال', en: 'PayPal' },
  BANK_TRANSFER: { ar: 'حوالة بنكية', en: 'Bank transfer' },
  BANCONTACT: { ar: 'بانكونتاكت', en: 'Bancontact' },
  COD: { ar: 'الدفع عند التسليم', en: 'Cash on delivery' },
});

/**
 * The key is CANCELED here but CANCELLED among the order statuses, and the lookup needs the exact
 * spelling. VOIDED and CANCELED read the same in Arabic, though not in English.
 */
const paymentStatuses = copyByLanguage({
  UNPAID: { ar: 'غير مدفوع', en: 'Unpaid' },
  AUTHORIZED: { ar: 'مصرح بها', en: 'Authorized' },
  CAPTURED: { ar: 'مؤكدة', en: 'Captured' },
  PAID: { ar: 'مدفوعة', en: 'Paid' },
  HELD: { ar: 'قيد الانتظار', en: 'On hold' },
  COD: { ar: 'الدفع عند التسليم', en: 'Cash on delivery' },
  VOIDED: { ar: 'ملغاة', en: 'Voided' },
  REFUNDED: { ar: 'مستردة', en: 'Refunded' },
  FAILED: { ar: 'فشلت', en: 'Failed' },
  CANCELED: { ar: 'ملغاة', en: 'Canceled' },
});

/**
 * Used only for a value that is present but has no entry; a missing value has received its default
 * before.
 */
const unknown = copyByLanguage({
  status: { ar: 'حالة غير معروفة', en: 'Unknown status' },
  method: { ar: 'طريقة دفع أخرى', en: 'Other payment method' },
  paymentStatus: { ar: 'حالة دفع غير معروفة', en: 'Unknown payment status' },
});

/**
 * A missing or empty status counts as CREATED. So undefined gives 'New order', 'accepted' becomes
 * ACCEPTED and gives 'Accepted', and 'LOST_AT_SEA' gives 'Unknown status'. The queue is worked out
 * separately: classifyMerchantOrderQueue puts undefined under 'failed'.
 */
export function localizeMerchantOrderStatus(status: string | undefined, language: Language): string {
  return knownText(statuses[language], (status || 'CREATED').toUpperCase()) ?? unknown[language].status;
}

/**
 * A missing method counts as ONLINE, and 'cod' is found as COD.
 */
export function localizeMerchantPaymentMethod(method: string | undefined, language: Language): string {
  return knownText(methods[language], (method || 'ONLINE').toUpperCase()) ?? unknown[language].method;
}

/**
 * A missing payment status reads as 'Authorized'. A caller that wants to show nothing for it has
 * to check before the call, as OrderBadges does.
 */
export function localizeMerchantPaymentStatus(status: string | undefined, language: Language): string {
  return (
    knownText(paymentStatuses[language], (status || 'AUTHORIZED').toUpperCase()) ?? unknown[language].paymentStatus
  );
}

/**
 * OrderActions reads accept, startPreparing and markReady by the name of the step, so these keys
 * must stay equal to the members of MerchantStep. OrderContents puts a colon and a number after
 * items and more, as in 'Items: 12', so those two carry no punctuation of their own.
 */
const copy = copyByLanguage({
  title: { ar: 'صندوق الطلبات', en: 'Order inbox' },
  subtitle: {
    ar: 'تابع وأدر مهام التنفيذ الواردة من المتجر.',
    en: 'Monitor and manage incoming fulfillment missions.',
  },
  search: {
    ar: 'ابحث برقم الطلب أو العميل أو العنوان أو الحالة...',
    en: 'Search by order, customer, address, or status...',
  },
  refresh: { ar: 'تحديث', en: 'Refresh' },
  openDetail: { ar: 'فتح التفاصيل', en: 'Open details' },
  noOrders: { ar: 'لا توجد طلبات نشطة في هذه القائمة.', en: 'No active orders in this queue.' },
  noSearchResults: { ar: 'لا توجد طلبات تطابق هذا البحث.', en: 'No orders match this search.' },
  loadError: { ar: 'تعذر تحميل طلبات التاجر.', en: 'Unable to load merchant orders.' },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
  customer: { ar: 'العميل', en: 'Customer' },
  address: { ar: 'العنوان', en: 'Address' },
  total: { ar: 'الإجمالي', en: 'Total' },
  payment: { ar: 'الدفع', en: 'Payment' },
  created: { ar: 'تاريخ الإنشاء', en: 'Created' },
  notes: { ar: 'الملاحظات', en: 'Notes' },
  noNotes: { ar: 'لا توجد ملاحظات متاحة.', en: 'No notes available.' },
  detailTitle: { ar: 'تفاصيل الطلب', en: 'Order details' },
  financialPreview: { ar: 'معاينة التسوية', en: 'Financial preview' },
  items: { ar: 'العناصر', en: 'Items' },
  more: { ar: 'المزيد', en: 'More' },
  noItems: { ar: 'لا توجد عناصر متاحة.', en: 'No items available.' },
  subtotal: { ar: 'المجموع الفرعي', en: 'Subtotal' },
  deliveryFee: { ar: 'رسوم التوصيل', en: 'Delivery fee' },
  merchantNet: { ar: 'صافي التاجر', en: 'Merchant net' },
  customerTotal: { ar: 'إجمالي العميل', en: 'Customer total' },
  paymentMethod: { ar: 'طريقة الدفع', en: 'Payment method' },
  returnToList: { ar: 'العودة إلى الطلبات', en: 'Back to orders' },
  actionBlocked: {
    ar: 'لا توجد عملية آمنة متاحة للتاجر على هذا الطلب الآن.',
    en: 'This order has no safe merchant action right now.',
  },
  acceptanceWindow: { ar: 'الوقت المتبقي للقبول', en: 'Time remaining to accept' },
  acceptanceFinalizing: { ar: 'جارٍ إنهاء مهلة القبول المنتهية...', en: 'Finalizing the expired acceptance window...' },
  acceptanceExpired: { ar: 'انتهت مهلة قبول الطلب.', en: 'The acceptance window has ended.' },
  refreshDetail: { ar: 'تحديث الطلب', en: 'Refresh order' },
  customerId: { ar: 'معرّف العميل', en: 'Customer ID' },
  storeId: { ar: 'معرّف المتجر', en: 'Store ID' },
  driver: { ar: 'السائق', en: 'Driver' },
  noDriver: { ar: 'لا يوجد سائق مخصص بعد', en: 'No driver assigned yet' },
  settlementHint: {
    ar: 'تظهر معاينة التسوية عندما تكون البيانات المالية متاحة.',
    en: 'Settlement preview appears when financial data is available.',
  },
  metricsNew: { ar: 'طلبات جديدة', en: 'New requests' },
  metricsActive: { ar: 'مهام نشطة', en: 'Active missions' },
  metricsReady: { ar: 'جاهزة للتوزيع', en: 'Ready for dispatch' },
  metricsDone: { ar: 'مكتملة', en: 'Completed' },
  timelineCreated: { ar: 'تم إنشاء الطلب', en: 'Order created' },
  timelineAccepted: { ar: 'قبول المتجر', en: 'Store accepted' },
  accept: { ar: 'قبول', en: 'Accept' },
  reject: { ar: 'رفض', en: 'Reject' },
  startPreparing: { ar: 'بدء التحضير', en: 'Start preparation' },
  markReady: { ar: 'جاهز للاستلام', en: 'Ready for pickup' },
  readyConfirmed: { ar: 'جاهز للاستلام ✓', en: 'Ready for pickup ✓' },
  awaitingDriver: { ar: 'بانتظار السائق', en: 'Waiting for driver' },
  arrived: { ar: 'جديد', en: 'New' },
  updateList: { ar: 'تحديث القائمة', en: 'Update list' },
  contentsChanged: { ar: 'تغيّر محتوى الطلب:', en: 'The contents have changed:' },
  insteadOf: { ar: 'بدلًا من', en: 'instead of' },
  contentsChangedMeanwhile: {
    ar: 'تغيّر محتوى الطلب في هذه الأثناء. راجعه ثم قرّر.',
    en: 'The contents of this order have changed meanwhile. Look at them, then decide.',
  },
  notChanged: { ar: 'لم تتغير حالة الطلب', en: 'Status not changed: order' },
  orderStatus: { ar: 'حالة الطلب', en: 'Status of order' },
  changedMeanwhile: {
    ar: 'تغيّر الطلب في هذه الأثناء. راجع حالته الحالية قبل أن تتابع.',
    en: 'The order has changed meanwhile. Look at its current status before you go on.',
  },
});

/**
 * Gives the whole table of a language, from which the caller takes a text by key:
 * merchantOrdersCopy('en').reject is 'Reject'.
 */
export function merchantOrdersCopy(language: Language) {
  return copy[language];
}
