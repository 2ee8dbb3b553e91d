import type { Language } from '@/core/market';
import { moneyOfMajor, readMinor } from '@/core/money';
import { formatMoney, formatMoneyChange } from './formatMoney';

// For records that hold an amount and its currency apart. What is new takes `Money` and `formatMoney`.

export type MinorAmount = string;

export function formatMinorMoney(amount: MinorAmount | null | undefined, currency: string, language: Language): string {
  return formatMoney(readMinor(amount, currency), language);
}

export function formatMinorDifference(amount: MinorAmount, currency: string, language: Language): string {
  return formatMoneyChange(readMinor(amount, currency), language);
}

export function formatMajorMoney(amount: number | null | undefined, currency: string, language: Language): string {
  return formatMoney(moneyOfMajor(amount, currency), language);
}

export const formatCurrencyDisplay = formatMajorMoney;
