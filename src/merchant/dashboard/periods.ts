export const dashboardRanges = ['24h', '7d', '30d', '3m', '6m', '1y', 'custom'] as const;
export type DashboardRange = (typeof dashboardRanges)[number];

/** The time that the money figures are about. */
export type MerchantDashboardPeriod = {
  range: DashboardRange;
  /** The first and the last moment of a custom period, in UTC. */
  from?: string;
  to?: string;
};

// The market's clocks are never changed, and a store's day is the market's, wherever the phone is.
const OFFSET = '+03:00';
const OFFSET_MS = 3 * 60 * 60_000;
const LONGEST_MS = 366 * 24 * 60 * 60_000;

/** From the start of one day ("2026-08-02") to the end of another. Nothing when they make no period. */
export function customDashboardPeriod(fromDay: string, toDay: string): MerchantDashboardPeriod | null {
  if (!isDay(fromDay) || !isDay(toDay)) return null;
  const from = new Date(`${fromDay}T00:00:00.000${OFFSET}`);
  const to = new Date(`${toDay}T23:59:59.999${OFFSET}`);
  const length = to.getTime() - from.getTime();
  if (length < 0 || length > LONGEST_MS) return null;
  return { range: 'custom', from: from.toISOString(), to: to.toISOString() };
}

/** Dates roll on: the 31st of April would be the 1st of May. */
function isDay(text: string): boolean {
  const midnight = new Date(`${text}T00:00:00.000Z`);
  return /^\d{4}-\d{2}-\d{2}$/.test(text) && !Number.isNaN(midnight.getTime()) && dayOf(midnight.getTime()) === text;
}

const dayOf = (time: number) => new Date(time).toISOString().slice(0, 10);

/** The day that it is in the market at a moment. */
export function marketDay(moment: string | number): string {
  return dayOf(new Date(moment).getTime() + OFFSET_MS);
}

/** How a request names the period. */
export function dashboardPeriodQuery({ range, from, to }: MerchantDashboardPeriod) {
  return range === 'custom' && from && to ? { range, from, to } : { range };
}
