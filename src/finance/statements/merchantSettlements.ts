/*
 * Requests a store's settlements and turns them into the amounts and labels that the app shows.
 * `merchantSummary` gets the raw answer, has its lists validated against the query, and only then
 * maps orders, statements and totals, so a faulty answer throws before anything is projected. The
 * mappers rely on that validation, whereas the projection of the totals also copes with unchecked
 * input. The remaining methods print the settlements, read the status of one statement, or move a
 * statement on by marking or confirming its payment.
 */
import { z } from 'zod';
import { readWith } from '@/core/answers';
import { call } from '@/core/call';
import { asRecord, type JsonRecord } from '@/core/coercion';
import { anyRecord } from '@/core/fields';
import { http } from '@/core/http';
import { money, readMinor } from '@/core/money';
import type { MobileSession } from '@/core/session/record';
import { pdfCall } from '../pdfDocument';
import { deliveryFeeIn } from './deliveryFee';
import { mapFinanceStatus } from './financeStatus';
import {
  count,
  currencyCode,
  type SettlementOrderPayload,
  type SettlementQuery,
  type SettlementStatementPayload,
  validateMerchantSettlementLists,
} from './settlementAnswer';

/** A delivered order with the store's earnings from it. */
export type MerchantSettlementOrder = ReturnType<typeof mapMerchantSettlementOrder>;
/** What the operator owes the store for one period. */
export type FinanceStatement = ReturnType<typeof mapFinanceStatement>;
/**
 * Derived from what the method returns, so a field added there appears here too.
 */
export type MerchantFinanceSummary = Awaited<ReturnType<typeof merchantSettlements.merchantSummary>>;

export function mapMerchantSettlementOrder(order: SettlementOrderPayload) {
  // `BigInt` throws for a fraction. The schema of the payload lets through whole numbers from zero
  // up, so that cannot happen with a validated order.
  const amount = (minor: number) => money(BigInt(minor), order.currencyCode);
  const grossEligibleSales = amount(order.merchantOrderBasisCents);
  // Despite its name, `deliveryFeeAppliedCents` fills the operator's share. The `deliveryFee`
  // below is another amount, derived from the three others: a net of 95,000 and a share of 10,000
  // on sales of 100,000 leave a fee of 5,000.
  const tenantShare = amount(order.deliveryFeeAppliedCents);
  const merchantNet = amount(order.payoutToStoreCents);
  return {
    orderId: order.id,
    orderNumber: order.orderNumber,
    grossEligibleSales,
    tenantShare,
    merchantNet,
    deliveryFee: deliveryFeeIn(merchantNet, grossEligibleSales, tenantShare),
    paymentMethod: order.paymentMethod,
    paymentChannel: order.paymentChannel,
    driverName: order.driverName,
    cashCollectedBySnapshot: order.cashCollectedBySnapshot,
    orderStatus: order.status,
    deliveredAt: order.deliveredAt,
    createdAt: order.createdAt,
  };
}

export function mapFinanceStatement({ totals, ...statement }: SettlementStatementPayload) {
  // Uses the statement's own currency, which may differ from that of the answer's totals.
  const amount = (minor: number) => money(BigInt(minor), statement.currencyCode);
  const grossEligibleSales = amount(totals.grossEligibleSalesCents);
  const tenantMarkup = amount(totals.tenantShareAmountCents);
  const merchantNet = amount(totals.merchantNetAmountCents);
  // `status` is the mapped form for display. `rawStatus` keeps the server's code for callers that
  // must tell apart what the mapping merges.
  return {
    id: statement.id,
    reference: statement.id,
    periodLabel: `${statement.periodStart} -> ${statement.periodEnd}`,
    grossEligibleSales,
    tenantMarkup,
    merchantNet,
    deliveryFee: deliveryFeeIn(merchantNet, grossEligibleSales, tenantMarkup),
    status: mapFinanceStatus(statement.status),
    rawStatus: statement.status,
    orders: totals.ordersCount,
    onlineGross: amount(totals.onlineGrossEligibleSalesCents),
    codGross: amount(totals.codGrossEligibleSalesCents),
    onlineOrders: totals.onlineOrdersCount,
    codOrders: totals.codOrdersCount,
    periodStart: statement.periodStart,
    periodEnd: statement.periodEnd,
    dueAt: statement.dueAt,
    storeConfirmedAt: statement.storeConfirmedAt,
    createdAt: statement.createdAt,
    updatedAt: statement.updatedAt,
  };
}

