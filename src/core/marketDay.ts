// The market's time zone has no daylight saving time. Business days follow it wherever the phone is.
export const MARKET_OFFSET = '+03:00';
const OFFSET_MS = 3 * 60 * 60_000;

const dayOf = (time: number) => new Date(time).toISOString().slice(0, 10);

/** Day and time in the market at a moment, such as "2026-08-02 14:30". */
export function marketTime(moment: string | number): string {
  return new Date(new Date(moment).getTime() + OFFSET_MS).toISOString().slice(0, 16).replace('T', ' ');
}

/** The date in the market at a moment, such as "2026-08-02". */
export function marketDay(moment: string | number): string {
  return dayOf(new Date(moment).getTime() + OFFSET_MS);
}

/** Whether the text is a date that exists. `Date` alone would accept the 31st of April as the 1st of May. */
export function isDay(text: string): boolean {
  const midnight = new Date(`${text}T00:00:00.000Z`);
  return /^\d{4}-\d{2}-\d{2}$/.test(text) && !Number.isNaN(midnight.getTime()) && dayOf(midnight.getTime()) === text;
}
