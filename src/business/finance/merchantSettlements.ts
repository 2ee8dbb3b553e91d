/*
 * Reads a store's settlements from the server, turns amounts in cents into major units, and posts
 * the payment or confirmation of a statement. The summary takes two paths from one answer: the
 * order and statement lists go through validateMerchantSettlementLists before they are mapped,
 * while the totals are read leniently from the raw answer and turn null where they cannot be read.
 * The calls that change a statement return nothing, so a caller has to read again to see the new
 * state. No state is kept between calls; the session comes in with each one.
 */
import { z } from 'zod';
import { call } from '@/core/call';
import { asRecord, type JsonRecord } from '@/core/coercion';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { mapFinanceStatus } from './financeStatus';
import {
  count,
  currencyCode,
  type SettlementOrderPayload,
  type SettlementQuery,
  type SettlementStatementPayload,
  validateMerchantSettlementLists,
} from './settlementAnswer';

/** One delivered order, with what it brought the store. */
export type MerchantSettlementOrder = ReturnType<typeof mapMerchantSettlementOrder>;
/** What the tenant owes the store for one period. */
export type FinanceStatement = ReturnType<typeof mapFinanceStatement>;
/**
 * Derived from what merchantSummary resolves to, so a change to its result or to a mapper reaches
 * the users of this type without a second declaration.
 */
export type MerchantFinanceSummary = Awaited<ReturnType<typeof merchantSettlements.merchantSummary>>;

/**
 * Expects an order that has passed validation, because the cents are divided without a check.
 * Several fields repeat one amount under different names: the order basis is both
 * grossEligibleSales and total, and the delivery fee is deliveryFee, tenantShare and tenantFee. A
 * basis of 12550 cents gives 125.5 in both of its fields. merchantNet is the server's own payout
 * figure, not a subtraction made here.
 */
export function mapMerchantSettlementOrder(order: SettlementOrderPayload) {
  const grossEligibleSales = order.merchantOrderBasisCents / 100;
  const tenantShare = order.deliveryFeeAppliedCents / 100;
  return {
    orderId: order.id,
    orderNumber: order.orderNumber,
    grossEligibleSales,
    total: grossEligibleSales,
    deliveryFee: tenantShare,
    tenantShare,
    tenantFee: tenantShare,
    merchantNet: order.payoutToStoreCents / 100,
    paymentMethod: order.paymentMethod,
    paymentChannel: order.paymentChannel,
    driverName: order.driverName,
    cashCollectedBySnapshot: order.cashCollectedBySnapshot,
    orderStatus: order.status,
    deliveredAt: order.deliveredAt,
    createdAt: order.createdAt,
    currency: order.currencyCode,
  };
}

/**
 * The totals are split off so that the rest of the statement can be read flat. amount, merchantNet
 * and payoutToStore hold the same number, and deliveries and orders the same count, so they have
 * to change together. status is the mapped value, while rawStatus keeps the server's word for it.
 */
export function mapFinanceStatement({ totals, ...statement }: SettlementStatementPayload) {
  const merchantNet = totals.merchantNetAmountCents / 100;
  return {
    id: statement.id,
    reference: statement.id,
    periodLabel: `${statement.periodStart} -> ${statement.periodEnd}`,
    amount: merchantNet,
    merchantNet,
    payoutToStore: merchantNet,
    currency: statement.currencyCode,
    status: mapFinanceStatus(statement.status),
    rawStatus: statement.status,
    deliveries: totals.ordersCount,
    orders: totals.ordersCount,
    grossEligibleSales: totals.grossEligibleSalesCents / 100,
    tenantMarkup: totals.tenantShareAmountCents / 100,
    onlineGross: totals.onlineGrossEligibleSalesCents / 100,
    codGross: totals.codGrossEligibleSalesCents / 100,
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

/** The totals of an answer. What cannot be read is null, and without a currency every amount is. */
export function projectMerchantFinanceSummary(answer: unknown) {
  // Both levels go through asRecord, so an answer that is not an object ends in null fields
  // instead of an exception.
  const summary = asRecord(asRecord(answer).summary);
  const currency = currencyCode.safeParse(summary.currencyCode).data ?? null;
  // The parsed value is compared with undefined, so a parsed 0 stays 0 and does not pass for a
  // missing total. With SYP as the currency, 12345 cents become 123.45; without a currency the
  // same cents become null.
  const amount = (value: unknown) => {
    const cents = count.safeParse(value).data;
    return currency === null || cents === undefined ? null : cents / 100;
  };
  const grossEligibleSales = amount(summary.grossEligibleSalesCents);
  const tenantShareTotal = amount(summary.tenantShareAmountCents);
  return {
    currency,
    deliveredOrders: count.safeParse(summary.deliveredOrdersCount).data ?? null,
    grossEligibleSales,
    grossDelivered: grossEligibleSales,
    tenantShareTotal,
    tenantFeeTotal: tenantShareTotal,
    merchantNetTotal: amount(summary.merchantNetAmountCents),
    // The server adds these up for each statement only.
    onlineGross: null,
    codGross: null,
    deliveryFeeTotal: null,
  };
}

/** What a store has earned, and what of it the tenant has paid. */
export const merchantSettlements = {
  async merchantSummary(session: MobileSession, query: SettlementQuery = {}) {
    const answer = await http({
      path: '/api/merchant/settlements',
      query: { range: query.range, from: query.from, to: query.to },
      ...call(session),
      timeoutMs: 45_000,
    });
    // Has to come before the mapping, since the two mappers read nested fields and divide without
    // checks of their own. The query is handed over together with the answer it led to.
    const { orders, settlements } = validateMerchantSettlementLists(answer, query);
    return {
      ...projectMerchantFinanceSummary(answer),
      statements: settlements.map(mapFinanceStatement),
      settlements: orders.map(mapMerchantSettlementOrder),
    };
  },

  /** How far a statement has come, in the server's words. */
  async merchantStatementStatus(session: MobileSession, statementId: string): Promise<string> {
    // The schema describes only the status, the one field used here. The text is returned as it
    // came, without mapFinanceStatus, so it compares with rawStatus of a mapped statement and not
    // with its status.
    const { statement } = await http({
      path: '/api/merchant/settlements/{statementId}',
      values: { statementId },
      ...call(session),
      answer: z.object({ statement: z.object({ status: z.string() }) }),
    });
    return statement.status;
  },

  // The details become the request body unchanged, so their shape is settled by the caller.
  async markMerchantStatementPaid(session: MobileSession, statementId: string, details: JsonRecord): Promise<void> {
    await http({
      method: 'POST',
      path: '/api/merchant/settlements/{statementId}/pay',
      values: { statementId },
      ...call(session),
      body: details,
    });
  },

  // The statement's id in the path is all that is sent besides the session; there is no body.
  async confirmMerchantStatement(session: MobileSession, statementId: string): Promise<void> {
    await http({
      method: 'POST',
      path: '/api/merchant/settlements/{statementId}/confirm',
      values: { statementId },
      ...call(session),
    });
  },
};
