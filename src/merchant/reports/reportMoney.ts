import type { Language } from '@/core/market';
import type { Money } from '@/core/money';
import { formatMoneyWithCode } from '@/ui/money/formatMoney';

/** One line for each currency: amounts of different currencies are never added up. */
export function currencyLines(amounts: Money[], language: Language): string {
  return amounts.map((amount) => formatMoneyWithCode(amount, language)).join('\n') || '-';
}
