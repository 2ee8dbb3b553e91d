/*
 * Holds the Arabic and English texts of the earnings page, which picks one language and reads the
 * texts by key.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * Some keys are not read by their written name: the link list of the earnings page looks up
 * `payout`, `bills` and `statements` through a variable. The tests find parts of the page by the
 * English wording, such as "Recent deliveries", so a change of text can fail them.
 */
export const earningsCopy = copyByLanguage({
  title: { ar: 'أرباح التوصيل', en: 'Delivery earnings' },
  subtitle: { ar: 'الأرباح المرحّلة ووقت الدفع', en: 'Posted earnings and payout timing' },
  hero: { ar: 'الأرباح المرحّلة', en: 'Posted earnings' },
  deliveries: { ar: 'عمليات توصيل مكتملة', en: 'completed deliveries' },
  pending: { ar: 'قيد الانتظار', en: 'Pending' },
  notReceived: { ar: 'أرباح لم تستلمها بعد', en: 'Earned, not yet received' },
  settled: { ar: 'تمت التسوية', en: 'Settled' },
  recent: { ar: 'آخر التوصيلات', en: 'Recent deliveries' },
  viewAll: { ar: 'عرض الكل', en: 'View all' },
  missingBody: { ar: 'أرسل مرجع التوصيل لفريق الدعم.', en: 'Send the delivery reference to Support.' },
  breakdown: { ar: 'التفصيل حسب التينانت', en: 'Tenant breakdown' },
  statements: { ar: 'الكشوف', en: 'Statements' },
  tools: { ar: 'الحساب المالي والدفع', en: 'Financial account & payouts' },
  payout: { ar: 'وجهة الدفع', en: 'Payout destination' },
  bills: { ar: 'الفواتير', en: 'Bills' },
  noRows: { ar: 'لا توجد سجلات مرحّلة حالياً.', en: 'No posted records are available yet.' },
  failed: { ar: 'تعذر تحميل الأرباح', en: 'Earnings could not be loaded' },
});
