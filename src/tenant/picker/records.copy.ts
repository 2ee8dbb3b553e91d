/*
 * Holds the picker's texts in Arabic and English, for its button, its list and the names of saved
 * places.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * The picker hands the whole table of a language to `GeoChoices`, so keys that it does not read
 * itself, such as `search` and `retry`, are still needed.
 */
export const recordsCopy = copyByLanguage({
  choose: { ar: 'اختيار من السجلات المسندة', en: 'Choose an assigned record' },
  loadingName: { ar: 'جارٍ تحميل الاسم…', en: 'Loading name…' },
  saved: { ar: 'سجل محفوظ — اختر للمراجعة', en: 'Saved record — select to review' },
  savedArea: { ar: 'منطقة محفوظة', en: 'Saved area' },
  unavailable: { ar: 'الموقع غير متاح', en: 'Location unavailable' },
  search: { ar: 'بحث بالاسم', en: 'Search by name' },
  noSelection: { ar: 'كل السجلات / دون تحديد', en: 'All records / no selection' },
  empty: { ar: 'لا توجد سجلات مطابقة ضمن نطاقك.', en: 'No matching records within your scope.' },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
});
