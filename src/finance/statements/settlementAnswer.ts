/*
 * Validates in stages, because the later checks need values from the earlier ones: the period
 * comes first, then the summary and the lengths of the lists, and last the members, whose schema
 * is built from the period and the currency just read. The schemas carry the error codes as their
 * messages, and `check` throws the first one. As object fields are checked in the order in which
 * they are written, moving a field can change which code is reported.
 */
import { z } from 'zod';
import { asRecord } from '@/core/coercion';

// Checks the answer with a store's settlements. Stores confirm payments on the basis of it, so a single fault makes the
// whole answer an error. The error names the first fault.

const RANGES = ['24h', '48h', '7d', '30d', '3m', '6m', '9m', '1y', 'custom'] as const;
/**
 * Derived from the list, so the type and the check of the answer's range accept the same values.
 */
export type SettlementRange = (typeof RANGES)[number];

/** The period asked for. `from` and `to` are used only with the range "custom". */
export type SettlementQuery = { range?: SettlementRange; from?: string; to?: string };

/**
 * Needs at least one character that is not white space, so " " fails. The text is not trimmed.
 */
const text = z.string('MERCHANT_SETTLEMENT_TEXT_INVALID').regex(/\S/, 'MERCHANT_SETTLEMENT_TEXT_INVALID');
/**
 * A missing time fails as text and gets that code. "2026-03-01" is text but not a full time, so it
 * gets the code for dates.
 */
const timestamp = text.refine(isUtcTimestamp, 'MERCHANT_SETTLEMENT_DATE_INVALID');
export const currencyCode = z
  .string('MERCHANT_SETTLEMENT_CURRENCY_INVALID')
  .regex(/^[A-Z]{3}$/, 'MERCHANT_SETTLEMENT_CURRENCY_INVALID');
/** A number of orders, or an amount in hundredths. */
export const count = z.int('MERCHANT_SETTLEMENT_AMOUNT_INVALID').nonnegative('MERCHANT_SETTLEMENT_AMOUNT_INVALID');

/**
 * A period may begin and end at the same moment.
 */
const scopeSchema = z
  .object(
    { range: z.enum(RANGES, 'MERCHANT_SETTLEMENT_SCOPE_INVALID'), from: timestamp, to: timestamp },
    'MERCHANT_SETTLEMENT_SCOPE_INVALID',
  )
  .refine(({ from, to }) => isInOrder(from, to), 'MERCHANT_SETTLEMENT_SCOPE_INVALID');
type SettlementScope = z.infer<typeof scopeSchema>;

/**
 * `generatedAt` stands first, so an empty answer is reported as a fault of text rather than of
 * scope.
 */
const periodSchema = z.object({ generatedAt: timestamp, scope: scopeSchema });

/**
 * The members of the lists stay unknown at this stage, because checking an order takes the
 * currency that is read here. The limits on length also stop an oversized list before its members
 * are looked at.
 */
const contentSchema = z.object({
  summary: z.object(
    {
      currencyCode,
      deliveredOrdersCount: count,
      grossEligibleSalesCents: count,
      tenantShareAmountCents: count,
      merchantNetAmountCents: count,
    },
    'MERCHANT_SETTLEMENT_CURRENCY_INVALID',
  ),
  orders: z.array(z.unknown(), 'MERCHANT_SETTLEMENT_LIST_INVALID').max(50_000, 'MERCHANT_SETTLEMENT_LIST_INVALID'),
  settlements: z.array(z.unknown(), 'MERCHANT_SETTLEMENT_LIST_INVALID').max(500, 'MERCHANT_SETTLEMENT_LIST_INVALID'),
});

export type SettlementAnswer = z.infer<typeof periodSchema> & z.infer<typeof contentSchema>;

/** Each order must be delivered within the answer's period and use the currency of its totals. */
function orderSchema(scope: SettlementScope, currency: string) {
  // Parsed once here instead of again for every order.
  const [start, end] = [Date.parse(scope.from), Date.parse(scope.to)];
  // Both ends belong to the period. Times are compared as numbers because "10:00:00Z" and
  // "10:00:00.000Z" are the same moment but differ as text.
  const isInScope = (time: string) => Date.parse(time) >= start && Date.parse(time) <= end;
  // Loose, so fields that the app does not know are kept and do not fail.
  // `cashCollectedBySnapshot` may be absent, but null or a blank is a fault.
  return z.looseObject(
    {
      id: uniqueId('MERCHANT_SETTLEMENT_ORDER_DUPLICATE'),
      orderNumber: text,
      paymentMethod: text,
      driverName: text,
      status: z.literal('DELIVERED', 'MERCHANT_SETTLEMENT_ORDER_INVALID'),
      paymentChannel: z.enum(['ONLINE', 'CASH'], 'MERCHANT_SETTLEMENT_ORDER_INVALID'),
      createdAt: timestamp,
      deliveredAt: timestamp.refine(isInScope, 'MERCHANT_SETTLEMENT_ORDER_OUTSIDE_SCOPE'),
      currencyCode: currencyCode.refine((code) => code === currency, 'MERCHANT_SETTLEMENT_CURRENCY_MISMATCH'),
      merchantOrderBasisCents: count,
      deliveryFeeAppliedCents: count,
      payoutToStoreCents: count,
      cashCollectedBySnapshot: text.optional(),
    },
    'MERCHANT_SETTLEMENT_TEXT_INVALID',
  );
}
export type SettlementOrderPayload = z.infer<ReturnType<typeof orderSchema>>;

