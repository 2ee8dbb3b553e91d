import { isDay, MARKET_OFFSET } from '@/core/marketDay';

export const dashboardRanges = ['24h', '7d', '30d', '3m', '6m', '1y', 'custom'] as const;
export type DashboardRange = (typeof dashboardRanges)[number];

/** Period of the dashboard's earnings. */
export type MerchantDashboardPeriod = {
  range: DashboardRange;
  /** First and last moment of a custom period, in UTC. */
  from?: string;
  to?: string;
};

const MAX_PERIOD_MS = 366 * 24 * 60 * 60_000;

/**
 * The period from the start of one day ("2026-08-02") to the end of another, in the market's time zone. Null if the
 * days are invalid, in the wrong order or more than 366 days apart.
 */
export function customDashboardPeriod(fromDay: string, toDay: string): MerchantDashboardPeriod | null {
  if (!isDay(fromDay) || !isDay(toDay)) return null;
  const { from, to } = wholeDays(fromDay, toDay);
  const length = Date.parse(to) - Date.parse(from);
  if (length < 0 || length > MAX_PERIOD_MS) return null;
  return { range: 'custom', from, to };
}

/** The first and the last moment of these days, in UTC. */
export const wholeDays = (fromDay: string, toDay: string) => ({
  from: new Date(`${fromDay}T00:00:00.000${MARKET_OFFSET}`).toISOString(),
  to: new Date(`${toDay}T23:59:59.999${MARKET_OFFSET}`).toISOString(),
});

/** Query parameters for the period. */
export function dashboardPeriodQuery({ range, from, to }: MerchantDashboardPeriod) {
  return range === 'custom' && from && to ? { range, from, to } : { range };
}
