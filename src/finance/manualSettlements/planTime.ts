import { normalizedNumericInput, readDay } from '@/ui/input/digits';

const twoDigits = (part: number) => String(part).padStart(2, '0');

const dayOf = (date: Date) => [date.getFullYear(), twoDigits(date.getMonth() + 1), twoDigits(date.getDate())].join('-');

/** A day on the device's calendar, as "2026-12-31". */
export function dayAfter(now: number, days: number): string {
  const date = new Date(now);
  date.setDate(date.getDate() + days);
  return dayOf(date);
}

/** Reads a time of day such as "18:00". */
export function readTime(typed: string): string | undefined {
  const time = normalizedNumericInput(typed);
  return /^([01]\d|2[0-3]):[0-5]\d$/.test(time) ? time : undefined;
}

/**
 * A day and time typed in the phone's time zone, as UTC text. Undefined when there is no such moment or it has passed.
 */
export function planTime(typedDay: string, typedTime: string, now: number): string | undefined {
  const [day, time] = [readDay(typedDay), readTime(typedTime)];
  if (!day || !time) return undefined;
  const moment = new Date(`${day}T${time}:00`);
  return moment.getTime() > now ? moment.toISOString() : undefined;
}
