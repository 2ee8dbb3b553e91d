import type { Language } from '@/core/market';

const sentence: Record<Language, string> = {
  ar: 'تعذّر تحديث البيانات. تحقّق من الاتصال ثم حاول مجددًا.',
  en: 'Could not refresh the data. Check your connection and try again.',
};

/** What a screen says when its read has failed. */
export function queryErrorCopy(language: Language): string {
  return sentence[language];
}
