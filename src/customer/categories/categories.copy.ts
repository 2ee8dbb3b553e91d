/*
 * Holds the words of the category screen in Arabic and English, from which copyFor picks those of
 * one language.
 */
import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * A change of `emptyBody` shows in two places, with the empty grid and with a failed load. The
 * screen's tests look up some of these words literally, such as 'Search a category'.
 */
const copy = copyByLanguage({
  title: { ar: 'الفئات', en: 'Categories' },
  subtitle: {
    ar: 'اختر فئة لاكتشاف المتاجر المتاحة لك.',
    en: 'Choose a category to discover stores available to you.',
  },
  search: { ar: 'ابحث عن فئة', en: 'Search a category' },
  emptyTitle: { ar: 'لا توجد فئات متاحة الآن', en: 'No categories are available right now' },
  emptyBody: {
    ar: 'ستظهر الفئات هنا عند توفرها في منطقتك.',
    en: 'Categories will appear here when they are available in your area.',
  },
  stores: { ar: 'متاجر', en: 'stores' },
  errorTitle: { ar: 'تعذر تحميل الفئات', en: 'Unable to load categories' },
  retry: { ar: 'إعادة المحاولة', en: 'Try again' },
});

export function copyFor(language: Language) {
  return copy[language];
}
