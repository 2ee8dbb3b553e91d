/*
 * Fetches a tenant's income, store settlements and driver payouts side by side and joins them into
 * one summary. Income is read leniently, with null for what is missing, whereas a store or driver
 * row without a valid currency throws and so fails the whole summary. Units differ by source:
 * income and store amounts are taken as they come, and only the driver's amount due is converted
 * from cents.
 */
import { call } from '@/core/call';
import { asArray, asNumber, asRecord, asString, financeCurrency, isWholeNumber, optionalString } from '@/core/coercion';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { financeMinorToMajor, isFiniteNumber, requireFinanceCurrency } from './financeMoney';

/** What a tenant has earned, and what it owes its stores and drivers. */
export type TenantFinanceSummary = Awaited<ReturnType<typeof tenantSummary>>;
/** What a tenant owes one store. */
export type TenantStoreSettlement = ReturnType<typeof mapStoreSettlement>;
/** What a tenant owes one driver for one period. */
export type TenantDriverPayout = ReturnType<typeof mapDriverPayout>;

/**
 * One request that fails rejects the whole summary, and mapping starts only when the three answers
 * are there. A missing list of stores or payouts counts as empty, but an error thrown for a single
 * row is not caught, so no partial summary is returned.
 */
export async function tenantSummary(session: MobileSession) {
  const request = call(session);
  const [income, settlements, payouts] = await Promise.all([
    http({ path: '/api/tenant/income', ...request }),
    http({ path: '/api/tenant/settlements', ...request }),
    http({ path: '/api/tenant/driver-payouts', ...request }),
  ]);
  return {
    ...mapTenantIncome(income),
    merchantSettlements: asArray(asRecord(settlements).stores).map(mapStoreSettlement),
    driverPayoutSummaries: asArray(asRecord(payouts).payouts).map(mapDriverPayout),
  };
}

/** In pounds, as the server gives them. Without a currency there are no amounts. */
export function mapTenantIncome(payload: unknown) {
  const summary = asRecord(asRecord(payload).summary);
  const currency = financeCurrency(summary.currencyCode);
  // Only real numbers pass: the text '12' gives null, while 0 and negative amounts are kept. This
  // differs from the store rows below, where asNumber turns what it cannot read into 0.
  const amount = (value: unknown) => (currency !== null && isFiniteNumber(value) ? value : null);

  const deliveredOrders = isWholeNumber(summary.deliveredOrdersCount) ? summary.deliveredOrdersCount : null;
  const grossEligibleSales = amount(summary.totalMerchantOrderBasis);
  const tenantRevenueShareTotal = amount(summary.platformCommission);
  const merchantNetTotal = amount(summary.totalToPayStores);
  return {
    currency,
    deliveredOrders,
    completedOrders: deliveredOrders,
    grossEligibleSales,
    totalRevenue: grossEligibleSales,
    tenantRevenueShareTotal,
    platformFeeTotal: tenantRevenueShareTotal,
    merchantNetTotal,
    merchantPayoutTotal: merchantNetTotal,
    driverCommissionTotal: amount(summary.driversCommission),
    driverSalaryTotal: amount(summary.driversSalary),
    netTenantPosition: amount(summary.netIncome),
    // The server does not add up what drivers are owed.
    driverPayoutObligationsTotal: null,
    driverPayoutTotal: null,
  };
}

/**
 * Several values are looked up under two names, and the second counts only when the first is null
 * or undefined. With deliveredOrdersCount 0 and ordersCount 4 the result is therefore 0. Amounts
 * that cannot be read become 0, but a missing currency throws, as a sum without one would mean
 * nothing.
 */
export function mapStoreSettlement(payload: unknown) {
  const store = asRecord(payload);
  return {
    storeId: asString(store.storeId),
    storeName: asString(store.storeName),
    deliveredOrders: Math.max(0, asNumber(store.deliveredOrdersCount ?? store.ordersCount)),
    grossEligibleSales: asNumber(store.merchantOrderBasis ?? store.ordersValueTotal),
    tenantRevenueShare: asNumber(store.tenantDeliveryRevenue ?? store.totalDeliveryFeeStore),
    merchantNet: asNumber(store.merchantNetAmount ?? store.netToStore),
    currency: requireFinanceCurrency(store.currencyCode),
    paymentChannelScope: optionalString(store.paymentChannelScope),
    tenantRuleLabel: optionalString(asRecord(store.tenantRule).label),
    status: optionalString(store.storeStatus),
  };
}

/**
 * A driver without a name is shown by id, and a payout without a status counts as
 * WAITING_APPROVAL. deliveries is the length of orderDetails, so it is 0 when that list is
 * missing. The amount due has no such fallback: 150000 cents give 1500, and a missing amount
 * throws.
 */
export function mapDriverPayout(payload: unknown) {
  const payout = asRecord(payload);
  const driverId = asString(payout.driverId);
  return {
    id: asString(payout.id),
    driverId,
    driverName: asString(payout.driverName, driverId),
    tenantId: optionalString(payout.tenantId),
    tenantName: optionalString(payout.tenantName),
    periodStart: asString(payout.periodStart),
    periodEnd: asString(payout.periodEnd),
    deliveries: asArray(payout.orderDetails).length,
    amountDue: financeMinorToMajor(payout.totalDueCents, payout.currency),
    currency: requireFinanceCurrency(payout.currency),
    status: asString(payout.status, 'WAITING_APPROVAL'),
  };
}
