/*
 * Defines the shape of the two merchant reports and checks answers against it. An answer first
 * goes through a schema, which validates each field and turns amounts from text into BigInt. The
 * parser then compares the period and the owner with what was requested, so a well-formed report
 * of another store is refused too. Both steps throw on failure, and callers never get a partial
 * report. The periods offered on screen are kept apart from the server's range names and are
 * mapped here.
 */
import { z } from 'zod';
import { ORDER_STATUSES } from '@/business/orders/orderStatus';
import { currencyCode } from '@/core/fields';
import { withMoney } from '@/core/money';
import type { MobileSession } from '@/core/session/record';

// Merchants compare these figures with their books, so an answer with one invalid value is rejected as a whole.

const MERCHANT_REPORT_RANGES = ['24h', '48h', '7d', '30d', '3m', '1y'] as const;
type MerchantReportRange = (typeof MERCHANT_REPORT_RANGES)[number];

/** Periods that the report screens offer. */
export const reportPeriods = ['7d', '30d', '90d', '365d'] as const;
export type ReportPeriod = (typeof reportPeriods)[number];

/**
 * The record type demands an entry for each period, so adding one to the list without its range
 * does not compile. The 90 days are asked for as three months.
 */
const rangesOfPeriods: Record<ReportPeriod, MerchantReportRange> = {
  '7d': '7d',
  '30d': '30d',
  '90d': '3m',
  '365d': '1y',
};

/** The server's name for a period. */
export function canonicalMerchantReportRange(period: ReportPeriod): MerchantReportRange {
  return rangesOfPeriods[period];
}

const id = z.string().trim().min(1).max(191);
/**
 * Accepts only UTC times that end in Z. A time such as 2026-08-02T10:00:00+03:00 is rejected,
 * although it is a valid instant.
 */
const timestamp = z.iso.datetime();
/**
 * Rejects fractions and negative numbers, so 1.5 orders make the whole answer invalid.
 */
const count = z.int().nonnegative();
/** Amount in minor units. It comes as text, since it may exceed the range of a number. */
const minorAmount = z
  .string()
  .regex(/^(0|[1-9]\d{0,39})$/)
  .transform(BigInt);
/**
 * The field may be absent, but null fails, and so does text that is blank after trimming.
 */
const optionalText = z.string().trim().min(1).max(500).optional();

const MAX_CURRENCIES = 32;
const MAX_ORDERS = 50_000;

/**
 * Amounts here stay BigInt minor units, as withMoney is not applied to single orders or drivers.
 * The pattern of minorAmount allows no sign and no leading zero, so '-5' and '007' both fail.
 */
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

/**
 * Figures of a driver in one currency. The list of orders can't be empty, so a driver without
 * deliveries must be left out of the answer.
 */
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
  orders: z.array(deliveredOrderSchema).min(1).max(MAX_ORDERS),
});

/**
 * Shared by the live report and the stored ones. The range 'custom' passes here, but a live report
 * with it is refused later, since no request asks for that range.
 */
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
      .max(MAX_CURRENCIES),
  }),
  drivers: z.array(driverSchema).max(MAX_ORDERS),
});
export type MerchantDriverActivitySnapshot = z.infer<typeof snapshotSchema>;

const driverActivitySchema = z.object({
  /** The report of the requested period, calculated at the time of the request. */
  live: snapshotSchema,
  /** Earlier reports that the server has stored. */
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

/**
 * Performance of one store, with totals over all currencies and amounts apart for each currency.
 * Three order statuses are excluded, so an order with one of them invalidates the answer. Through
 * withMoney the amounts can also be read without the Minor suffix, as in grossRevenue.
 */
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
    .max(MAX_CURRENCIES),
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
    .max(MAX_ORDERS),
});
/**
 * Inferred from the output of the schema, so it describes the report after the amounts have been
 * converted.
 */
export type MerchantPerformanceReport = z.infer<typeof performanceSchema>;

/** The store and operator whose report was requested. Missing ids are not compared with the answer. */
type ReportScope = Pick<MobileSession, 'storeId' | 'tenantId'>;

/**
 * Tells whether an id contradicts the expected one. With 'store-a' expected, 'store-b' is another,
 * but with nothing expected no id is.
 */
const isAnother = (expected: string | undefined, found: string) => Boolean(expected) && expected !== found;
const scopeMismatch = () => new Error('MERCHANT_REPORT_SCOPE_MISMATCH');

export function parseMerchantDriverActivity(
  answer: unknown,
  { storeId, tenantId }: ReportScope,
  range: MerchantReportRange,
): MerchantDriverActivityReport {
  const report = driverActivitySchema.parse(answer);
  const { live, reports } = report;
  // Earlier reports are compared with the live one and not with the scope, so they must agree with
  // it even when the scope lacks an id. Their range is not compared, since they may cover other
  // periods.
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
  // Only the store and the range are compared. The scope's tenant id is not used, because the
  // answer has no field for it.
  if (report.range !== range || isAnother(storeId, report.merchantId)) throw scopeMismatch();
  return report;
}
