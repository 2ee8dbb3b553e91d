import { z } from 'zod';
import { figure, optionalText } from '@/core/fields';
import { listOf } from '@/core/listOf';

/** What a day or a week has brought. */
const point = z
  .object({ label: z.string(), revenue: z.unknown().optional(), value: z.unknown().optional() })
  .transform(({ label, revenue, value }) => ({ label, revenue: figure.parse(revenue ?? value) }));

const invoices = z
  .object({ id: optionalText, name: optionalText, color: optionalText, value: figure, amount: figure })
  .transform(({ id, name, color, value, amount }) => ({ status: name ?? id, color, count: value, amount }));

const store = z
  .object({ id: z.string(), name: optionalText, orders: figure, value: figure })
  .transform(({ value, ...rest }) => ({ ...rest, revenue: value }));

const kpis = z.object({ totalRevenue: figure, totalOrders: figure, activeOrders: figure, totalCustomers: figure });

/** How the region did in a period. Money is in pounds. */
export const activityReportSchema = z.object({
  kpis: kpis.catch({ totalRevenue: 0, totalOrders: 0, activeOrders: 0, totalCustomers: 0 }),
  charts: z
    .object({
      timeSeries: listOf(point),
      /** How many invoices have come how far. */
      invoiceStatusBreakdown: listOf(invoices),
      /** The best first. */
      merchantBreakdown: listOf(store),
    })
    .catch({ timeSeries: [], invoiceStatusBreakdown: [], merchantBreakdown: [] }),
});

export type ActivityReport = z.output<typeof activityReportSchema>;

export const activityPeriods = ['7d', '30d', '3m', '1y'] as const;
export type ActivityReportPeriod = (typeof activityPeriods)[number];

/** In hundredths of the longest bar. Whatever has come in can be seen. */
export function barWidths(amounts: number[]): number[] {
  const most = Math.max(0, ...amounts);
  return amounts.map((amount) => (amount > 0 ? Math.max(8, (100 * amount) / most) : 0));
}
