import { isDay } from '@/core/marketDay';
import { normalizedNumericInput } from '@/ui/input/digits';

const twoDigits = (part: number) => String(part).padStart(2, '0');

const dayOf = (date: Date) => [date.getFullYear(), twoDigits(date.getMonth() + 1), twoDigits(date.getDate())].join('-');

/** A day on the device's calendar, as "2026-12-31". */
export function dayAfter(now: number, days: number): string {
  const date = new Date(now);
  date.setDate(date.getDate() + days);
  return dayOf(date);
}

/** Whether a typed text is a day that exists, such as "2026-12-31". */
export const isTypedDay = (typed: string) => isDay(normalizedNumericInput(typed));

/** Whether a typed text is a time of day, such as "18:00". */
export const isTypedTime = (typed: string) => /^([01]\d|2[0-3]):[0-5]\d$/.test(normalizedNumericInput(typed));

/**
 * A day and time typed in the phone's time zone, as UTC text. Undefined when there is no such moment or it has passed.
 */
export function planTime(typedDay: string, typedTime: string, now: number): string | undefined {
  if (!isTypedDay(typedDay) || !isTypedTime(typedTime)) return undefined;
  const moment = new Date(`${normalizedNumericInput(typedDay)}T${normalizedNumericInput(typedTime)}:00`);
  return moment.getTime() > now ? moment.toISOString() : undefined;
}
