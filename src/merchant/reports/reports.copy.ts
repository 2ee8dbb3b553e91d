/*
 * Holds the Arabic and English texts for the state of a report and for the periods it can cover.
 * Both tables go through `copyByLanguage`, so the two languages of a text stand side by side here.
 */
import { copyByLanguage } from '@/ui/language/copyTable';
import type { ReportPeriod } from './merchantReports';

/** Texts that analytics, reports and tracking share. */
export const merchantReportStatusCopy = copyByLanguage({
  error: {
    ar: 'تعذر تحديث التقرير. لا تُعرض البيانات القديمة كقيم حالية.',
    en: 'The report could not be refreshed. Previous data is not shown as current.',
  },
  stale: {
    ar: 'تعذر التحديث. تظهر آخر بيانات متاحة.',
    en: 'Refresh unavailable. Showing the last available data.',
  },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
  readAt: { ar: 'آخر تحديث', en: 'Last updated' },
  period: { ar: 'الفترة الزمنية', en: 'Reporting period' },
});

/**
 * Keyed by the values of `ReportPeriod`, so a period is itself the key to its name.
 */
export const reportPeriodCopy = copyByLanguage<ReportPeriod>({
  '7d': { ar: '7 أيام', en: '7 days' },
  '30d': { ar: '30 يومًا', en: '30 days' },
  '90d': { ar: '90 يومًا', en: '90 days' },
  '365d': { ar: 'سنة', en: '1 year' },
});
