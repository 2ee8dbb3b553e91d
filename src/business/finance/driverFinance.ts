/*
 * Fetches a driver's payout statements and earnings, turns each raw row into a typed record and
 * sums both lists up. A statement's total, an earning's amount and the currency of either must be
 * stated exactly, or the read throws; descriptive fields fall back to a default instead.
 * Statements count in minor units and earnings in the major unit, and the summary brings the
 * statements to the major unit too. Confirming a payout can learn its outcome from the same list
 * of statements.
 */
import { z } from 'zod';
import { call } from '@/core/call';
import { asArray, asNumber, asRecord, asString, optionalString } from '@/core/coercion';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { settle } from '@/core/settle';
import { financeMinorToMajor, requireFinanceAmount, requireFinanceCurrency, requireFinanceMinor } from './financeMoney';
import { mapStatementStatusToFinanceStatus, normalizePayoutStatus, type PayoutStatus } from './financeStatus';

/** What a driver is owed for one period. */
export type PayoutStatement = ReturnType<typeof mapPayoutStatement>;
/** What a driver earned with one order. */
export type EarningEntry = ReturnType<typeof mapEarningEntry>;
export type DriverFinanceSummary = ReturnType<typeof summarizeDriverFinance>;

/**
 * Throws unless the total is a safe integer and the currency can be read. A negative total passes,
 * as a driver may owe money. Without a statement number the id takes its place.
 */
export function mapPayoutStatement(payload: unknown) {
  const statement = asRecord(payload);
  const id = asString(statement.id);
  return {
    id,
    statementNumber: asString(statement.statementNumber, id),
    tenantId: optionalString(statement.tenantId),
    tenantName: optionalString(statement.tenantName),
    periodStart: asString(statement.periodStart),
    periodEnd: asString(statement.periodEnd),
    totalDueCents: requireFinanceMinor(statement.totalDueCents),
    currency: requireFinanceCurrency(statement.currency),
    status: normalizePayoutStatus(statement.status),
    paidAt: optionalString(statement.paidAt),
    orderDetails: asArray(statement.orderDetails).map(mapPayoutOrder),
  };
}

/**
 * Nothing here demands an exact amount: these rows only detail the statement, whose total is read
 * separately and not added up from them.
 */
function mapPayoutOrder(payload: unknown) {
  const order = asRecord(payload);
  return {
    orderId: asString(order.orderId),
    orderNumber: asString(order.orderNumber),
    storeId: optionalString(order.storeId),
    storeName: optionalString(order.storeName),
    deliveredAtISO: readDeliveryTime(order),
    paymentChannel: asString(order.paymentChannel, 'ONLINE'),
    orderValueCents: wholeAmount(order.orderValueCents),
    deliveryBasisCents: wholeAmount(order.deliveryBasisCents),
    driverPayoutCents: wholeAmount(order.driverPayoutCents),
    driverRuleLabel: asString(order.driverRuleLabel, 'Driver payout'),
    deliveryContext: asString(order.deliveryContext, 'Delivered-order-only truth'),
  };
}

/** Some statements carry the day and the time of a delivery apart, in UTC. */
function readDeliveryTime({ deliveredAtISO, deliveryDate, deliveryTime }: Record<string, unknown>): string {
  // A missing part is read as empty text, and both parts are needed to make a time.
  const date = asString(deliveryDate);
  const time = asString(deliveryTime);
  const parts = date && time ? `${date}T${time}:00Z` : Date.now();
  // A stated time is returned as it came, and the parts are then not converted at all. Otherwise
  // "2026-03-01" and "09:30" give 2026-03-01T09:30:00.000Z, while parts that make no valid date,
  // such as "1/3" and "9", make toISOString throw, which fails the whole statement.
  return optionalString(deliveredAtISO) ?? new Date(parts).toISOString();
}

/**
 * Rounds to a whole number and stops at zero, which also stands for a missing value. Unfit for a
 * statement's total, where it would hide a debt or a damaged amount.
 */
function wholeAmount(value: unknown): number {
  return Math.max(0, Math.round(asNumber(value)));
}

/**
 * Throws unless the amount is a finite number and the currency can be read. The amount is in the
 * major unit, so it must not be added to a statement's cents. Any status other than "paid", in
 * whatever case, counts as UNPAID, so an unknown one does not pass for money received.
 */
export function mapEarningEntry(payload: unknown) {
  const earning = asRecord(payload);
  return {
    id: asString(earning.id),
    orderId: asString(earning.orderId),
    orderNumber: asString(earning.orderNumber),
    statementId: asString(earning.statementId),
    statementNumber: asString(earning.statementNumber),
    createdAt: asString(earning.createdAt, new Date().toISOString()),
    amount: requireFinanceAmount(earning.amount),
    currency: requireFinanceCurrency(earning.currency),
    paidStatus: asString(earning.paidStatus).toUpperCase() === 'PAID' ? 'PAID' : 'UNPAID',
    paymentChannel: asString(earning.paymentChannel, 'ONLINE'),
    tenantId: optionalString(earning.tenantId),
    tenantName: optionalString(earning.tenantName),
    storeName: optionalString(earning.storeName),
  } as const;
}

