import { z } from 'zod';
import { figure, optionalText } from '@/core/fields';
import { listOf } from '@/core/listOf';

/** The revenue of a day or a week. */
const point = z
  .object({ label: z.string(), revenue: z.unknown().optional(), value: z.unknown().optional() })
  .transform(({ label, revenue, value }) => ({ label, revenue: figure.parse(revenue ?? value) }));

const invoices = z
  .object({ id: optionalText, name: optionalText, color: optionalText, value: figure, amount: figure })
  .transform(({ id, name, color, value, amount }) => ({ status: name ?? id, color, count: value, amount }));

const store = z
  .object({ id: optionalText, name: optionalText, orders: figure, value: figure })
  .transform(({ value, ...rest }) => ({ ...rest, revenue: value }));

const kpis = z.object({ totalRevenue: figure, totalOrders: figure, activeOrders: figure, totalCustomers: figure });

/** The operator's figures for a period. Amounts are in major units (pounds). */
export const activityReportSchema = z.object({
  kpis: kpis.catch({ totalRevenue: 0, totalOrders: 0, activeOrders: 0, totalCustomers: 0 }),
  charts: z
    .object({
      timeSeries: listOf(point),
      /** Number and amount of the invoices in each status. */
      invoiceStatusBreakdown: listOf(invoices),
      /** The store with the highest sales comes first. */
      merchantBreakdown: listOf(store),
    })
    .catch({ timeSeries: [], invoiceStatusBreakdown: [], merchantBreakdown: [] }),
});

export type TenantActivityReport = z.output<typeof activityReportSchema>;

export const activityPeriods = ['7d', '30d', '3m', '1y'] as const;
export type ActivityReportPeriod = (typeof activityPeriods)[number];

/** Width of each bar, in percent of the longest one. A small amount still gets a visible bar. */
export function barWidths(amounts: number[]): number[] {
  const most = Math.max(0, ...amounts);
  return amounts.map((amount) => (amount > 0 ? Math.max(8, (100 * amount) / most) : 0));
}
