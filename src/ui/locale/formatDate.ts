import type { Language } from '@/core/market';
import { marketDay } from '@/core/marketDay';
import { localeDateTag } from './locale';

const date = { day: 'numeric', month: 'short', year: 'numeric' } satisfies Intl.DateTimeFormatOptions;
const time = { hour: 'numeric', minute: '2-digit' } satisfies Intl.DateTimeFormatOptions;

const toTheSecond = { hour: '2-digit', minute: '2-digit', second: '2-digit' } satisfies Intl.DateTimeFormatOptions;

const looks = {
  date,
  time,
  dateAndTime: { ...date, ...time },
  dayAndMonth: { day: 'numeric', month: 'short' },
  dayAndTime: { day: '2-digit', month: 'short', hour: '2-digit', minute: '2-digit' },
  month: { month: 'long', year: 'numeric' },
  weekday: { weekday: 'short' },
  toTheSecond,
  dateToTheSecond: { ...date, ...toTheSecond },
} satisfies Record<string, Intl.DateTimeFormatOptions>;

type DateLook = keyof typeof looks;

// Creating a formatter is slow, and lists show a date in every row.
const formatters = new Map<string, Intl.DateTimeFormat>();

function formatterOf(look: DateLook, language: Language): Intl.DateTimeFormat {
  const key = `${look} ${language}`;
  const known = formatters.get(key);
  if (known) return known;
  const formatter = new Intl.DateTimeFormat(localeDateTag(language), looks[look]);
  formatters.set(key, formatter);
  return formatter;
}

/**
 * Formats a date or a time in the phone's time zone. Returns an empty text for a missing or invalid date. A line never
 * ends inside the date or inside the time, only between the two or before the year.
 */
export function formatDate(moment: Date | string | number | null | undefined, look: DateLook, language: Language) {
  const at = new Date(moment ?? Number.NaN);
  if (Number.isNaN(at.getTime())) return '';
  return (
    formatterOf(look, language)
      .format(at)
      // Android 8 to 11 puts no comma between an Arabic date and its time. Year and time would change places.
      .replace(/(?<![,،]) (?=\d+:)/, '، ')
      .replace(/(?<![,،]) (?!\d{4})/g, '\u00a0')
  );
}

/**
 * Formats the day in the market on which a moment falls, wherever the phone is. Business periods consist of such days:
 * otherwise store and operator would name different ones for the same money.
 */
export function formatMarketDay(moment: string | null | undefined, language: Language): string {
  const isMoment = !Number.isNaN(Date.parse(moment ?? ''));
  return isMoment ? formatDate(`${marketDay(moment ?? '')}T00:00:00`, 'date', language) : '';
}
