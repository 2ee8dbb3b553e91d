/*
 * Holds the Arabic and English texts of the order detail and picks the sentence that tells why the
 * store cannot act. Both tables are written text by text and read by language first. The choice of
 * a reason goes through the order's queue, so statuses of one queue share a sentence, with one
 * exception.
 */
import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';
import { classifyMerchantOrderQueue } from './merchantOrders';
import { merchantOrdersCopy } from './merchantOrders.copy';

const extras = copyByLanguage({
  orderControl: { ar: 'متابعة الطلب', en: 'Order control' },
  driverSection: { ar: 'السائق المعيّن', en: 'Assigned driver' },
  driverHint: {
    ar: 'راجع السائق المعيّن وأوقات التوصيل المهمة.',
    en: 'View the assigned driver and key delivery times.',
  },
  driverMissing: { ar: 'لا يوجد سائق معيّن بعد', en: 'No driver assigned yet' },
  driverPhone: { ar: 'بيانات التواصل مع السائق', en: 'Driver contact' },
  driverVehicle: { ar: 'وسيلة التوصيل', en: 'Delivery vehicle' },
  assignedAt: { ar: 'تم التعيين في', en: 'Assigned at' },
  acceptedAt: { ar: 'تم القبول في', en: 'Accepted at' },
  pickedUpAt: { ar: 'تم الاستلام في', en: 'Picked up at' },
  deliveredAt: { ar: 'تم التسليم في', en: 'Delivered at' },
  expectedAt: { ar: 'الوقت المتوقع', en: 'Expected at' },
  logisticsTimeline: { ar: 'مراحل التوصيل', en: 'Delivery timeline' },
  logisticsTimelineHint: {
    ar: 'مبني مباشرة على حقول التعيين والاستلام والتسليم الحقيقية.',
    en: 'Built directly from the real assignment, pickup, and delivery fields.',
  },
  updatedAt: { ar: 'آخر تحديث', en: 'Last updated' },
  itemsBeforeDiscount: { ar: 'قيمة المنتجات للعميل قبل الخصم', en: 'Customer items before discount' },
  discount: { ar: 'خصم العرض', en: 'Promotion discount' },
  tax: { ar: 'الضريبة', en: 'Tax' },
  free: { ar: 'الكمية المجانية', en: 'Free quantity' },
  askOperator: { ar: 'هل هناك مشكلة؟ اسأل المشغّل', en: 'Is something wrong? Ask your operator' },
  notFound: { ar: 'لم يُعثر على هذا الطلب.', en: 'Order not found' },
});

export function detailExtrasCopy(language: Language) {
  return extras[language];
}

/**
 * Keyed by outcome, not by queue: underWay serves both the transit and the completed queue.
 */
const reasons = copyByLanguage({
  ready: { ar: 'هذه الطلبية جاهزة بالفعل للتوزيع.', en: 'This order is already ready for dispatch.' },
  underWay: {
    ar: 'الطلبية في مرحلة التوصيل أو اكتملت بالفعل.',
    en: 'The order is already in delivery or completed.',
  },
  failed: {
    ar: 'لا يمكن تحديث الطلبات المرفوضة أو الملغاة من تطبيق التاجر.',
    en: 'Rejected or cancelled orders cannot be updated from merchant mobile.',
  },
});

/** Why the store has nothing to do about an order. Null if it has something to do. */
export function actionReason(status: string, language: Language): string | null {
  // Going by queue also covers statuses that the app does not know: 'LOST_AT_SEA' is classified as
  // 'failed' and gets that sentence.
  switch (classifyMerchantOrderQueue(status)) {
    case 'new':
    case 'preparing':
      // With null, OrderActions draws no line of text, unless the acceptance window is no longer
      // open; it then uses its own late text.
      return null;
    case 'ready':
      return reasons[language].ready;
    case 'failed':
      return reasons[language].failed;
    // Transit and completed end here.
    default:
      // This status is in the transit queue but has its own sentence; 'COMPLETED' gets underWay.
      // The comparison is exact, so it needs the status in capitals.
      return status === 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION'
        ? merchantOrdersCopy(language).actionBlocked
        : reasons[language].underWay;
  }
}