/** The totals of an answer. Amounts are undefined if it has no currency. */
export function projectMerchantFinanceSummary(answer: unknown) {
  // If the answer or its summary is not a record, the fields below are simply missing, and the
  // result has null and undefined instead of an error.
  const summary = asRecord(asRecord(answer).summary);
  // A failed parse has no `data`, so an invalid code such as "syp" becomes null and takes the
  // amounts with it.
  const currency = currencyCode.safeParse(summary.currencyCode).data ?? null;
  // A value that cannot be read as an amount, such as the text "all", gives undefined for that
  // amount alone.
  const amount = (value: unknown) => (currency ? readMinor(value, currency) : undefined);
  const grossEligibleSales = amount(summary.grossEligibleSalesCents);
  const tenantShareTotal = amount(summary.tenantShareAmountCents);
  const merchantNetTotal = amount(summary.merchantNetAmountCents);
  return {
    currency,
    deliveredOrders: count.safeParse(summary.deliveredOrdersCount).data ?? null,
    grossEligibleSales,
    tenantShareTotal,
    merchantNetTotal,
    deliveryFeeTotal: deliveryFeeIn(merchantNetTotal, grossEligibleSales, tenantShareTotal),
  };
}

/** Requests for a store's earnings and for the operator's payments of them. */
export const merchantSettlements = {
  async merchantSummary(session: MobileSession, query: SettlementQuery = {}) {
    // The answer is accepted as a mere record here, because the strict check below also needs the
    // query. `from` and `to` are sent with whatever range is given, but are compared with the
    // answer only for "custom".
    const answer = await http({
      path: '/api/merchant/settlements',
      query: { range: query.range, from: query.from, to: query.to },
      ...call(session),
      timeoutMs: 45_000,
      answer: anyRecord,
    });
    // Must come before the mapping: it throws on the first fault, and the mappers expect checked
    // amounts. The totals are projected from the same answer, whose summary has passed this check
    // as well.
    const { orders, settlements } = readWith((lists) => validateMerchantSettlementLists(lists, query), answer);
    return {
      ...projectMerchantFinanceSummary(answer),
      /** What was asked for. While another period is being read, these figures may still be on view. */
      period: query,
      statements: settlements.map(mapFinanceStatement),
      settlements: orders.map(mapMerchantSettlementOrder),
    };
  },

  /** The settlements as a PDF, all or only those of one payment channel. */
  printSettlements(session: MobileSession, query: SettlementQuery & { channel?: string }) {
    // `timeoutMs` comes after the spread, so it would win over one set by `pdfCall`.
    return http({
      path: '/api/merchant/settlements/pdf',
      query: { range: query.range, channel: query.channel, from: query.from, to: query.to },
      ...pdfCall(session),
      timeoutMs: 60_000,
    });
  },

  /** The status code of a statement, as the server writes it. */
  async merchantStatementStatus(session: MobileSession, statementId: string): Promise<string> {
    const { statement } = await http({
      path: '/api/merchant/settlements/{statementId}',
      values: { statementId },
      ...call(session),
      answer: z.object({ statement: z.object({ status: z.string() }) }),
    });
    // The code is returned unmapped, because the commands that mark and confirm payments compare
    // it with the exact code they expect. A mapped "SETTLED" would not equal
    // "CONFIRMED_RECEIVED_BY_STORE", and the command would not count as done.
    return statement.status;
  },

  // The id goes in through `values`, which escapes it: "a?b" is sent as "a%3Fb" and cannot begin a
  // query. The details are passed on unchanged as the body.
  async markMerchantStatementPaid(session: MobileSession, statementId: string, details: JsonRecord): Promise<void> {
    await http({
      method: 'POST',
      path: '/api/merchant/settlements/{statementId}/pay',
      values: { statementId },
      ...call(session),
      body: details,
    });
  },

  // Sends no body, since the path names both the statement and the action. To learn the new
  // status, read it with `merchantStatementStatus`.
  async confirmMerchantStatement(session: MobileSession, statementId: string): Promise<void> {
    await http({
      method: 'POST',
      path: '/api/merchant/settlements/{statementId}/confirm',
      values: { statementId },
      ...call(session),
    });
  },
};
