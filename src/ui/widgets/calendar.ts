/*
 * Days and times as the device's own time zone has them. Every function gives a new date.
 */

/** Nothing for an empty text or one that names no moment. */
export function readMoment(text: string): Date | undefined {
  const moment = new Date(text);
  return text === '' || Number.isNaN(moment.getTime()) ? undefined : moment;
}

export function toFullMinute(moment: Date): Date {
  const minute = new Date(moment);
  minute.setSeconds(0, 0);
  return minute;
}

/** The first day of the month that lies `months` after the one of the date. */
export function monthFrom(date: Date, months = 0): Date {
  return new Date(date.getFullYear(), date.getMonth() + months, 1);
}

/** The days of a month, after one empty place for each day of the week before the first. The week starts on Sunday. */
export function monthPlaces(month: Date): (number | undefined)[] {
  const length = new Date(month.getFullYear(), month.getMonth() + 1, 0).getDate();
  const days = Array.from({ length }, (_, index) => index + 1);
  return [...Array.from({ length: month.getDay() }, () => undefined), ...days];
}

export function isOnDay(moment: Date, month: Date, day: number): boolean {
  return moment.getDate() === day && monthFrom(moment).getTime() === month.getTime();
}

/** The same time on another day. */
export function onDay(moment: Date, month: Date, day: number): Date {
  return new Date(month.getFullYear(), month.getMonth(), day, moment.getHours(), moment.getMinutes());
}

/** Goes round within the day. */
export function stepHour(moment: Date, step: 1 | -1): Date {
  const stepped = new Date(moment);
  stepped.setHours((moment.getHours() + step + 24) % 24);
  return stepped;
}

/** Goes round within the hour. */
export function stepMinute(moment: Date, step: 1 | -1): Date {
  const stepped = new Date(moment);
  stepped.setMinutes((moment.getMinutes() + step + 60) % 60);
  return stepped;
}
