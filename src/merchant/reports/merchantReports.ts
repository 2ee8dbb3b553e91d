import type { UseQueryResult } from '@tanstack/react-query';
import { z } from 'zod';
import { ORDER_STATUSES } from '@/business/orders/orderStatus';
import { currencyCode } from '@/core/fields';
import { withMoney } from '@/core/money';
import type { MobileSession } from '@/core/session/record';

// What a merchant reads here is held against the books, so an answer counts whole or not at all.

const MERCHANT_REPORT_RANGES = ['24h', '48h', '7d', '30d', '3m', '1y'] as const;
type MerchantReportRange = (typeof MERCHANT_REPORT_RANGES)[number];

/** The periods that the report screens offer. */
export const reportPeriods = ['7d', '30d', '90d', '365d'] as const;
export type ReportPeriod = (typeof reportPeriods)[number];

const rangesOfPeriods: Record<ReportPeriod, MerchantReportRange> = {
  '7d': '7d',
  '30d': '30d',
  '90d': '3m',
  '365d': '1y',
};

/** A period by the name that the server has for it. */
export function canonicalMerchantReportRange(period: ReportPeriod): MerchantReportRange {
  return rangesOfPeriods[period];
}

const id = z.string().trim().min(1).max(191);
const timestamp = z.iso.datetime();
const count = z.int().nonnegative();
/** In hundredths of a pound, or whatever the currency counts in; too long for a number. */
const minorAmount = z
  .string()
  .regex(/^(0|[1-9]\d{0,39})$/)
  .transform(BigInt);
const optionalText = z.string().trim().min(1).max(500).optional();

const MOST_CURRENCIES = 32;
const MOST_ORDERS = 50_000;

const deliveredOrderSchema = z.object({
  orderId: id,
  deliveredAt: timestamp,
  status: z.literal('DELIVERED'),
  currencyCode,
  subtotalMinor: minorAmount,
  deliveryFeeMinor: minorAmount,
  totalMinor: minorAmount,
  netMinor: minorAmount,
  paymentMethod: optionalText,
});

const driverSchema = z.object({
  driverKey: id,
  driverId: id,
  currencyCode,
  driverSnapshot: z.object({
    name: optionalText,
    phone: optionalText,
    vehicleType: optionalText,
    plate: optionalText,
    email: z.string().trim().max(320).pipe(z.email()).optional(),
  }),
  completedOrdersCount: count,
  ordersTotalMinor: minorAmount,
  deliveryFeeMinor: minorAmount,
  netToStoreMinor: minorAmount,
  lastDeliveredAt: timestamp,
  orders: z.array(deliveredOrderSchema).min(1).max(MOST_ORDERS),
});

const snapshotSchema = z.object({
  id,
  storeId: id,
  tenantId: id,
  range: z.enum([...MERCHANT_REPORT_RANGES, 'custom']),
  periodStart: timestamp,
  periodEnd: timestamp,
  timezone: z.literal('UTC'),
  generatedAt: timestamp,
  basisTimestampField: z.literal('deliveredAt'),
  provenance: z.enum(['SERVER_SCOPED_V2', 'LEGACY_CLIENT_V1']),
  totals: z.object({
    driversCount: count,
    ordersCount: count,
    currencyTotals: z
      .array(
        z
          .object({
            currencyCode,
            ordersTotalMinor: minorAmount,
            deliveryFeeMinor: minorAmount,
            netToStoreMinor: minorAmount,
          })
          .transform(withMoney),
      )
      .max(MOST_CURRENCIES),
  }),
  drivers: z.array(driverSchema).max(MOST_ORDERS),
});
export type MerchantDriverActivitySnapshot = z.infer<typeof snapshotSchema>;

const driverActivitySchema = z.object({
  /** The period asked for, as it stands now. */
  live: snapshotSchema,
  /** Earlier reports that the server has kept. */
  reports: z.array(snapshotSchema).max(100),
  invalidHistoryCount: count,
  omittedHistoryCount: count,
  readAt: timestamp,
});
export type MerchantDriverActivityReport = z.infer<typeof driverActivitySchema>;

const seriesSchema = z.object({
  startAt: timestamp,
  endAt: timestamp,
  deliveredOrders: count,
  grossRevenueMinor: minorAmount,
  storeReceivableMinor: minorAmount,
});

const performanceSchema = z.object({
  merchantId: id,
  range: z.enum(MERCHANT_REPORT_RANGES),
  periodStart: timestamp,
  generatedAt: timestamp,
  totals: z.object({
    totalOrders: count,
    deliveredOrders: count,
    rejectedOrders: count,
    cancelledOrders: count,
    inProgressOrders: count,
  }),
  inventory: z.object({ total: count, active: count }),
  currencies: z
    .array(
      z
        .object({
          currencyCode,
          ordersCount: count,
          deliveredOrders: count,
          grossRevenueMinor: minorAmount,
          averageOrderValueMinor: minorAmount,
          storeReceivableMinor: minorAmount,
          operatorFeesMinor: minorAmount,
          series: z.array(seriesSchema).min(1).max(48),
        })
        .transform(withMoney),
    )
    .max(MOST_CURRENCIES),
  orders: z
    .array(
      z
        .object({
          id,
          status: z.enum(ORDER_STATUSES).exclude(['NEW_ORDER', 'COMPLETED', 'MISSED']),
          createdAt: timestamp,
          deliveredAt: timestamp.optional(),
          eventAt: timestamp,
          currencyCode,
          grossMinor: minorAmount,
          subtotalMinor: minorAmount,
          deliveryFeeMinor: minorAmount,
          storeReceivableMinor: minorAmount,
          operatorFeesMinor: minorAmount,
        })
        .transform(withMoney),
    )
    .max(MOST_ORDERS),
});
export type MerchantPerformanceReport = z.infer<typeof performanceSchema>;

/** Whose figures were asked for. What the session does not name is not compared. */
type ReportScope = Pick<MobileSession, 'storeId' | 'tenantId'>;

const isAnother = (expected: string | undefined, found: string) => Boolean(expected) && expected !== found;
const scopeMismatch = () => new Error('MERCHANT_REPORT_SCOPE_MISMATCH');

export function parseMerchantDriverActivity(
  answer: unknown,
  { storeId, tenantId }: ReportScope,
  range: MerchantReportRange,
): MerchantDriverActivityReport {
  const report = driverActivitySchema.parse(answer);
  const { live, reports } = report;
  const matches =
    live.range === range &&
    !isAnother(storeId, live.storeId) &&
    !isAnother(tenantId, live.tenantId) &&
    reports.every((earlier) => earlier.storeId === live.storeId && earlier.tenantId === live.tenantId);
  if (!matches) throw scopeMismatch();
  return report;
}

export function parseMerchantPerformance(
  answer: unknown,
  { storeId }: ReportScope,
  range: MerchantReportRange,
): MerchantPerformanceReport {
  const report = performanceSchema.parse(answer);
  if (report.range !== range || isAnother(storeId, report.merchantId)) throw scopeMismatch();
  return report;
}

/** The figures, once they are what the server says now: not while they are read again, nor after that has failed. */
export function currentMerchantReport<Report>({
  data,
  isError,
  fetchStatus,
}: Pick<UseQueryResult<Report>, 'data' | 'isError' | 'fetchStatus'>): Report | undefined {
  return isError || fetchStatus !== 'idle' ? undefined : data;
}
