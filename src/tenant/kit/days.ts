import { readDay } from '@/ui/input/digits';

/** The first and the last day of a period. */
export type Days = { from: string; to: string };

/** The typed days in Latin digits, or undefined while they are no valid period. */
export function readDays(typed: Days): Days | undefined {
  const [from, to] = [readDay(typed.from), readDay(typed.to)];
  return from && to && from <= to ? { from, to } : undefined;
}
