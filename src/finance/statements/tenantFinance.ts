/*
 * Reads an operator's income, store settlements and driver payouts from the server and joins them
 * into one summary. tenantSummary sends the requests and hands the answers to the mappers, which
 * take the fields out of untyped data one by one. A mapper settles the currency first, because an
 * amount is read only with one; without it the amounts are undefined while names and counts are
 * still mapped. The mappers share no state, so each can be called by itself.
 */
import { z } from 'zod';
import { call } from '@/core/call';
import {
  asNumber,
  asRecord,
  asString,
  financeCurrency,
  isWholeNumber,
  optionalNumber,
  optionalString,
} from '@/core/coercion';
import { anyRecord } from '@/core/fields';
import { http } from '@/core/http';
import { listAnswer } from '@/core/listOf';
import { DEFAULT_CURRENCY } from '@/core/market';
import { readMajor, readRoundedMinor } from '@/core/money';
import type { MobileSession } from '@/core/session/record';

/** What an operator has earned, and what it owes its stores and drivers. */
export type TenantFinanceSummary = Awaited<ReturnType<typeof tenantSummary>>;

/**
 * Asks for no field of a store by name, so a store with a missing field reaches mapStoreSettlement
 * and loses that figure, not the whole answer.
 */
const storesAnswer = z.object({ stores: listAnswer(anyRecord) });
const payoutsAnswer = z.object({ payouts: listAnswer(anyRecord) });

export async function tenantSummary(session: MobileSession) {
  const request = call(session);
  // The requests do not depend on one another and run at once. If one fails, the whole summary
  // fails, so a caller never gets the income without the debts.
  const [income, settlements, payouts] = await Promise.all([
    http({ path: '/api/tenant/income', ...request, answer: anyRecord }),
    http({ path: '/api/tenant/settlements', ...request, answer: storesAnswer }),
    http({ path: '/api/tenant/driver-payouts', ...request, answer: payoutsAnswer }),
  ]);
  return {
    ...mapTenantIncome(income),
    merchantSettlements: settlements.stores.map(mapStoreSettlement),
    driverPayoutSummaries: payouts.payouts.map(mapDriverPayout),
  };
}

/**
 * The operator's totals. Amounts are undefined if the answer has no currency. There is no total of what drivers are
 * owed, as the server sends none.
 */
export function mapTenantIncome(payload: unknown) {
  const summary = asRecord(asRecord(payload).summary);
  const currency = financeCurrency(summary.currencyCode);
  // With SYP, 12.5 is read as 12.5 pounds, in whole units rather than cents; with no currency it
  // is undefined.
  const amount = (value: unknown) => (currency ? readMajor(value, currency) : undefined);
  // Text such as "3" counts as 3, but -1 becomes undefined below, so that it does not look like a
  // period without deliveries.
  const deliveredOrders = optionalNumber(summary.deliveredOrdersCount);
  return {
    currency,
    deliveredOrders: isWholeNumber(deliveredOrders) ? deliveredOrders : undefined,
    grossEligibleSales: amount(summary.totalMerchantOrderBasis),
    tenantRevenueShareTotal: amount(summary.platformCommission),
    merchantNetTotal: amount(summary.totalToPayStores),
    driverCommissionTotal: amount(summary.driversCommission),
    driverSalaryTotal: amount(summary.driversSalary),
    netTenantPosition: amount(summary.netIncome),
  };
}

/** What an operator owes one store. */
export function mapStoreSettlement(payload: unknown) {
  const store = asRecord(payload);
  const currency = financeCurrency(store.currencyCode);
  const amount = (value: unknown) => (currency ? readMajor(value, currency) : undefined);
  // The second name of a field is used when the first is null or missing, not when it is 0 or
  // unreadable. A missing or negative count becomes 0, unlike in mapTenantIncome, where a negative
  // one is undefined.
  return {
    storeId: asString(store.storeId),
    storeName: asString(store.storeName),
    deliveredOrders: Math.max(0, asNumber(store.deliveredOrdersCount ?? store.ordersCount)),
    grossEligibleSales: amount(store.merchantOrderBasis ?? store.ordersValueTotal),
    tenantRevenueShare: amount(store.tenantDeliveryRevenue ?? store.totalDeliveryFeeStore),
    merchantNet: amount(store.merchantNetAmount ?? store.netToStore),
    paymentChannelScope: optionalString(store.paymentChannelScope),
    tenantRuleLabel: optionalString(asRecord(store.tenantRule).label),
    status: optionalString(store.storeStatus),
  };
}

/** What an operator owes one driver for one period. */
export function mapDriverPayout(payload: unknown) {
  const payout = asRecord(payload);
  const driverId = asString(payout.driverId);
  // A payout without a currency is taken to be in the default one; a payout with an unreadable
  // currency has no amount.
  const currency = financeCurrency(payout.currency ?? DEFAULT_CURRENCY);
  // The list of orders, even an empty one, goes before totalOrders as the count. The amount due
  // comes in minor units, unlike the amounts of the other two mappers: 150000 is 1500 pounds.
  return {
    id: asString(payout.id),
    reference: asString(payout.statementNumber),
    driverId,
    driverName: asString(payout.driverName, driverId),
    periodStart: asString(payout.periodStart),
    periodEnd: asString(payout.periodEnd),
    deliveries: Array.isArray(payout.orderDetails) ? payout.orderDetails.length : asNumber(payout.totalOrders),
    amountDue: currency ? readRoundedMinor(payout.totalDueCents, currency) : undefined,
    status: asString(payout.status, 'WAITING_APPROVAL'),
  };
}
