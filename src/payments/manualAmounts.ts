import type { Language } from '@/core/market';
import { currencyFractionDigits, isPound, type Money, money } from '@/core/money';
import { normalizedNumericInput, readMinorAmount } from '@/ui/input/digits';
import { formatExactMoney, formatMoney } from '@/ui/money/formatMoney';

// Amounts that people send each other by hand, outside any payment provider. They are compared with what has arrived,
// so they are read and shown to the last hundredth of a pound.

export const manualCurrencies = ['SYP', 'USD'] as const;
export type ManualCurrency = (typeof manualCurrencies)[number];

const isManualCurrency = (code: string): code is ManualCurrency => manualCurrencies.some((one) => one === code);

/** Most digits, in minor units, of an amount that the server accepts. */
const MOST_DIGITS = 18;

/** Reads a typed amount above zero. Undefined when it cannot be read exactly, and for other currencies. */
export function parseManualAmount(text: string, currency: string): Money | undefined {
  const minor = isManualCurrency(currency) ? readMinorAmount(text, currencyFractionDigits(currency)) : undefined;
  return minor && minor !== '0' && minor.length <= MOST_DIGITS ? money(BigInt(minor), currency) : undefined;
}

export function manualAmountLabel(amount: Money | undefined, language: Language): string {
  return amount && isPound(amount.currency) ? formatExactMoney(amount, language) : formatMoney(amount, language);
}

/** The text as one line. Undefined when the server would refuse it: too long, or with signs that could be markup. */
export function plainLine(typed: string, longest: number): string | undefined {
  const line = typed
    .normalize('NFC')
    .replace(/[\r\n\t]+/g, ' ')
    .trim();
  return line.length <= longest && !/[<>\p{Cc}]/u.test(line) ? line : undefined;
}

/** Whether a bank or a wallet reads both as one number. Blanks and invisible marks come and go when it is copied. */
export function isSameAccountNumber(one: string, other: string): boolean {
  const numberOf = (text: string) => normalizedNumericInput(text).replace(/\s/g, '');
  return numberOf(one) === numberOf(other);
}

/** Length of the reason that has to be given for a decision about money. */
export const SHORTEST_REASON = 8;
export const LONGEST_REASON = 500;

export function readReason(typed: string): string | undefined {
  const reason = plainLine(typed, LONGEST_REASON);
  return reason && reason.length >= SHORTEST_REASON ? reason : undefined;
}
