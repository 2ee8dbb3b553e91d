/*
 * Holds the Arabic and English texts of the order list, its filters, its periods and the order
 * history. Two values need more than a lookup: `periodText` words a date range and
 * `paymentMethodLabel` maps a payment code to a label. `copyFor` joins the general texts with the
 * period labels, while the filter labels have a function of their own. Nothing here keeps state,
 * so a result depends only on the arguments.
 */
import type { Language } from '@/core/market';
import { type CopyTable, copyByLanguage } from '@/ui/language/copyTable';
import { formatDate } from '@/ui/locale/formatDate';
import type { TenantOrderDateRange, TenantOrderFilter, TenantOrderPeriod } from './orderList';

/**
 * `satisfies` checks the keys against `TenantOrderFilter` but keeps the inferred type. These are
 * the short labels: `assigned` is "Assigned" here and "Assigned orders" in `texts`.
 */
const filters = copyByLanguage({
  all: { ar: 'الكل', en: 'All' },
  new: { ar: 'جديدة', en: 'New' },
  ready: { ar: 'جاهزة', en: 'Ready' },
  assigned: { ar: 'مسندة', en: 'Assigned' },
  inProgress: { ar: 'في الطريق', en: 'In Transit' },
  completed: { ar: 'مكتملة', en: 'Completed' },
  cancelled: { ar: 'ملغاة', en: 'Cancelled' },
} satisfies CopyTable<TenantOrderFilter>);

/**
 * The declared return type makes the compiler object if a filter has no label.
 */
export function tenantOrderFilterLabels(language: Language): Record<TenantOrderFilter, string> {
  return filters[language];
}

/**
 * Keys that start with a digit need quotes here and brackets when read, as in
 * `dateRangeLabels['24h']`. The label for `custom` names the choice only; `periodText` words the
 * dates themselves.
 */
const dateRangeLabels = copyByLanguage({
  all: { ar: 'كل الوقت', en: 'All time' },
  '24h': { ar: 'آخر 24 ساعة', en: 'Last 24 hours' },
  '48h': { ar: 'آخر 48 ساعة', en: 'Last 48 hours' },
  '7d': { ar: 'آخر 7 أيام', en: 'Last 7 days' },
  '30d': { ar: 'آخر 30 يومًا', en: 'Last 30 days' },
  '3m': { ar: 'آخر 3 أشهر', en: 'Last 3 months' },
  '6m': { ar: 'آخر 6 أشهر', en: 'Last 6 months' },
  '12m': { ar: 'آخر 12 شهرًا', en: 'Last 12 months' },
  custom: { ar: 'نطاق مخصص', en: 'Custom range' },
} satisfies CopyTable<TenantOrderPeriod>);

/**
 * Some keys share an Arabic word but differ in English, such as `customFrom` and `of`, or `view`
 * and `showing`. They have to stay separate.
 */
