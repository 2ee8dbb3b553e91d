/*
 * Holds the Arabic and English texts of the new-order form and words a store's delivery rate for
 * display. Code picks the language first and then a text by its key, as `deliveryRateLabel` does
 * for its fallback. That function shares `isPercentRate` with the fee calculation, so the label
 * and the fee class a rate in the same way.
 */
import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';
import { formatCurrencyDisplay } from '@/ui/money/money';
import type { TenantMerchant } from '../partners/partners';
import { isPercentRate, type Priority } from './newOrder';

/**
 * Keys such as `store`, `recipientName`, `itemName`, `qty` and `unitPrice` equal the field names
 * that `emptyFields` and `unreadableField` return, so keep both sides in step when renaming one.
 * The promise in `mayExist` rests on the idempotency key that goes out with the order.
 */
export const newOrderCopy = copyByLanguage({
  createTitle: { ar: 'طلب توصيل جديد', en: 'New delivery order' },
  createSubtitle: {
    ar: 'أنشئ طلبًا باستخدام متجر نشط وإعدادات التوصيل الخاصة به.',
    en: 'Create an order using an active store and its delivery settings.',
  },
  store: { ar: 'المتجر', en: 'Store' },
  selectStore: { ar: 'اختر متجرًا', en: 'Select a store' },
  priority: { ar: 'الأولوية', en: 'Priority' },
  customer: { ar: 'العميل', en: 'Customer' },
  recipientName: { ar: 'اسم المستلم', en: 'Recipient name' },
  recipientPhone: { ar: 'هاتف المستلم', en: 'Recipient phone' },
  recipientEmail: { ar: 'بريد المستلم', en: 'Recipient email' },
  destination: { ar: 'الوجهة', en: 'Destination' },
  deliveryAddress: { ar: 'عنوان التوصيل', en: 'Delivery address' },
  addressLine2: { ar: 'سطر عنوان إضافي', en: 'Address line 2' },
  city: { ar: 'المدينة', en: 'City' },
  postalCode: { ar: 'الرمز البريدي', en: 'Postal code' },
  country: { ar: 'الدولة', en: 'Country' },
  orderItems: { ar: 'عناصر الطلب', en: 'Order items' },
  addLine: { ar: 'إضافة سطر', en: 'Add line' },
  order: { ar: 'الطلب', en: 'Order' },
  remove: { ar: 'إزالة', en: 'Remove' },
  catalogItem: { ar: 'عنصر من الكتالوج', en: 'Catalog item' },
  customLine: { ar: 'سطر مخصص', en: 'Custom line' },
  storeProduct: { ar: 'منتج المتجر', en: 'Store product' },
  noCatalog: {
    ar: 'لا توجد منتجات فعالة متاحة لهذا المتجر بعد.',
    en: 'No active products are available for this store yet.',
  },
  itemName: { ar: 'اسم العنصر', en: 'Item name' },
  qty: { ar: 'الكمية', en: 'Qty' },
  unitPrice: { ar: 'سعر الوحدة', en: 'Unit price' },
  unreadablePrice: { ar: 'اكتب مبلغًا مثل 25000 أو 12.50.', en: 'Enter an amount such as 25000 or 12.50.' },
  notes: { ar: 'ملاحظات', en: 'Notes' },
  storePolicy: { ar: 'سياسة المتجر', en: 'Store policy' },
  storePolicyFallback: {
    ar: 'استخدم إعدادات التوصيل للمتجر المحدد',
    en: 'Use the selected store’s delivery settings',
  },
  subtotal: { ar: 'الإجمالي الفرعي', en: 'Subtotal' },
  deliveryFee: { ar: 'رسوم التوصيل', en: 'Delivery fee' },
  grandTotal: { ar: 'الإجمالي النهائي', en: 'Grand total' },
  save: { ar: 'حفظ', en: 'Save' },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
  createSuccess: { ar: 'تم إنشاء الطلب وأصبح جاهزًا للتوزيع.', en: 'Order created and ready for dispatch.' },
  createError: { ar: 'تعذر إنشاء الطلب.', en: 'Unable to create order.' },
  mayExist: {
    ar: 'لم يصل الرد، وربما أُنشئ الطلب. اضغط «حفظ» مرة أخرى دون تغيير شيء: لن يُنشأ مرتين.',
    en: 'No answer came, and the order may already exist. Save again without a change: it is not created twice.',
  },
});

/**
 * The type argument ties these labels to the values listed in `priorities`.
 */
export const priorityLabels = copyByLanguage<Priority>({
  low: { ar: 'منخفضة', en: 'Low' },
  medium: { ar: 'متوسطة', en: 'Medium' },
  high: { ar: 'عالية', en: 'High' },
});

/**
 * Expects `rate.value` in major units or in percent, as `feeOf` does: 10 with a percent type reads
 * "10% of subtotal", while 2500 with `FIXED` is shown as an amount of money.
 */
export function deliveryRateLabel(rate: TenantMerchant['deliveryRate'], language: Language): string {
  // A missing rate is worded differently from `NONE`, which shows an amount of 0.
  if (!rate) return newOrderCopy[language].storePolicyFallback;
  // Has to come before the currency format, which would show 10 percent as an amount of 10.
  if (isPercentRate(rate)) return `${rate.value}${language === 'ar' ? '% من الإجمالي الفرعي' : '% of subtotal'}`;
  // `NONE` may still carry a value, which must not be shown because no fee is charged for it.
  return formatCurrencyDisplay(rate.type === 'NONE' ? 0 : rate.value, rate.currency ?? 'SYP', language);
}
