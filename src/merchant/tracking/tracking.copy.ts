/*
 * Holds the Arabic and English texts of the tracking screen and its cards. They are read by
 * language first and then by key, as in `trackingCopy[language].title`. The group and time tables
 * share their keys with `tracking`, so a new group or time needs a text here as well.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * The screen's test finds several of the English texts word for word, such as 'View order' and 'No
 * driver assigned yet', so it has to change along with them.
 */
export const trackingCopy = copyByLanguage({
  title: { ar: 'التتبع التشغيلي للطلبات', en: 'Operational order tracking' },
  subtitle: {
    ar: 'تابع الطلبات النشطة من التحضير حتى التسليم.',
    en: 'Follow active orders from preparation to delivery.',
  },
  lastUpdated: { ar: 'آخر تحديث', en: 'Last updated' },
  noMap: {
    ar: 'المتابعة الحالية عبر حالة الطلب؛ الخريطة الحية غير متاحة.',
    en: 'Order status tracking is available. Live map unavailable.',
  },
  loading: { ar: 'جارٍ تحميل التتبع...', en: 'Loading tracking...' },
  empty: { ar: 'لا توجد طلبات متابعة حاليًا', en: 'No orders to track right now' },
  emptyGroup: { ar: 'لا توجد طلبات بهذه الحالة حاليًا', en: 'No orders have this status right now' },
  emptyHint: {
    ar: 'ستظهر الطلبات النشطة والمسلّمة حديثًا هنا.',
    en: 'Active and recently delivered orders will appear here.',
  },
  filter: { ar: 'حالة التوصيل', en: 'Delivery status' },
  customer: { ar: 'العميل', en: 'Customer' },
  driver: { ar: 'السائق', en: 'Driver' },
  noDriver: { ar: 'لا يوجد سائق معيّن بعد', en: 'No driver assigned yet' },
  proofReady: { ar: 'الإثبات متوفر', en: 'Proof available' },
  proofMissing: { ar: 'الإثبات غير متوفر بعد', en: 'Proof not available yet' },
  viewOrder: { ar: 'عرض الطلب', en: 'View order' },
});

/**
 * Has the tracking groups as keys, plus `all` for the filter that hides nothing. `delivered` also
 * labels the figure that counts completed orders.
 */
export const merchantTrackingGroupCopy = copyByLanguage({
  all: { ar: 'الكل', en: 'All' },
  active: { ar: 'الطلبات النشطة', en: 'Active orders' },
  waiting: { ar: 'بانتظار السائق', en: 'Waiting for driver' },
  picked: { ar: 'تم الاستلام', en: 'Picked up' },
  delivered: { ar: 'تم التسليم', en: 'Delivered' },
  completed: { ar: 'مكتملة', en: 'Completed' },
  closed: { ar: 'ملغاة / مرفوضة / منتهية', en: 'Cancelled / rejected / expired' },
});

/**
 * `delivered` labels the driver's time of delivery, or the other delivery time if the driver's is
 * not known.
 */
export const trackingTimeCopy = copyByLanguage({
  assigned: { ar: 'تم التعيين في', en: 'Assigned at' },
  accepted: { ar: 'تم القبول في', en: 'Accepted at' },
  picked: { ar: 'تم الاستلام في', en: 'Picked up at' },
  delivered: { ar: 'تم التسليم في', en: 'Delivered at' },
});
