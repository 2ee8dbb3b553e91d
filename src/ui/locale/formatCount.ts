import type { Language } from '@/core/market';
import { localeNumberTag } from './locale';

const formatters: Partial<Record<Language, Intl.NumberFormat>> = {};

/** How many there are of something, for badges and captions. */
export function formatCount(count: number, language: Language): string {
  // Both languages write these alike, and a phone takes long to make a formatter.
  if (Number.isInteger(count) && count >= 0 && count < 1000) return String(count);
  formatters[language] ??= new Intl.NumberFormat(localeNumberTag(language));
  return formatters[language].format(count);
}
