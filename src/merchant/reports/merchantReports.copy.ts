/*
 * Holds the Arabic and English texts for the merchant reports screen and for the CSV export. They
 * are kept as two tables because the same words are needed in different lengths and meanings, on a
 * figure card and as a column name. Components pick the table for their language first and then
 * read a text by its key.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * Some of these texts label the cards of the figure grid, where the label is also the React key.
 * Two labels shown in the same grid must therefore stay different in each language.
 */
export const reportsCopy = copyByLanguage({
  title: { ar: 'تقارير التاجر', en: 'Merchant reports' },
  subtitle: {
    ar: 'راجع الطلبات والإيرادات ومعدل الإنجاز ونشاط السائقين.',
    en: 'Review orders, revenue, completion rates, and driver activity.',
  },
  loading: { ar: 'جارٍ تحميل التقارير...', en: 'Loading reports...' },
  empty: { ar: 'لا توجد بيانات تقارير كافية حاليًا.', en: 'No report data is available yet.' },
  totalOrders: { ar: 'إجمالي الطلبات', en: 'Total orders' },
  delivered: { ar: 'تم التسليم / مكتملة', en: 'Delivered / completed' },
  rejected: { ar: 'ملغاة / مرفوضة', en: 'Cancelled / rejected' },
  revenue: { ar: 'قيمة الطلبات المسلمة', en: 'Delivered order value' },
  merchantNet: { ar: 'صافي التاجر', en: 'Merchant net' },
  averageOrderValue: { ar: 'متوسط قيمة الطلب', en: 'Average order value' },
  completionRate: { ar: 'معدل الإكمال', en: 'Completion rate' },
  proofCount: { ar: 'عدد إثباتات التسليم', en: 'Delivery proof count' },
  driverActivity: { ar: 'أحدث نشاط للسائقين', en: 'Latest driver activity' },
  paymentMix: { ar: 'مزيج الدفع', en: 'Payment mix' },
  online: { ar: 'دفع إلكتروني', en: 'Online payments' },
  cod: { ar: 'الدفع عند الاستلام', en: 'Cash on delivery' },
  other: { ar: 'أخرى / غير محدد', en: 'Other / unspecified' },
  noPaymentData: { ar: 'لا توجد بيانات دفع كافية لهذه الفترة.', en: 'No payment data is available for this period.' },
  statusBreakdown: { ar: 'توزيع الحالات', en: 'Status breakdown' },
  drivers: { ar: 'السائقون', en: 'Drivers' },
  orders: { ar: 'الطلبات', en: 'Orders' },
  net: { ar: 'الصافي', en: 'Net' },
  realDataOnly: { ar: 'آخر تحديث حسب الطلبات المسجلة', en: 'Updated from recorded orders' },
  recentOrders: { ar: 'أحدث الطلبات', en: 'Recent orders' },
});

/**
 * The last six entries are the column names of the file, so changing one changes the exported
 * header. The content text is both shown on the button and read out as its accessibility hint. The
 * failure text names the session as well as the file because one alert covers each step of the
 * export.
 */
export const reportExportCopy = copyByLanguage({
  title: { ar: 'تصدير التقرير CSV', en: 'Export report CSV' },
  exporting: { ar: 'جارٍ التصدير…', en: 'Exporting…' },
  content: {
    ar: 'ملخص الفترة المحددة، مع فصل كل عملة.',
    en: 'Selected period summary, with each currency kept separate.',
  },
  sheet: { ar: 'تصدير تقرير التاجر', en: 'Export merchant report' },
  failed: { ar: 'تعذر التصدير', en: 'Export failed' },
  failedBody: {
    ar: 'تعذر التحقق من جلسة التصدير أو تجهيز الملف. أعد المحاولة بعد تحديث الجلسة، وإن استمرت المشكلة تواصل مع الدعم.',
    en: 'Unable to verify the export session or prepare the file. Retry after refreshing your session; contact support if the problem persists.',
  },
  currency: { ar: 'العملة', en: 'Currency' },
  orders: { ar: 'الطلبات', en: 'Orders' },
  delivered: { ar: 'المسلمة', en: 'Delivered' },
  revenue: { ar: 'الإيراد', en: 'Revenue' },
  storeNet: { ar: 'صافي المتجر', en: 'Store net' },
  fees: { ar: 'الرسوم', en: 'Fees' },
});
