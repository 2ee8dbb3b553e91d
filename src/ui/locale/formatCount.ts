import type { Language } from '@/core/market';
import { localeNumberTag } from './locale';

const counts: Record<Language, Intl.NumberFormat> = {
  ar: new Intl.NumberFormat(localeNumberTag('ar')),
  en: new Intl.NumberFormat(localeNumberTag('en')),
};

/** How many there are of something, for badges and captions. */
export function formatCount(count: number, language: Language): string {
  return counts[language].format(count);
}
