import { call } from '@/core/call';
import { asArray, asRecord, asString, financeCurrency, optionalString } from '@/core/coercion';
import { anyRecord } from '@/core/fields';
import { http } from '@/core/http';
import { listAnswer } from '@/core/listOf';
import { type Money, readMajor, readRoundedMinor, sumOf } from '@/core/money';
import type { MobileSession } from '@/core/session/record';
import { mapStatementStatusToFinanceStatus, normalizePayoutStatus } from './financeStatus';
import { latestDeliveries } from './latestDeliveries';

export type PayoutStatement = ReturnType<typeof mapPayoutStatement>;
type EarningEntry = ReturnType<typeof mapEarningEntry>;
export type DriverFinanceSummary = ReturnType<typeof summarizeDriverFinance>;

export function mapPayoutStatement(payload: unknown) {
  const statement = asRecord(payload);
  const id = asString(statement.id);
  const currency = financeCurrency(statement.currency);
  const amount = (value: unknown) => (currency ? readRoundedMinor(value, currency) : undefined);
  return {
    id,
    statementNumber: asString(statement.statementNumber, id),
    tenantId: optionalString(statement.tenantId),
    tenantName: optionalString(statement.tenantName),
    periodStart: asString(statement.periodStart),
    periodEnd: asString(statement.periodEnd),
    /** Negative if the driver owes money. */
    totalDue: amount(statement.totalDueCents),
    status: normalizePayoutStatus(statement.status),
    orderDetails: asArray(statement.orderDetails).map((detail) => mapPaidOrder(asRecord(detail), amount)),
  };
}

function mapPaidOrder(order: Record<string, unknown>, amount: (value: unknown) => Money | undefined) {
  return {
    orderId: asString(order.orderId),
    orderNumber: asString(order.orderNumber),
    storeId: optionalString(order.storeId),
    storeName: optionalString(order.storeName),
    deliveredAt: readDeliveryTime(order),
    paymentChannel: asString(order.paymentChannel, 'ONLINE'),
    orderValue: amount(order.orderValueCents),
    driverPayout: amount(order.driverPayoutCents),
  };
}

/** Time of a delivery. Some statements have the date and the time in separate fields, in UTC. */
function readDeliveryTime({ deliveredAtISO, deliveryDate, deliveryTime }: Record<string, unknown>): string | undefined {
  const date = asString(deliveryDate);
  const time = asString(deliveryTime);
  return optionalString(deliveredAtISO) ?? (date && time ? `${date}T${time}:00Z` : undefined);
}

export function mapEarningEntry(payload: unknown) {
  const earning = asRecord(payload);
  const currency = financeCurrency(earning.currency);
  const orderId = asString(earning.orderId);
  return {
    /** An order may have brought several earnings. */
    id: asString(earning.id, orderId),
    orderId,
    orderNumber: asString(earning.orderNumber),
    amount: currency ? readMajor(earning.amount, currency) : undefined,
    currency,
    status: asString(earning.paidStatus).toUpperCase() === 'PAID' ? ('SETTLED' as const) : ('PENDING' as const),
    deliveredAt: optionalString(earning.createdAt),
    tenantId: optionalString(earning.tenantId),
    tenantName: optionalString(earning.tenantName),
    storeName: optionalString(earning.storeName),
    statementId: asString(earning.statementId),
  };
}

/** In place of a statement's status, for deliveries that are on none yet. */
export const NOT_ON_STATEMENT = 'NOT_ON_STATEMENT';

