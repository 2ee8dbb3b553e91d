/*
 * Gives the list of saved policy versions, and the details of a selected one, their Arabic and
 * English wording.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * The version label keeps a space at its end so that the number can follow it directly.
 */
export const historyCopy = copyByLanguage({
  title: { ar: 'سجل الإصدارات الفعلي', en: 'Saved version history' },
  empty: { ar: 'لا توجد إصدارات محفوظة في هذا النطاق.', en: 'No saved versions in this scope.' },
  version: { ar: 'الإصدار ', en: 'Version ' },
  older: { ar: 'إصدارات أقدم', en: 'Older versions' },
  loading: { ar: 'جارٍ التحميل…', en: 'Loading…' },
  savedAt: { ar: 'حُفظ في', en: 'Saved at' },
  actor: { ar: 'الفاعل', en: 'Actor' },
  checksum: { ar: 'بصمة الإصدار', en: 'Version checksum' },
  routes: { ar: 'مسارات المناطق في الإصدار المحدد', en: 'Area routes in the selected version' },
  origin: { ar: 'منطقة الانطلاق', en: 'Origin area' },
  destination: { ar: 'منطقة الوصول', en: 'Destination area' },
});
