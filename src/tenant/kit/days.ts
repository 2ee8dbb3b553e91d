import { isDay } from '@/core/marketDay';
import { toLatinDigits } from '@/ui/input/digits';

/** The first and the last day of a period. */
export type Days = { from: string; to: string };

/** As typed, in any digits. Nothing while they make no period. */
export function readDays(typed: Days): Days | undefined {
  const [from, to] = [typed.from, typed.to].map((day) => toLatinDigits(day).trim()) as [string, string];
  return isDay(from) && isDay(to) && from <= to ? { from, to } : undefined;
}
