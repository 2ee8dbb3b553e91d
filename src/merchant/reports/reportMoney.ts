import { currencyMinorUnitDigits, isPound, type Language } from '@/core/market';
import { localeNumberTag } from '@/ui/locale/locale';
import { formatMinorMoney, type MinorAmount, remembered } from '@/ui/money/money';

/** An amount to its last digit, with the code of its currency: a report may hold the dollars of several countries. */
export function formatMerchantMinor(amount: MinorAmount, currency: string, language: Language): string {
  if (isPound(currency)) return formatMinorMoney(amount, currency, language);
  const decimals = currencyMinorUnitDigits(currency);
  const digits = amount.padStart(decimals + 1, '0');
  const point = digits.length - decimals;
  const whole = digits.slice(0, point).replace(/\B(?=(\d{3})+$)/g, ',');
  // The platform would round the longest amounts, so it only shows what belongs around the digits.
  return sampleOf(currency, language)
    .map(({ type, value }) => (type === 'integer' ? whole : type === 'fraction' ? digits.slice(point) : value))
    .join('');
}

const sampleOf = remembered((currency: string, language: string) =>
  new Intl.NumberFormat(localeNumberTag(language), {
    style: 'currency',
    currency,
    currencyDisplay: 'code',
  }).formatToParts(1),
);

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
