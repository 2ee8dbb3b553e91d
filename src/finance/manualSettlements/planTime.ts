import { toLatinDigits } from '@/ui/input/digits';

const twoDigits = (part: number) => String(part).padStart(2, '0');

const dayOf = (date: Date) => [date.getFullYear(), twoDigits(date.getMonth() + 1), twoDigits(date.getDate())].join('-');

/** A day on the device's calendar, as "2026-12-31". */
export function dayAfter(now: number, days: number): string {
  const date = new Date(now);
  date.setDate(date.getDate() + days);
  return dayOf(date);
}

/**
 * A day and time typed in the phone's time zone, as UTC text. Undefined when there is no such moment or it has passed.
 */
export function planTime(typedDay: string, typedTime: string, now: number): string | undefined {
  const [day, time] = [typedDay, typedTime].map((typed) => toLatinDigits(typed).trim());
  if (!/^\d{4}-\d{2}-\d{2}T\d{2}:\d{2}$/.test(`${day}T${time}`)) return undefined;
  const moment = new Date(`${day}T${time}:00`);
  // `Date` reads 31 April as 1 May instead of refusing it.
  return moment.getTime() > now && dayOf(moment) === day ? moment.toISOString() : undefined;
}