/** What a driver has earned and been paid. */
export const driverPay = {
  async payouts(session: MobileSession): Promise<PayoutStatement[]> {
    const statements = await http({
      path: '/api/driver/payouts',
      ...call(session),
      answer: z.array(z.unknown()),
    });
    // The schema above asks only for a list. Its rows are checked here, where one unreadable
    // statement fails the whole call.
    return statements.map(mapPayoutStatement);
  },

  /** `show` gets every list of statements that is read on the way. */
  async confirmPayout(
    session: MobileSession,
    statementId: string,
    show: (statements: PayoutStatement[]) => void,
  ): Promise<PayoutStatement | undefined> {
    return settle<PayoutStatement | undefined>({
      record: `payout ${statementId}`,
      wish: 'confirm',
      before: undefined,
      send: async () => {
        const answer = await http({
          method: 'PATCH',
          path: '/api/driver/payouts/{statementId}/confirm-received',
          values: { statementId },
          ...call(session),
        });
        // The answer is read as strictly as a statement from the list, so it throws if its total
        // or currency is missing.
        return mapPayoutStatement(answer);
      },
      read: async () => {
        const statements = await driverPay.payouts(session);
        // Handed over before the search, so that the caller gets the fresh list even if the
        // statement is no longer on it.
        show(statements);
        return statements.find(({ id }) => id === statementId);
      },
      // A statement that was not found is undefined and so counts as not confirmed.
      isDone: (statement) => statement?.status === ('PAID_CONFIRMED' satisfies PayoutStatus),
    });
  },

  async earnings(session: MobileSession): Promise<EarningEntry[]> {
    const earnings = await http({
      path: '/api/driver/earnings',
      ...call(session),
      answer: z.array(z.unknown()),
    });
    return earnings.map(mapEarningEntry);
  },
};

export async function driverSummary(session: MobileSession): Promise<DriverFinanceSummary> {
  // Both requests run at the same time, and the failure of either fails the summary, so half of
  // the figures cannot pass for all of them.
  const [statements, earnings] = await Promise.all([driverPay.payouts(session), driverPay.earnings(session)]);
  return summarizeDriverFinance(statements, earnings);
}

/** The server states no totals of a driver's money, and the app makes up none: they are null. */
export function summarizeDriverFinance(statements: PayoutStatement[], earnings: EarningEntry[]) {
  const currencies = new Set([...statements, ...earnings].map(({ currency }) => currency));
  // A set of exactly one currency is unpacked into it. With two, or with no rows at all, the empty
  // list leaves the default of null.
  const [currency = null] = currencies.size === 1 ? currencies : [];
  return {
    /** Null as soon as the driver is paid in more than one. */
    currency,
    totalDeliveries: earnings.length,
    tenantBreakdown: countByTenant(earnings),
    totalEarnings: null,
    settledAmount: null,
    pendingAmount: null,
    averagePerDelivery: null,
    statements: statements.map((statement) => ({
      id: statement.id,
      periodStart: statement.periodStart,
      periodEnd: statement.periodEnd,
      amount: financeMinorToMajor(statement.totalDueCents, statement.currency),
      currency: statement.currency,
      status: mapStatementStatusToFinanceStatus(statement.status),
      rawStatus: statement.status,
      deliveries: statement.orderDetails.length,
      reference: statement.statementNumber,
      createdAt: statement.periodEnd,
    })),
    earnings: earnings.map((earning) => ({
      orderId: earning.orderId,
      orderNumber: earning.orderNumber,
      amount: earning.amount,
      status: earning.paidStatus === 'PAID' ? ('SETTLED' as const) : ('PENDING' as const),
      currency: earning.currency,
      deliveredAt: earning.createdAt,
      tenantId: earning.tenantId,
      tenantName: earning.tenantName,
    })),
  };
}

function countByTenant(earnings: EarningEntry[]) {
  const groups = new Map<string, ReturnType<typeof emptyGroup>>();
  for (const earning of earnings) {
    // The id identifies the tenant, and the name takes its place only when the id is missing. JSON
    // keeps the two parts apart whatever characters they hold and writes a missing tenant as null:
    // ["t1","SYP"] or [null,"SYP"]. The currency is part of the key, so one tenant that pays in
    // two currencies gets two groups.
    const key = JSON.stringify([earning.tenantId ?? earning.tenantName, earning.currency]);
    // The first earning of a group decides its name; a different name on a later one is ignored.
    const group = groups.get(key) ?? emptyGroup(earning);
    group.deliveries += 1;
    groups.set(key, group);
  }
  // A Map keeps the order of insertion, so the groups come in the order of their first earnings.
  return [...groups.values()];
}

/**
 * Starts at zero because the loop also counts the earning that opened the group. The amounts stay
 * null like the totals of the summary.
 */
function emptyGroup({ tenantId, tenantName = 'Tenant', currency }: EarningEntry) {
  return {
    tenantId,
    tenantName,
    currency,
    deliveries: 0,
    totalEarned: null,
    settledAmount: null,
    pendingAmount: null,
  };
}
