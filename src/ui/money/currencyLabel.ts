import type { Language } from '@/core/market';
import { isPound } from '@/core/money';

/** What people call a currency where it stands without an amount. */
export function currencyLabel(currency: string, language: Language): string {
  return language === 'ar' && isPound(currency) ? 'ل.س' : currency;
}
