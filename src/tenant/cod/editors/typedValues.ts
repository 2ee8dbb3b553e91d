import { normalizedNumericInput, readMinorAmount } from '@/ui/input/digits';
import type { CodCurrency } from '../cashNetwork';

/** Result for a text that is not a number. The schemas refuse it, and the form shows an error. */
const UNREADABLE = Number.NaN;

/** The typed amount in hundredths, the smallest unit of both currencies. */
export function decimalToSafeMinor(text: string): number {
  return Number(readMinorAmount(text, 2) ?? UNREADABLE);
}

/** The typed amounts in hundredths. Empty fields are left out. */
export function typedByCurrency(texts: Record<CodCurrency, string>, currencies: readonly CodCurrency[]) {
  const filled = currencies.filter((currency) => texts[currency].trim() !== '');
  return Object.fromEntries(filled.map((currency) => [currency, decimalToSafeMinor(texts[currency])]));
}

/** An amount in hundredths as text for a field: 1250 becomes "12.50". */
export function minorToDecimal(minor: bigint | undefined): string {
  return minor === undefined ? '' : `${minor / 100n}.${String(minor % 100n).padStart(2, '0')}`;
}

/** A latitude or longitude, as copied from a map. Null for an empty field. */
export function typedCoordinate(text: string): number | null {
  const typed = normalizedNumericInput(text).replace(/[,\u066B]/, '.');
  if (typed === '') return null;
  return /^-?\d+(\.\d+)?$/.test(typed) ? Number(typed) : UNREADABLE;
}
