/*
 * Holds the words of the order page in Arabic and English, and turns two values of an order, its
 * priority and its delivery rate, into text. The screen and its cards pick the table for their
 * language once per render and read plain strings from it. The two functions build on the shared
 * terms of the order list, so a priority or rate is worded from the same source there and here.
 */
import type { Language } from '@/core/market';
import { copyByLanguage, knownText } from '@/ui/language/copyTable';
import { priorityLabels, rateLabel } from '../orders/orderTerms.copy';
import type { TenantOrderDetails } from './orderDetail';

/**
 * Each entry needs both languages. The keys view, timeline and about must match the tab names in
 * TenantOrderDetailScreen, which looks up its chips by them. Some texts are joined to a value by
 * the cards, as in "Priority: …" or "Qty …", so they carry no colon or space of their own.
 */
export const orderDetailCopy = copyByLanguage({
  title: { ar: 'تفاصيل الطلب', en: 'Order detail' },
  view: { ar: 'عرض', en: 'View' },
  timeline: { ar: 'الخط الزمني', en: 'Timeline' },
  about: { ar: 'حول الطلب', en: 'About' },
  dispatch: { ar: 'التوزيع', en: 'Dispatch' },
  close: { ar: 'إغلاق', en: 'Close' },
  loading: { ar: 'جار تحميل الطلب...', en: 'Loading order...' },
  missing: { ar: 'تعذر العثور على الطلب.', en: 'Order not found.' },
  currentStatus: { ar: 'الحالة الحالية', en: 'Current status' },
  assignedDriver: { ar: 'السائق المعين', en: 'Assigned driver' },
  total: { ar: 'الإجمالي', en: 'Total' },
  etaMissing: { ar: 'وقت الوصول المتوقع غير متاح', en: 'Estimated arrival is not available' },
  orderPayload: { ar: 'تفاصيل الطلب', en: 'Order details' },
  payloadHint: { ar: 'المتجر والمستلم والعناصر المطلوبة.', en: 'Store, recipient and ordered items.' },
  destinationCard: { ar: 'الوجهة', en: 'Destination' },
  destinationHint: { ar: 'عنوان التوصيل وتعليمات التسليم.', en: 'Delivery address and drop-off instructions.' },
  store: { ar: 'المتجر', en: 'Store' },
  customer: { ar: 'العميل', en: 'Customer' },
  phone: { ar: 'الهاتف', en: 'Phone' },
  email: { ar: 'البريد', en: 'Email' },
  notProvided: { ar: 'غير متوفر', en: 'Not provided' },
  address: { ar: 'العنوان', en: 'Address' },
  location: { ar: 'الموقع', en: 'Location' },
  deliveryConfig: { ar: 'إعدادات التوصيل', en: 'Delivery settings' },
  storePolicy: { ar: 'سياسة المتجر', en: 'Store policy' },
  created: { ar: 'أُنشئ في', en: 'Created' },
  updated: { ar: 'حُدّث في', en: 'Updated' },
  executionTimeline: { ar: 'مراحل الطلب', en: 'Order timeline' },
  timelineHint: { ar: 'راجع تغييرات الحالة والأوقات المهمة.', en: 'Review status changes and important times.' },
  operationalSummary: { ar: 'ملخص الطلب', en: 'Order summary' },
  summaryHint: {
    ar: 'المعلومات الأساسية التي يحتاجها فريقا التوزيع والدعم.',
    en: 'Key information for dispatch and support teams.',
  },
  orderReference: { ar: 'مرجع الطلب', en: 'Order reference' },
  priority: { ar: 'الأولوية', en: 'Priority' },
  paymentStatus: { ar: 'حالة الدفع', en: 'Payment status' },
  paymentMethod: { ar: 'طريقة الدفع', en: 'Payment method' },
  expectedDelivery: { ar: 'التسليم المتوقع', en: 'Expected delivery' },
  totalsNotes: { ar: 'الإجماليات والملاحظات', en: 'Totals and notes' },
  totalsHint: { ar: 'المبالغ والرسوم المسجلة لهذا الطلب.', en: 'Amounts and fees recorded for this order.' },
  subtotal: { ar: 'الإجمالي الفرعي', en: 'Subtotal' },
  deliveryFee: { ar: 'رسوم التوصيل', en: 'Delivery fee' },
  discountAndTax: { ar: 'الخصم والضريبة', en: 'Discount and tax' },
  grandTotal: { ar: 'الإجمالي النهائي', en: 'Grand total' },
  internalNotes: { ar: 'ملاحظات داخلية', en: 'Internal notes' },
  noNotes: { ar: 'لا توجد ملاحظات داخلية لهذا الطلب.', en: 'No internal notes were captured for this order.' },
  catalogItem: { ar: 'عنصر من الكتالوج', en: 'Catalog item' },
  customLine: { ar: 'سطر مخصص', en: 'Custom line' },
  qty: { ar: 'الكمية', en: 'Qty' },
  settlement: { ar: 'تسوية أجر التوصيل', en: 'Delivery compensation settlement' },
});

/** A priority that the app does not know is shown as the server writes it. */
export function priorityLabel(priority: string, language: Language): string {
  // Only the lookup ignores case: 'HIGH' is searched for as 'high', but if no label is found, the
  // caller gets 'HIGH' back unchanged, not the lowered form.
  return knownText(priorityLabels[language], priority.toLowerCase()) ?? priority;
}

export function deliveryRateLabel(rate: TenantOrderDetails['deliveryRate'], language: Language): string {
  // An order without a rate reads "Not provided" or its Arabic counterpart, so callers can show
  // the result without a check of their own.
  return rate ? rateLabel(rate, language) : orderDetailCopy[language].notProvided;
}
