import type { Language } from '@/core/market';
import { localeNumberTag } from './locale';

const formatters: Partial<Record<Language, Intl.NumberFormat>> = {};

/** Formats a number of things, for badges and labels. */
export function formatCount(count: number, language: Language): string {
  // Small numbers look the same in both languages. Creating a formatter takes a phone a long time.
  if (Number.isInteger(count) && count >= 0 && count < 1000) return String(count);
  formatters[language] ??= new Intl.NumberFormat(localeNumberTag(language));
  return formatters[language].format(count);
}
