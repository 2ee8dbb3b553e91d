import { financeCurrency } from '@/core/coercion';
import { minorDigits } from '@/core/money';

// What somebody is paid is never guessed: one amount or currency that is not stated exactly fails the whole answer.

export function requireFinanceCurrency(value: unknown): string {
  const currency = financeCurrency(value);
  if (currency === null) throw new Error('FINANCE_CURRENCY_UNAVAILABLE');
  return currency;
}

export function requireFinanceAmount(value: unknown): number {
  if (!isFiniteNumber(value)) throw new Error('FINANCE_AMOUNT_UNAVAILABLE');
  return value;
}

export function requireFinanceMinor(value: unknown): number {
  if (!isFiniteNumber(value) || !Number.isSafeInteger(value)) throw new Error('FINANCE_MINOR_UNAVAILABLE');
  return value;
}

export function financeMinorToMajor(minor: unknown, currency: unknown): number {
  const amount = requireFinanceMinor(minor);
  return amount / 10 ** minorDigits(requireFinanceCurrency(currency));
}

export function isFiniteNumber(value: unknown): value is number {
  return Number.isFinite(value);
}
