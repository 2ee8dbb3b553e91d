import type { Language } from '@/core/market';
import { isPound, type Money, minorDigits, money } from '@/core/money';
import { readMinorAmount } from '@/ui/input/digits';
import { formatExactMoney, formatMoney } from '@/ui/money/formatMoney';

// Money that people send each other by hand, outside any payment provider. It is compared with what has arrived, so it is
// read and shown to the last hundredth of a pound.

export const manualCurrencies = ['SYP', 'USD'] as const;
export type ManualCurrency = (typeof manualCurrencies)[number];

const isManualCurrency = (code: string): code is ManualCurrency => manualCurrencies.some((one) => one === code);

/** The most that the server takes. */
const MOST_DIGITS = 18;

/** A typed amount above zero. Nothing for one that cannot be read exactly, and for any other currency. */
export function parseManualAmount(text: string, currency: string): Money | undefined {
  const minor = isManualCurrency(currency) ? readMinorAmount(text, minorDigits(currency)) : undefined;
  return minor && minor !== '0' && minor.length <= MOST_DIGITS ? money(BigInt(minor), currency) : undefined;
}

export function manualAmountLabel(amount: Money | undefined, language: Language): string {
  return amount && isPound(amount.currency) ? formatExactMoney(amount, language) : formatMoney(amount, language);
}

/** One line as the server keeps it. Nothing for a text that is too long, or that could pass for markup. */
export function plainLine(typed: string, longest: number): string | undefined {
  const line = typed
    .normalize('NFC')
    .replace(/[\r\n\t]+/g, ' ')
    .trim();
  return line.length <= longest && !/[<>\p{Cc}]/u.test(line) ? line : undefined;
}

/** What has been decided about money has to be explained. */
export const SHORTEST_REASON = 8;
export const LONGEST_REASON = 500;

export function readReason(typed: string): string | undefined {
  const reason = plainLine(typed, LONGEST_REASON);
  return reason && reason.length >= SHORTEST_REASON ? reason : undefined;
}
