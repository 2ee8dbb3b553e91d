/*
 * Holds the Arabic and English texts of the store search and hands out those of one language.
 */
import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * Written text by text, so that both translations stand side by side, and read the other way
 * round, by language first. The table is built once, when the module loads.
 */
const copy = copyByLanguage({
  title: { ar: 'استكشاف المتاجر', en: 'Explore stores' },
  subtitle: {
    ar: 'تصفح المتاجر المتاحة وصفِّ النتائج حسب الفئة أو البحث.',
    en: 'Browse available stores and refine the results by category or search.',
  },
  search: { ar: 'ابحث عن متجر أو فئة', en: 'Search for a store or category' },
  all: { ar: 'الكل', en: 'All' },
  filterLabel: { ar: 'تصفية النتائج', en: 'Filter results' },
  countLabel: { ar: 'نتيجة', en: 'results' },
  emptyTitle: { ar: 'لا توجد نتائج مطابقة الآن', en: 'No matching stores right now' },
  emptyBody: { ar: 'جرّب فئة أخرى أو ابحث باسم مختلف.', en: 'Try another category or search term.' },
  errorTitle: { ar: 'تعذّر تحميل المتاجر', en: 'Unable to load stores' },
  offersTitle: { ar: 'العروض المتاحة', en: 'Available offers' },
  offersEmpty: {
    ar: 'لا توجد عروض نشطة في هذه الفئة حاليًا.',
    en: 'There are no active offers in this category right now.',
  },
});

/**
 * Only a lookup, so it is cheap enough to call on each render.
 */
export function copyFor(language: Language) {
  return copy[language];
}
