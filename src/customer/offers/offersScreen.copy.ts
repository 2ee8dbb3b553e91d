/*
 * Adds to the loading text a function that words the page position.
 */
import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';

const copy = copyByLanguage({
  loading: { ar: 'جارٍ تحميل العروض', en: 'Loading offers' },
});

/** Texts of the offers tab alone. */
export function offersScreenCopy(language: Language) {
  return {
    ...copy[language],
    // A function, as the numbers stand inside the sentence: (2, 5) gives "Page 2 of 5".
    page: (page: number, pageCount: number) =>
      language === 'ar' ? `صفحة ${page} من ${pageCount}` : `Page ${page} of ${pageCount}`,
  };
}
