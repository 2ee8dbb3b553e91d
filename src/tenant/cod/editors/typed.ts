import { normalizedNumericInput, readMinorAmount } from '@/ui/input/digits';
import type { CodCurrency } from '../cashNetwork';

/** What people type and the schemas cannot take: they refuse it, and the form says so. */
const UNREADABLE = Number.NaN;

/** Of both currencies, a hundredth is the smallest unit. */
export function typedMinor(text: string): number {
  return Number(readMinorAmount(text, 2) ?? UNREADABLE);
}

/** Only what was filled in. */
export function typedByCurrency(texts: Record<CodCurrency, string>, currencies: readonly CodCurrency[]) {
  const filled = currencies.filter((currency) => texts[currency].trim() !== '');
  return Object.fromEntries(filled.map((currency) => [currency, typedMinor(texts[currency])]));
}

/** 1250 as 12.50. */
export function minorText(minor: bigint | undefined): string {
  return minor === undefined ? '' : `${minor / 100n}.${String(minor % 100n).padStart(2, '0')}`;
}

/** As copied from a map. Nothing for an empty field. */
export function typedCoordinate(text: string): number | null {
  const typed = normalizedNumericInput(text).replace(/[,\u066B]/, '.');
  if (typed === '') return null;
  return /^-?\d+(\.\d+)?$/.test(typed) ? Number(typed) : UNREADABLE;
}