/**
 * A function and not a constant, because `uniqueId` remembers the ids it has seen. A schema shared
 * between answers would report the statements of the second reading as duplicates of the first.
 */
function statementSchema() {
  // A confirmed statement must say when it was confirmed; with the other statuses the time is
  // optional. The currency is checked for its form but not compared with that of the summary.
  return z
    .looseObject(
      {
        id: uniqueId('MERCHANT_SETTLEMENT_STATEMENT_DUPLICATE'),
        periodStart: timestamp,
        periodEnd: timestamp,
        dueAt: timestamp,
        createdAt: timestamp,
        updatedAt: timestamp,
        currencyCode,
        status: z.enum(
          ['OPEN', 'MARKED_PAID_BY_TENANT_PENDING_STORE_CONFIRM', 'CONFIRMED_RECEIVED_BY_STORE'],
          'MERCHANT_SETTLEMENT_STATUS_INVALID',
        ),
        storeConfirmedAt: timestamp.optional(),
        totals: z.looseObject(
          {
            ordersCount: count,
            grossEligibleSalesCents: count,
            tenantShareAmountCents: count,
            merchantNetAmountCents: count,
            onlineGrossEligibleSalesCents: count,
            codGrossEligibleSalesCents: count,
            onlineOrdersCount: count,
            codOrdersCount: count,
          },
          'MERCHANT_SETTLEMENT_AMOUNT_INVALID',
        ),
      },
      'MERCHANT_SETTLEMENT_TEXT_INVALID',
    )
    .refine(({ periodStart, periodEnd }) => isInOrder(periodStart, periodEnd), 'MERCHANT_SETTLEMENT_PERIOD_INVALID')
    .refine(
      ({ status, storeConfirmedAt }) => status !== 'CONFIRMED_RECEIVED_BY_STORE' || storeConfirmedAt !== undefined,
      'MERCHANT_SETTLEMENT_TEXT_INVALID',
    );
}
export type SettlementStatementPayload = z.infer<ReturnType<typeof statementSchema>>;

function uniqueId(duplicate: string) {
  const seen = new Set<string>();
  // `add` returns the set, which counts as true, so a new id passes and is remembered in one step.
  // With "o1" twice, the first passes and the second is found in the set and fails.
  return text.refine((id) => !seen.has(id) && seen.add(id), duplicate);
}

/** Whether the text is a time in UTC, which ends with "Z". Seconds are optional. */
function isUtcTimestamp(value: string): boolean {
  // Both halves are needed. The pattern alone would accept "2026-03-01T99:99Z", and `Date.parse`
  // alone would accept a date without a time.
  return /^\d{4}-\d{2}-\d{2}T[\d:.]+Z$/.test(value) && !Number.isNaN(Date.parse(value));
}

function isInOrder(earlier: string, later: string): boolean {
  // Equal times are in order. A time that cannot be parsed gives NaN, for which the comparison is
  // false.
  return Date.parse(earlier) <= Date.parse(later);
}

function check<Schema extends z.ZodType>(schema: Schema, value: unknown): z.output<Schema> {
  const { success, data, error } = schema.safeParse(value);
  // `readWith` looks at all faults.
  if (!success) throw Object.assign(new Error(error.issues[0]?.message), { issues: error.issues });
  return data;
}

export function validateMerchantSettlementLists(answer: unknown, query: SettlementQuery = {}) {
  // `asRecord` lets null or a web page in place of an answer fail for its missing fields, with one
  // of the codes used here.
  const { scope } = check(periodSchema, asRecord(answer));
  // Other ranges are not compared with the answer's period. This runs before the lists are
  // checked, so an answer for the wrong period is reported as that.
  if (query.range === 'custom') checkCustomScope(scope, query);
  const { summary } = check(contentSchema, answer);
  const orders = z.array(orderSchema(scope, summary.currencyCode));
  // Returns the two lists alone. Orders stand before settlements, so a fault in an order is named
  // first.
  return check(z.object({ orders, settlements: z.array(statementSchema()) }), answer);
}

const DAY_MS = 86_400_000;

/**
 * The answer to a custom period must cover that period. The server extends it to whole days, so either end may differ
 * by less than a day.
 */
function checkCustomScope(scope: SettlementScope, query: SettlementQuery): void {
  // The query's own times pass the same check, so a custom period without an end throws the code
  // for text instead of being compared as NaN.
  const from = check(timestamp, query.from);
  const to = check(timestamp, query.to);
  // How long before the requested start the answer begins. If 01:00 was asked for and the answer
  // starts at 00:00, this is 3,600,000. A negative value means that the beginning is not covered.
  const early = Date.parse(from) - Date.parse(scope.from);
  const late = Date.parse(scope.to) - Date.parse(to);
  // Exactly one day is too much, since extending to whole days adds less than that at either end.
  const matches =
    scope.range === 'custom' && isInOrder(from, to) && early >= 0 && early < DAY_MS && late >= 0 && late < DAY_MS;
  if (!matches) throw new Error('MERCHANT_SETTLEMENT_SCOPE_MISMATCH');
}
