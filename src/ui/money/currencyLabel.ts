import type { Language } from '@/core/market';
import { isPound } from '@/core/money';

/** Name of a currency that is shown without an amount. */
export function currencyLabel(currency: string, language: Language): string {
  return language === 'ar' && isPound(currency) ? 'ل.س' : currency;
}
