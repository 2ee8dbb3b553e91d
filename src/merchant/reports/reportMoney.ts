import type { Language } from '@/core/market';
import type { Money } from '@/core/money';
import { formatMoneyWithCode } from '@/ui/money/formatMoney';

/** Formatted amounts, one line per currency. Amounts in different currencies are never added up. */
export function formatMerchantReportAmounts(amounts: Money[], language: Language): string {
  return amounts.map((amount) => formatMoneyWithCode(amount, language)).join('\n') || '-';
}
