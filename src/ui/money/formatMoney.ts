import type { Language } from '@/core/market';
import { isPound, type Money, minorDigits } from '@/core/money';
import { remembered } from '@/core/remembered';
import { isolated } from '../locale/locale';

/** An amount that is missing or could not be read is a dash, never 0. */
type Shown = Money | null | undefined;

/** How amounts read everywhere: "1,235 SYP" in whole pounds, "$1,234.50" in other currencies. They stay on one line. */
export function formatMoney(amount: Shown, language: Language): string {
  return amount ? withSymbol(signOf(amount), usualNumber(amount, language), amount.currency, language) : '-';
}

/** What comes on top of another amount has a plus. */
export function formatMoneyChange(amount: Shown, language: Language): string {
  return amount ? withSymbol(signOf(amount, '+'), usualNumber(amount, language), amount.currency, language) : '-';
}

/** To the last hundredth of a pound, for transfers that are counted exactly as they arrive: "1,500.50 SYP", "$25". */
export function formatExactMoney(amount: Shown, language: Language): string {
  if (!amount) return '—';
  const { whole, fraction } = partsOf(amount);
  const number = grouped(whole, language) + (/[1-9]/.test(fraction) ? `.${fraction}` : '');
  return withSymbol(signOf(amount), number, amount.currency, language);
}

/** With the code of the currency, for reports that may hold the dollars of several countries: "USD 1,234.50". */
export function formatMoneyWithCode(amount: Shown, language: Language): string {
  if (!amount || isPound(amount.currency)) return formatMoney(amount, language);
  const number = signOf(amount) + usualNumber(amount, language);
  return language === 'ar' ? arabicLabel(number, amount.currency) : `${amount.currency}\u00a0${number}`;
}

/** Whether a text is an amount with its currency and nothing else: it then belongs on one line, with `fits`. */
export const isAmount = (text: string): boolean => text.includes('\u00a0') && !text.includes(' ');

const signOf = ({ minor }: Money, plus = '') => (minor < 0n ? '-' : plus);

/** Halves of a pound are rounded up. */
function usualNumber(amount: Money, language: Language): string {
  const { magnitude, whole, fraction } = partsOf(amount);
  if (isPound(amount.currency)) return grouped((magnitude + 50n) / 100n, language);
  return grouped(whole, language) + (fraction && `.${fraction}`);
}

function partsOf({ minor, currency }: Money) {
  const magnitude = minor < 0n ? -minor : minor;
  const digits = minorDigits(currency);
  const scale = 10n ** BigInt(digits);
  const fraction = digits > 0 ? String(magnitude % scale).padStart(digits, '0') : '';
  return { magnitude, whole: magnitude / scale, fraction };
}

/** Numbers that are longer than the platform can count have a separator of their own in Arabic. */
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

/** Nothing for a code that the platform refuses: one odd record must not keep a whole screen from being drawn. */
const symbolOf = remembered((currency: string) => {
  try {
    return new Intl.NumberFormat('en-US', { style: 'currency', currency, currencyDisplay: 'narrowSymbol' })
      .formatToParts(0)
      .find(({ type }) => type === 'currency')?.value;
  } catch {
    return undefined;
  }
});
