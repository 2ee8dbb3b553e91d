import { toLatinDigits } from '@/ui/input/digits';

const twoDigits = (part: number) => String(part).padStart(2, '0');

const dayOf = (date: Date) => [date.getFullYear(), twoDigits(date.getMonth() + 1), twoDigits(date.getDate())].join('-');

/** A day on the device's calendar, as "2026-12-31". */
export function dayAfter(now: number, days: number): string {
  const date = new Date(now);
  date.setDate(date.getDate() + days);
  return dayOf(date);
}

/** A typed day and time of the device in UTC. Nothing when there is no such moment, or it has passed. */
export function planTime(typedDay: string, typedTime: string, now: number): string | undefined {
  const [day, time] = [typedDay, typedTime].map((typed) => toLatinDigits(typed).trim());
  if (!/^\d{4}-\d{2}-\d{2}T\d{2}:\d{2}$/.test(`${day}T${time}`)) return undefined;
  const moment = new Date(`${day}T${time}:00`);
  // Dates roll on: the 31st of April would be the 1st of May.
  return moment.getTime() > now && dayOf(moment) === day ? moment.toISOString() : undefined;
}
