import { z } from 'zod';
import { figure, optionalText } from '@/core/fields';
import { listOf } from '@/core/listOf';
import { DEFAULT_CURRENCY } from '@/core/market';
import { readMajor, readRoundedMinor } from '@/core/money';

export const reportPresets = ['last_7d', 'last_30d', 'last_3m', 'last_1y'] as const;
export type ReportPreset = (typeof reportPresets)[number];

// The server sends the totals in major units (pounds), but the amounts of each store in hundredths.
const pounds = z
  .unknown()
  .optional()
  .transform((value) => readMajor(value, DEFAULT_CURRENCY));
const hundredths = z
  .unknown()
  .optional()
  .transform((value) => readRoundedMinor(value, DEFAULT_CURRENCY));

const store = z
  .object({
    id: z.string(),
    name: optionalText,
    ordersCount: figure,
    deliveredCount: figure,
    deliveryFeesCents: hundredths,
    platformFeesCents: hundredths,
    driverEarningsCents: hundredths,
    tenantNetCents: hundredths,
  })
  .transform(({ ordersCount, deliveredCount, ...rest }) => ({ ...rest, orders: ordersCount || deliveredCount }));

/** The delivery fees of a period and how they are shared. */
const report = z.object({
  range: z.object({ from: optionalText, to: optionalText }).catch({ from: undefined, to: undefined }),
  kpis: z.object({ deliveredOrdersCount: figure, merchantsActiveInRange: figure, driversActiveInRange: figure }),
  finance: z.object({
    overview: z.object({
      deliveryFeesTotal: pounds,
      platformRevenueTotal: pounds,
      driverPayoutsTotal: pounds,
      tenantNetTotal: pounds,
    }),
    merchants: z.object({ items: listOf(store) }).catch({ items: [] }),
  }),
});
export type OperationalAnalyticsReport = z.output<typeof report>;

/** For a period without data, the answer may be null or empty. */
export const financeReportSchema = z.preprocess((answer) => answer || null, report.nullable());
