import type { Language } from '@/core/market';
import { currencyFractionDigits, isPound, type Money } from '@/core/money';
import { remembered } from '@/core/remembered';
import { isolated } from '../locale/locale';

/** A missing or unreadable amount is shown as a dash, never as 0. */
type Amount = Money | null | undefined;

/**
 * Usual format of an amount: "1,235 SYP" in whole pounds, "$1,234.50" in other currencies. It never wraps onto two
 * lines.
 */
export function formatMoney(amount: Amount, language: Language): string {
  return amount ? withSymbol(signOf(amount), usualNumber(amount, language), amount.currency, language) : '-';
}

/** Formats a difference in price, with a plus sign if it adds to the price. */
export function formatMoneyChange(amount: Amount, language: Language): string {
  return amount ? withSymbol(signOf(amount, '+'), usualNumber(amount, language), amount.currency, language) : '-';
}

/** Shows hundredths of a pound, for transfers that have to match to the last digit: "1,500.50 SYP", "$25". */
export function formatExactMoney(amount: Amount, language: Language): string {
  if (!amount) return '—';
  const { whole, fraction } = partsOf(amount);
  const number = grouped(whole, language) + (/[1-9]/.test(fraction) ? `.${fraction}` : '');
  return withSymbol(signOf(amount), number, amount.currency, language);
}

/** Shows the currency code, for reports that may hold the dollars of several countries: "USD 1,234.50". */
export function formatMoneyWithCode(amount: Amount, language: Language): string {
  if (!amount || isPound(amount.currency)) return formatMoney(amount, language);
  const number = signOf(amount) + usualNumber(amount, language);
  return language === 'ar' ? arabicLabel(number, amount.currency) : `${amount.currency}\u00a0${number}`;
}

const signOf = ({ minor }: Money, plus = '') => (minor < 0n ? '-' : plus);

/** Rounds pounds to whole ones, halves upwards. */
function usualNumber(amount: Money, language: Language): string {
  const { magnitude, whole, fraction } = partsOf(amount);
  if (isPound(amount.currency)) return grouped((magnitude + 50n) / 100n, language);
  return grouped(whole, language) + (fraction && `.${fraction}`);
}

function partsOf({ minor, currency }: Money) {
  const magnitude = minor < 0n ? -minor : minor;
  const digits = currencyFractionDigits(currency);
  const scale = 10n ** BigInt(digits);
  const fraction = digits > 0 ? String(magnitude % scale).padStart(digits, '0') : '';
  return { magnitude, whole: magnitude / scale, fraction };
}

/** Groups the digits by thousands. In Arabic, numbers beyond the safe integers have another separator. */
function grouped(whole: bigint, language: Language): string {
  const separator = language === 'ar' && whole > Number.MAX_SAFE_INTEGER ? '\u066c' : ',';
  return String(whole).replace(/\B(?=(\d{3})+$)/g, separator);
}

function withSymbol(sign: string, number: string, currency: string, language: Language): string {
  if (isPound(currency)) {
    return language === 'ar' ? arabicLabel(sign + number, 'ل.س') : isolated(`${sign}${number}\u00a0SYP`, 'ltr');
  }
  const symbol = symbolOf(currency);
  if (symbol === undefined) {
    return language === 'ar' ? arabicLabel(sign + number, currency) : `${sign}${number}\u00a0${currency}`;
  }
  return language === 'ar' ? isolated(sign + symbol + number, 'ltr') : sign + symbol + number;
}

function arabicLabel(number: string, name: string): string {
  return isolated(`${isolated(number, 'ltr')}\u00a0${name}`, 'rtl');
}

/**
 * Symbol of a currency, or undefined for an invalid code. Intl throws for those, and one damaged record must not break
 * a whole screen.
 */
const symbolOf = remembered((currency: string) => {
  try {
    return new Intl.NumberFormat('en-US', { style: 'currency', currency, currencyDisplay: 'narrowSymbol' })
      .formatToParts(0)
      .find(({ type }) => type === 'currency')?.value;
  } catch {
    return undefined;
  }
});
