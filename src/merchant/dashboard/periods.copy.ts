/*
 * Holds the Arabic and English names of the dashboard's ranges and the texts of the dialog that
 * picks one.
 */
import { copyByLanguage } from '@/ui/language/copyTable';
import type { DashboardRange } from './periods';

/**
 * The keys are the values of `dashboardRanges`, from which the dialog builds its chips, so a new
 * range needs its name here.
 */
export const dashboardRangeCopy = copyByLanguage<DashboardRange>({
  '24h': { ar: 'آخر يوم', en: 'Last day' },
  '7d': { ar: 'آخر 7 أيام', en: 'Last 7 days' },
  '30d': { ar: 'شهر', en: '1 month' },
  '3m': { ar: '3 أشهر', en: '3 months' },
  '6m': { ar: '6 أشهر', en: '6 months' },
  '1y': { ar: '12 شهرًا', en: '12 months' },
  custom: { ar: 'فترة مخصصة', en: 'Custom range' },
});

/**
 * `invalid` states the limit of 366 days that `customDashboardPeriod` enforces; change both
 * together. `title` also labels the chips.
 */
export const periodPickerCopy = copyByLanguage({
  change: { ar: 'تغيير فترة الملخص المالي', en: 'Change financial summary period' },
  title: { ar: 'الفترة الزمنية', en: 'Reporting period' },
  note: {
    ar: 'تُحدّث الفترة الملخص المالي ومتوسط قيمة الطلب. تبقى حالات الطلبات الحالية مباشرة.',
    en: 'Updates financial totals and average order value. Current order queues stay live.',
  },
  from: { ar: 'من', en: 'From' },
  to: { ar: 'إلى', en: 'To' },
  bothDays: { ar: 'توقيت سوريا · يشمل يوم البداية والنهاية', en: 'Devid time · includes both selected dates' },
  invalid: { ar: 'اختر فترة صحيحة لا تتجاوز 366 يومًا.', en: 'Select a valid range of up to 366 days.' },
  apply: { ar: 'تطبيق الفترة', en: 'Apply period' },
});
