import type { Language } from '@/core/market';

const sentence: Record<Language, string> = {
  ar: 'تعذّر تحديث البيانات. تحقّق من الاتصال ثم حاول مجددًا.',
  en: 'Could not refresh the data. Check your connection and try again.',
};

/** The sentence for a read that has failed. */
export function queryErrorCopy(language: Language): string {
  return sentence[language];
}
