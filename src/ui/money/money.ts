import { currencyDisplayDigits, currencyMinorUnitDigits, isPound } from '@/core/market';
import { isolated, localeNumberTag } from '../locale/locale';

/** An exact amount in the minor units of its currency, written as a whole number of any length. */
export type MinorAmount = string;

/** Exact at any size; what is not a whole number counts as zero. */
export function formatMinorMoney(amount: MinorAmount | null | undefined, currency: string, language: string): string {
  return minorText(readMinor(amount), currency, language);
}

/** With `negate`, an entry that takes money away shows its amount below zero, however the record has it. */
export function formatSignedMinorMoney(
  amount: MinorAmount | null | undefined,
  currency: string,
  language: string,
  negate: boolean,
): string {
  const value = readMinor(amount);
  return minorText(negate && value > 0n ? -value : value, currency, language);
}

/** What comes on top of another amount has a plus. */
export function formatMinorDifference(amount: MinorAmount, currency: string, language: string): string {
  return minorText(readMinor(amount), currency, language, '+');
}

export function formatMajorMoney(amount: number | null | undefined, currency: string, language: string): string {
  if (typeof amount !== 'number' || !Number.isFinite(amount)) return '-';
  if (isPound(currency)) return poundText(amount, language);
  if (language !== 'ar') {
    const format = currencyFormat(localeNumberTag(language), 'narrow', currency);
    return format?.format(amount) ?? plainText(amount, currency, language);
  }
  const symbol = narrowSymbol('en-US', currency);
  if (symbol === undefined) return plainText(amount, currency, language);
  const number = decimalFormat(localeNumberTag(language), displayDigits(currency)).format(Math.abs(amount));
  return isolated((amount < 0 ? '-' : '') + symbol + number, 'ltr');
}

/** As the platform writes the currency, with its own digits and its full symbol. */
export function formatCurrencyDisplay(amount: number, currency: string, language: string): string {
  if (isPound(currency)) return poundText(amount, language);
  const text = currencyFormat(localeNumberTag(language), 'standard', currency)?.format(amount);
  if (text === undefined) return plainText(amount, currency, language);
  return language === 'ar' ? isolated(text, 'ltr') : text;
}

/** The pound's name beside a number that is already written. */
export function formatSypLabel(number: string, language: string): string {
  return language === 'ar' ? arabicLabel(number, 'ل.س') : isolated(`${number} SYP`, 'ltr');
}

export const currencyFractionDigits = remembered((currency: string) => {
  try {
    return currencyMinorUnitDigits(currency);
  } catch {
    return 2;
  }
});

const displayDigits = remembered(currencyDisplayDigits);

function readMinor(amount: MinorAmount | null | undefined): bigint {
  const text = amount?.trim() ?? '';
  return /^[+-]?\d+$/.test(text) ? BigInt(text) : 0n;
}

function minorText(value: bigint, currency: string, language: string, plus = ''): string {
  const sign = value < 0n ? '-' : plus;
  const magnitude = value < 0n ? -value : value;
  if (isPound(currency)) return formatSypLabel(sign + grouped((magnitude + 50n) / 100n, language), language);

  const digits = currencyFractionDigits(currency);
  const scale = BigInt(10 ** digits);
  const fraction = String(magnitude % scale).padStart(digits, '0');
  const point = language === 'fr' ? ',' : '.';
  const number = grouped(magnitude / scale, language) + (digits > 0 ? point + fraction : '');

  const symbol = narrowSymbol(language === 'fr' ? 'fr-BE' : 'en-US', currency);
  if (symbol === undefined) return withCode(sign + number, currency, language);
  if (language === 'ar') return isolated(sign + symbol + number, 'ltr');
  return language === 'fr' ? `${sign}${number} ${symbol}` : sign + symbol + number;
}

/** The platform groups no more than it can count exactly. Longer numbers have a separator of their own in Arabic. */
function grouped(whole: bigint, language: string): string {
  const isLong = whole > Number.MAX_SAFE_INTEGER;
  const separator = language === 'fr' ? '\u202f' : language === 'ar' && isLong ? '\u066c' : ',';
  return String(whole).replace(/\B(?=(\d{3})+$)/g, separator);
}

function poundText(amount: number, language: string): string {
  return formatSypLabel(decimalFormat(localeNumberTag(language), 0).format(amount), language);
}

/** For a code that the platform refuses: one odd record must not keep a whole screen from being drawn. */
function plainText(amount: number, currency: string, language: string): string {
  return withCode(decimalFormat(localeNumberTag(language), 2).format(amount), currency, language);
}

function withCode(number: string, currency: string, language: string): string {
  return language === 'ar' ? arabicLabel(number, currency) : `${number} ${currency}`;
}

function arabicLabel(number: string, name: string): string {
  return isolated(`${isolated(number, 'ltr')} ${name}`, 'rtl');
}

const decimalFormat = remembered(
  (tag: string, digits: number) =>
    new Intl.NumberFormat(tag, { minimumFractionDigits: digits, maximumFractionDigits: digits }),
);

const currencyLook = {
  narrow: { currencyDisplay: 'narrowSymbol', minimumFractionDigits: 2, maximumFractionDigits: 2 },
  standard: {},
} satisfies Record<string, Intl.NumberFormatOptions>;

/** Nothing for a malformed currency code. */
const currencyFormat = remembered((tag: string, look: keyof typeof currencyLook, currency: string) => {
  try {
    return new Intl.NumberFormat(tag, { style: 'currency', currency, ...currencyLook[look] });
  } catch {
    return undefined;
  }
});

export const narrowSymbol = remembered((tag: string, currency: string) => {
  const parts = currencyFormat(tag, 'narrow', currency)?.formatToParts(1);
  return parts && (parts.find((part) => part.type === 'currency')?.value ?? currency);
});

/** A new formatter costs far more than a formatted amount, and a list asks for the same one in every row. */
export function remembered<Question extends (string | number)[], Answer>(ask: (...question: Question) => Answer) {
  const answers = new Map<string, { answer: Answer }>();
  return (...question: Question): Answer => {
    const key = question.join(' ');
    const known = answers.get(key);
    if (known) return known.answer;
    const answer = ask(...question);
    answers.set(key, { answer });
    return answer;
  };
}