/** What the driver has earned since the last statements, in the form of a statement for each operator and currency. */
export function earnedSince(statements: PayoutStatement[], earnings: EarningEntry[]): PayoutStatement[] {
  const stated = new Set(statements.flatMap(({ id, orderDetails }) => [id, ...orderDetails.map((one) => one.orderId)]));
  // A row without an order is a bonus. It says nothing of the earnings that are on no statement.
  stated.delete('');
  const groups = new Map<string, EarningEntry[]>();
  for (const earning of latestDeliveries(earnings, earnings.length)) {
    const { tenantId, tenantName, currency, status, orderId, statementId } = earning;
    if (status === 'SETTLED' || stated.has(orderId) || stated.has(statementId)) continue;
    const key = JSON.stringify([tenantId ?? tenantName, currency]);
    groups.set(key, [...(groups.get(key) ?? []), earning]);
  }
  return [...groups].map(([id, group]) => ({
    id,
    statementNumber: '',
    tenantId: group[0]?.tenantId,
    tenantName: group[0]?.tenantName,
    periodStart: '',
    periodEnd: '',
    totalDue: sumOf(group.map(({ amount }) => amount)),
    status: NOT_ON_STATEMENT,
    orderDetails: group.map(({ orderId, orderNumber, storeName, deliveredAt, amount }) => ({
      orderId,
      orderNumber: orderNumber || orderId,
      storeId: undefined,
      storeName,
      deliveredAt,
      paymentChannel: '',
      orderValue: undefined,
      driverPayout: amount,
    })),
  }));
}

/** Requests for a driver's earnings and payouts. */
export const driverPay = {
  async payouts(session: MobileSession): Promise<PayoutStatement[]> {
    const statements = await http({
      path: '/api/driver/payouts',
      ...call(session),
      answer: listAnswer(anyRecord),
    });
    return statements.map(mapPayoutStatement);
  },

  async confirmPayout(session: MobileSession, statementId: string): Promise<PayoutStatement> {
    const answer = await http({
      method: 'PATCH',
      path: '/api/driver/payouts/{statementId}/confirm-received',
      values: { statementId },
      ...call(session),
      answer: anyRecord,
    });
    return mapPayoutStatement(answer);
  },

  async earnings(session: MobileSession): Promise<EarningEntry[]> {
    const earnings = await http({
      path: '/api/driver/earnings',
      ...call(session),
      answer: listAnswer(anyRecord),
    });
    return earnings.map(mapEarningEntry);
  },

  async summary(session: MobileSession): Promise<DriverFinanceSummary> {
    const [statements, earnings] = await Promise.all([driverPay.payouts(session), driverPay.earnings(session)]);
    return summarizeDriverFinance(statements, earnings);
  },
};

/** Combines statements and earnings. It has no total amounts, as the server sends none. */
export function summarizeDriverFinance(statements: PayoutStatement[], earnings: EarningEntry[]) {
  const [currency, ...others] = new Set(
    [...statements.map(({ totalDue }) => totalDue), ...earnings].map((one) => one?.currency),
  );
  return {
    /** Undefined if the driver is paid in several currencies. */
    currency: others.length === 0 ? currency : undefined,
    totalDeliveries: earnings.length,
    tenantBreakdown: countByTenant(earnings),
    statements: statements.map((statement) => ({
      id: statement.id,
      tenantName: statement.tenantName,
      periodStart: statement.periodStart,
      periodEnd: statement.periodEnd,
      amount: statement.totalDue,
      status: mapStatementStatusToFinanceStatus(statement.status),
      rawStatus: statement.status,
      deliveries: statement.orderDetails.length,
      reference: statement.statementNumber,
    })),
    earnings,
  };
}

function countByTenant(earnings: EarningEntry[]) {
  const groups = new Map<string, ReturnType<typeof emptyGroup>>();
  for (const earning of earnings) {
    const key = JSON.stringify([earning.tenantId ?? earning.tenantName, earning.currency]);
    const group = groups.get(key) ?? emptyGroup(earning);
    group.deliveries += 1;
    groups.set(key, group);
  }
  return [...groups.values()];
}

function emptyGroup({ tenantId, tenantName = 'Tenant', currency }: EarningEntry) {
  return { tenantId, tenantName, currency, deliveries: 0 };
}
