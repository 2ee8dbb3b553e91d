/*
 * Date functions for the calendar, in the phone's time zone. They return new dates and never change their arguments.
 */

/** Reads ISO text. Undefined for an empty or invalid text. */
export function readMoment(text: string): Date | undefined {
  const moment = new Date(text);
  return text === '' || Number.isNaN(moment.getTime()) ? undefined : moment;
}

export function toFullMinute(moment: Date): Date {
  const minute = new Date(moment);
  minute.setSeconds(0, 0);
  return minute;
}

/** First day of the month that lies `months` after the month of the date. */
export function monthFrom(date: Date, months = 0): Date {
  return new Date(date.getFullYear(), date.getMonth() + months, 1);
}

/**
 * Days of a month in calendar order. Undefined entries fill the first week, which starts on Sunday, up to the first
 * day.
 */
export function monthPlaces(month: Date): (number | undefined)[] {
  const length = new Date(month.getFullYear(), month.getMonth() + 1, 0).getDate();
  const days = Array.from({ length }, (_, index) => index + 1);
  return [...Array.from({ length: month.getDay() }, () => undefined), ...days];
}

export function isOnDay(moment: Date, month: Date, day: number): boolean {
  return moment.getDate() === day && monthFrom(moment).getTime() === month.getTime();
}

/** The same time of day on another day. */
export function onDay(moment: Date, month: Date, day: number): Date {
  return new Date(month.getFullYear(), month.getMonth(), day, moment.getHours(), moment.getMinutes());
}

/** Changes the hour. After 23 comes 0 of the same day. */
export function stepHour(moment: Date, step: 1 | -1): Date {
  const stepped = new Date(moment);
  stepped.setHours((moment.getHours() + step + 24) % 24);
  return stepped;
}

/** Changes the minute. After 59 comes 0 of the same hour. */
export function stepMinute(moment: Date, step: 1 | -1): Date {
  const stepped = new Date(moment);
  stepped.setMinutes((moment.getMinutes() + step + 60) % 60);
  return stepped;
}