const texts = copyByLanguage({
  title: { ar: 'إدارة الطلبات', en: 'Order management' },
  subtitle: {
    ar: 'أنشئ الطلبات وتابع تقدمها وعيّن السائقين المتاحين.',
    en: 'Create orders, follow progress and assign available drivers.',
  },
  createOrder: { ar: 'إنشاء طلب', en: 'Create order' },
  liveFeed: { ar: 'سجل أحداث الطلبات', en: 'Order history' },
  refresh: { ar: 'تحديث', en: 'Refresh' },
  searchPlaceholder: {
    ar: 'ابحث بالطلب أو العميل أو المتجر أو العنوان',
    en: 'Search by order, customer, store, or address',
  },
  orderWindow: { ar: 'الفترة', en: 'Date range' },
  customFrom: { ar: 'من', en: 'From' },
  customTo: { ar: 'إلى', en: 'To' },
  customRangeHint: {
    ar: 'استخدم صيغة YYYY-MM-DD عند اختيار النطاق المخصص.',
    en: 'Use YYYY-MM-DD for the custom range.',
  },
  since: { ar: 'منذ', en: 'Since' },
  allTime: { ar: 'عرض كل الوقت', en: 'Show all time' },
  pageSize: { ar: 'طلبات في الصفحة', en: 'Orders per page' },
  ordersInView: { ar: 'طلبات معروضة', en: 'orders shown' },
  active: { ar: 'الطلبات النشطة', en: 'Active orders' },
  assigned: { ar: 'الطلبات المسندة', en: 'Assigned orders' },
  delivered: { ar: 'الطلبات المسلمة', en: 'Delivered orders' },
  liveMissions: { ar: 'الطلبات الجارية', en: 'Orders in progress' },
  metricsHint: { ar: 'وفق الفترة المحددة', en: 'Based on the selected dates' },
  createdAt: { ar: 'أُنشئ في', en: 'Created' },
  store: { ar: 'المتجر', en: 'Store' },
  customer: { ar: 'العميل', en: 'Customer' },
  noPhone: { ar: 'لا يوجد هاتف', en: 'No phone' },
  destination: { ar: 'الوجهة', en: 'Destination' },
  driver: { ar: 'السائق', en: 'Driver' },
  waitingForDispatch: { ar: 'بانتظار التوزيع', en: 'Waiting for dispatch' },
  payment: { ar: 'الدفع', en: 'Payment' },
  paymentStatus: { ar: 'حالة الدفع', en: 'Payment status' },
  total: { ar: 'الإجمالي', en: 'Total' },
  view: { ar: 'عرض', en: 'View' },
  timeline: { ar: 'الخط الزمني', en: 'Timeline' },
  about: { ar: 'حول الطلب', en: 'About' },
  dispatch: { ar: 'التوزيع', en: 'Dispatch' },
  loadingOrders: { ar: 'جارٍ تحميل الطلبات...', en: 'Loading orders...' },
  noOrders: { ar: 'لا توجد طلبات مطابقة للعرض الحالي.', en: 'No tenant orders matched the current view.' },
  showing: { ar: 'عرض', en: 'Showing' },
  to: { ar: 'إلى', en: 'to' },
  of: { ar: 'من', en: 'of' },
  orders: { ar: 'طلبات', en: 'orders' },
  page: { ar: 'الصفحة', en: 'Page' },
  feedTitle: { ar: 'سجل أحداث الطلبات', en: 'Order history' },
  feedSubtitle: {
    ar: 'راجع تغييرات الحالة ونشاط التوزيع.',
    en: 'Review status changes and dispatch activity.',
  },
  noFeed: {
    ar: 'لا توجد تحديثات مطابقة للفترة والبحث المحددين.',
    en: 'No order updates match the selected dates and search.',
  },
});

/**
 * The period labels stay under a key of their own, so they cannot overwrite a general text. Each
 * call builds a new object, so two results are never equal by reference.
 */
export function copyFor(language: Language) {
  return { ...texts[language], dateRangeLabels: dateRangeLabels[language] };
}

/** A period with the time of day. Without an end, it goes on. */
export function periodText({ start, end }: TenantOrderDateRange, language: Language): string {
  // Formatted first because both forms of the text need the start.
  const from = formatDate(start, 'dateAndTime', language);
  // With an end, the two dates are joined by a dash. Without one, the word for "Since" goes in
  // front of the start.
  return end ? `${from} — ${formatDate(end, 'dateAndTime', language)}` : `${texts[language].since} ${from}`;
}

/**
 * Shared by three codes each, so that codes with the same meaning cannot drift apart in wording.
 */
const cash = { ar: 'الدفع عند التسليم', en: 'Cash on delivery' };
const online = { ar: 'الدفع الإلكتروني', en: 'Online payment' };
/**
 * Keys must be in upper case, because `paymentMethodLabel` converts the code before the lookup: a
 * key written `Cash` would never be found.
 */
const paymentMethods: Record<string, Record<Language, string>> = {
  COD: cash,
  CASH: cash,
  CASH_ON_DELIVERY: cash,
  ONLINE: online,
  CARD: online,
  ONLINE_PAYMENT: online,
};

/**
 * Accepts a code in upper or lower case: `card` is looked up as `CARD` and gives "Online payment".
 */
export function paymentMethodLabel(method: string | null | undefined, language: Language): string {
  // A missing method and an unlisted code both end at the general label, so the caller gets a text
  // in either case.
  const label = paymentMethods[method?.toUpperCase() ?? ''] ?? { ar: 'طريقة دفع أخرى', en: 'Other payment method' };
  return label[language];
}
