// The market's clocks are never changed, and a day of business is the market's, wherever the phone is.
export const MARKET_OFFSET = '+03:00';
const OFFSET_MS = 3 * 60 * 60_000;

const dayOf = (time: number) => new Date(time).toISOString().slice(0, 10);

/** The day that it is in the market at a moment: "2026-08-02". */
export function marketDay(moment: string | number): string {
  return dayOf(new Date(moment).getTime() + OFFSET_MS);
}

/** Dates roll on: the 31st of April would be the 1st of May. */
export function isDay(text: string): boolean {
  const midnight = new Date(`${text}T00:00:00.000Z`);
  return /^\d{4}-\d{2}-\d{2}$/.test(text) && !Number.isNaN(midnight.getTime()) && dayOf(midnight.getTime()) === text;
}
