import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';
import type { SupportPeriod } from '../support/supportStats';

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

/** Two moments as ISO 8601 texts. Both belong to it. */
export type DashboardCustomRange = { from: string; to: string };

export type DashboardRange = DashboardRangePreset | DashboardCustomRange;

export function validCustomDateRange({ from, to }: DashboardCustomRange): boolean {
  return Date.parse(from) <= Date.parse(to);
}

function dateWithinRange(timestamp: string, { from, to }: DashboardCustomRange): boolean {
  const at = Date.parse(timestamp);
  return at >= Date.parse(from) && at <= Date.parse(to);
}

/** So many hours, days, months or years ago, as a calendar on the wall counts them. */
export function getRangeCutoff(preset: DashboardRangePreset, now: number): Date {
  const start = new Date(now);
  const count = Number.parseInt(preset, 10);
  if (preset.endsWith('h')) start.setHours(start.getHours() - count);
  if (preset.endsWith('d')) start.setDate(start.getDate() - count);
  if (preset.endsWith('m')) start.setMonth(start.getMonth() - count);
  if (preset.endsWith('y')) start.setFullYear(start.getFullYear() - count);
  return start;
}

/** Tells what lies in a range. A preset has no end, or the order that comes next would lie outside. */
export function rangeTest(range: DashboardRange, now: number): (timestamp: string) => boolean {
  if (typeof range !== 'string') return (timestamp) => dateWithinRange(timestamp, range);
  const start = getRangeCutoff(range, now).getTime();
  return (timestamp) => Date.parse(timestamp) >= start;
}

/** Tickets are counted for fewer periods than orders: the nearest one stands for the others. */
export function supportPeriodOf(range: DashboardRange): SupportPeriod {
  return typeof range === 'string' ? { range: supportRanges[range] } : { range: 'custom', ...range };
}

const supportRanges = {
  '24h': '24h',
  '48h': '7d',
  '7d': '7d',
  '1m': '30d',
  '3m': '3m',
  '6m': '3m',
  '1y': '1y',
} as const satisfies Record<DashboardRangePreset, SupportPeriod['range']>;
