import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';
import { copyFor } from '../orders/orderList.copy';

const labels = copyByLanguage({
  '24h': { ar: '24 س', en: '24h' },
  '48h': { ar: '48 س', en: '48h' },
  '7d': { ar: '7 أيام', en: '7 days' },
  '1m': { ar: 'شهر', en: '1 month' },
  '3m': { ar: '3 أشهر', en: '3 months' },
  '6m': { ar: '6 أشهر', en: '6 months' },
  '1y': { ar: 'سنة', en: '1 year' },
});

type DashboardRangePreset = keyof typeof labels.en;
export const dashboardPresets = Object.keys(labels.en) as DashboardRangePreset[];

export function dashboardRangeLabel(preset: DashboardRangePreset, language: Language): string {
  return labels[language][preset];
}

/**
 * The periods of what waits to be done, whichever one is looked at. An older order is left out, as a forgotten one would
 * wait for ever. Tickets have the period with which their desk opens.
 */
export const currentPeriods = { orders: '7d', tickets: '30d' } as const;

export function currentPeriodNames(language: Language) {
  const { dateRangeLabels } = copyFor(language);
  return { orders: dateRangeLabels[currentPeriods.orders], tickets: dateRangeLabels[currentPeriods.tickets] };
}

/** Start and end as ISO 8601 texts, both inclusive. */
export type DashboardCustomRange = { from: string; to: string };

export type DashboardRange = DashboardRangePreset | DashboardCustomRange;

export function validCustomDateRange({ from, to }: DashboardCustomRange): boolean {
  return Date.parse(from) <= Date.parse(to);
}

/** Start of a range: the same time so many hours, days, months or years ago in the calendar. */
export function getRangeCutoff(preset: DashboardRangePreset, now: number): Date {
  const start = new Date(now);
  const count = Number.parseInt(preset, 10);
  if (preset.endsWith('h')) start.setHours(start.getHours() - count);
  if (preset.endsWith('d')) start.setDate(start.getDate() - count);
  if (preset.endsWith('m')) start.setMonth(start.getMonth() - count);
  if (preset.endsWith('y')) start.setFullYear(start.getFullYear() - count);
  return start;
}

/** Start and end of a range. A preset has no end, so that the next new order is included. */
export function boundsOf(range: DashboardRange, now: number): { start: Date; end?: Date } {
  if (typeof range === 'string') return { start: getRangeCutoff(range, now) };
  return { start: new Date(range.from), end: new Date(range.to) };
}
