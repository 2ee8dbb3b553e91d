import type { Language } from '@/core/market';
import { readMinor } from '@/core/money';
import { formatMoneyWithCode } from '@/ui/money/formatMoney';
import type { MinorAmount } from '@/ui/money/money';

export function formatMerchantMinor(amount: MinorAmount, currency: string, language: Language): string {
  return formatMoneyWithCode(readMinor(amount, currency), language);
}

type CurrencyAmounts<Field extends string> = { currencyCode: string } & Record<Field, MinorAmount>;

/** One line for each currency: amounts of different currencies are never added up. */
export function formatMerchantReportAmounts<Field extends string>(
  currencies: CurrencyAmounts<Field>[],
  field: Field,
  language: Language,
): string {
  if (currencies.length === 0) return '-';
  return currencies.map((entry) => formatMerchantMinor(entry[field], entry.currencyCode, language)).join('\n');
}
