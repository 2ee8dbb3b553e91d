import type { Language } from '@/core/market';
import { localeNumberTag } from './locale';

/** Made when first used: phones take long for each. */
const formatters = new Map<Language, Intl.NumberFormat>();

/** How many there are of something, for badges and captions. */
export function formatCount(count: number, language: Language): string {
  const formatter = formatters.get(language) ?? new Intl.NumberFormat(localeNumberTag(language));
  formatters.set(language, formatter);
  return formatter.format(count);
}
