/*
 * Checks how loosely typed answers become figures: first each mapper by itself on small payloads,
 * then tenantSummary against a sandbox server. Where an amount or its currency cannot be read, the
 * tests expect undefined and not zero, so that a gap does not look like an empty balance.
 */
import { sumOf } from '@/core/money';
import { pounds } from '@/testing/amounts';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { mapDriverPayout, mapStoreSettlement, mapTenantIncome, tenantSummary } from './tenantFinance';

// A lower-case code and an amount sent as text are both read, and a loss stays negative. Without a
// currency the amounts go but the count of 3 remains, as it needs none.
test.each<[string, unknown, object]>([
  [
    'amounts in whole units',
    { summary: { currencyCode: 'syp', deliveredOrdersCount: 3, netIncome: -12.5, totalMerchantOrderBasis: '900' } },
    { deliveredOrders: 3, netTenantPosition: pounds(-12.5), grossEligibleSales: pounds(900) },
  ],
  [
    'no currency',
    { summary: { deliveredOrdersCount: '3', netIncome: 12.5 } },
    { currency: null, deliveredOrders: 3, netTenantPosition: undefined },
  ],
  [
    'what is no amount',
    { summary: { currencyCode: 'SYP', deliveredOrdersCount: -1, netIncome: 'much' } },
    { deliveredOrders: undefined, netTenantPosition: undefined, driverSalaryTotal: undefined },
  ],
])('a tenant’s income with %s', (_, payload, expected) => {
  expect(mapTenantIncome(payload)).toMatchObject(expected);
});

// The first name of a field wins unless it is null or missing: the count 0 is kept over 4, while a
// null basis gives way to 50.
test.each<[object, object]>([
  [{}, { deliveredOrders: 0, merchantNet: undefined }],
  [
    { ordersCount: '4', ordersValueTotal: 50, totalDeliveryFeeStore: 5, netToStore: 45, tenantRule: { label: '10%' } },
    { deliveredOrders: 4, grossEligibleSales: pounds(50), merchantNet: pounds(45), tenantRuleLabel: '10%' },
  ],
  [
    { deliveredOrdersCount: 0, ordersCount: 4, merchantOrderBasis: null, ordersValueTotal: 50, merchantNetAmount: 'x' },
    { deliveredOrders: 0, grossEligibleSales: pounds(50), merchantNet: undefined },
  ],
])('what is due to a store, from %j', (payload, expected) => {
  expect(mapStoreSettlement({ currencyCode: 'SYP', ...payload })).toMatchObject(expected);
});

test('what is due to a driver', () => {
  // 150000 cents are 1500 pounds. The null currency gives way to the default, and the missing name
  // to the driver's id.
  const payout = { driverId: 'd1', totalDueCents: 150_000, currency: null, orderDetails: [{}, {}] };
  expect(mapDriverPayout(payout)).toMatchObject({ driverName: 'd1', deliveries: 2, amountDue: pounds(1500) });
  expect(mapDriverPayout({ ...payout, orderDetails: undefined, totalOrders: 3 }).deliveries).toBe(3);
  // A currency that is sent but unreadable is not replaced by the default.
  expect(mapDriverPayout({ ...payout, currency: 'S' }).amountDue).toBeUndefined();
});

test('the summary adds up, and a store with unreadable amounts does not remove the others', async () => {
  const { world } = connectSandbox();
  const tenant = await signIn('tenant');
  const { merchantSettlements, merchantNetTotal, driverPayoutSummaries } = await tenantSummary(tenant);
  expect(merchantNetTotal?.minor).toBeGreaterThan(0n);
  expect(sumOf(merchantSettlements.map(({ merchantNet }) => merchantNet))).toEqual(merchantNetTotal);
  expect(driverPayoutSummaries[0]?.amountDue?.minor).toBeGreaterThan(0n);

  // The second store has no currency code, so its 5 cannot be an amount, yet it keeps its place in
  // the list.
  const body = {
    stores: [
      { storeId: 's1', currencyCode: 'SYP', netToStore: 5 },
      { storeId: 's2', netToStore: 5 },
    ],
  };
  planFault(world, { path: '/api/tenant/settlements', kind: 'refuse', status: 200, body });
  const { merchantSettlements: stores } = await tenantSummary(tenant);
  expect(stores.map(({ merchantNet }) => merchantNet)).toEqual([pounds(5), undefined]);
});
