/*
 * Holds the Arabic and English texts of the analytics screen.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * Both languages stand side by side for each text, so a new entry needs both. The net amount has a
 * longer label here than in the table for the reports screen.
 */
export const analyticsCopy = copyByLanguage({
  title: { ar: 'التحليلات', en: 'Analytics' },
  subtitle: {
    ar: 'راجع نشاط السائقين ونتائج التوصيل الأخيرة.',
    en: 'Review driver activity and recent delivery results.',
  },
  loading: { ar: 'جارٍ تحميل التحليلات...', en: 'Loading analytics...' },
  empty: { ar: 'لا توجد سجلات نشاط لهذه الفترة بعد.', en: 'No activity records are available for this period.' },
  refresh: { ar: 'تحديث', en: 'Refresh' },
  reports: { ar: 'التقارير', en: 'Reports' },
  drivers: { ar: 'السائقون', en: 'Drivers' },
  orders: { ar: 'الطلبات', en: 'Orders' },
  net: { ar: 'صافي مستحقات المتجر', en: 'Store net entitlement' },
});
