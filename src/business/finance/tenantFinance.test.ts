/*
 * Checks how a tenant's finance answers are read, first with small payloads given straight to the
 * mappers, then with a whole summary fetched through the API from the sandbox server. The cases
 * mark out two policies: income that cannot be read becomes null, while a store or driver row
 * without a usable currency throws.
 */
import { PASSWORD } from '../../../sandbox/accounts/accounts';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { api } from '../adapter';
import { mapDriverPayout, mapStoreSettlement, mapTenantIncome } from './tenantFinance';

// Each row names only the fields it is about, as toMatchObject ignores the rest. A negative income
// is kept, a negative count is not, and an amount given as text is null rather than converted.
test.each<[string, unknown, object]>([
  [
    'amounts in pounds',
    { summary: { currencyCode: 'syp', deliveredOrdersCount: 3, netIncome: -12.5, totalMerchantOrderBasis: 900 } },
    { currency: 'SYP', completedOrders: 3, netTenantPosition: -12.5, grossEligibleSales: 900, totalRevenue: 900 },
  ],
  [
    'no currency',
    { summary: { deliveredOrdersCount: 3, netIncome: 12.5 } },
    { currency: null, deliveredOrders: 3, netTenantPosition: null },
  ],
  [
    'amounts in text',
    { summary: { currencyCode: 'SYP', deliveredOrdersCount: -1, netIncome: '12' } },
    { currency: 'SYP', deliveredOrders: null, netTenantPosition: null, driverSalaryTotal: null },
  ],
  ['a page in place of an answer', '<!doctype html>', { currency: null, deliveredOrders: null, totalRevenue: null }],
])('a tenant’s income with %s', (_, payload, expected) => {
  expect(mapTenantIncome(payload)).toMatchObject(expected);
});

// In the last row a count of 0 wins over ordersCount, because only null or undefined gives way to
// the second name. The null basis does give way, to 50, and the unreadable net amount reads as 0.
test.each<[object, object]>([
  [{}, { storeId: '', deliveredOrders: 0, merchantNet: 0, tenantRuleLabel: undefined, status: undefined }],
  [
    { ordersCount: '4', ordersValueTotal: 50, totalDeliveryFeeStore: 5, netToStore: 45, tenantRule: { label: '10%' } },
    { deliveredOrders: 4, grossEligibleSales: 50, tenantRevenueShare: 5, merchantNet: 45, tenantRuleLabel: '10%' },
  ],
  [
    { deliveredOrdersCount: 0, ordersCount: 4, merchantOrderBasis: null, ordersValueTotal: 50, merchantNetAmount: 'x' },
    { deliveredOrders: 0, grossEligibleSales: 50, merchantNet: 0 },
  ],
])('what is due to a store, from %j', (payload, expected) => {
  // The currency is put in here because the mapper throws without one, which lets the rows leave
  // it out.
  expect(mapStoreSettlement({ currencyCode: 'SYP', ...payload })).toMatchObject(expected);
});

test('what is due to a driver', () => {
  const payout = { driverId: 'd1', totalDueCents: 150_000, currency: 'SYP', orderDetails: [{}, {}] };
  expect(mapDriverPayout(payout)).toMatchObject({
    driverName: 'd1',
    deliveries: 2,
    amountDue: 1500,
    status: 'WAITING_APPROVAL',
  });
  // This payout lacks both amount and currency. The amount is worked out first, so its error is
  // the one that shows.
  expect(() => mapDriverPayout({ driverId: 'd1' })).toThrow('FINANCE_MINOR_UNAVAILABLE');
  expect(() => mapDriverPayout({ ...payout, currency: 'S' })).toThrow('FINANCE_CURRENCY_UNAVAILABLE');
  expect(() => mapStoreSettlement({})).toThrow('FINANCE_CURRENCY_UNAVAILABLE');
});

test('the summary adds up, and one unreadable row fails all of it', async () => {
  const { world } = connectSandbox();
  const { auth, finance } = api();
  const credentials = { email: 'tenant@devid.example', password: PASSWORD, role: 'tenant', deviceId: 'phone' } as const;
  const tenant = await auth.login({ ...credentials, locale: 'ar' });

  const { merchantSettlements, merchantNetTotal, driverPayoutSummaries } = await finance.tenantSummary(tenant);
  expect(merchantNetTotal).toBeGreaterThan(0);
  // toBe allows no rounding difference: the stores' net amounts must add up to exactly the total
  // that the income answer gives.
  expect(merchantSettlements.reduce((sum, { merchantNet }) => sum + merchantNet, 0)).toBe(merchantNetTotal);
  expect(driverPayoutSummaries[0]?.amountDue).toBeGreaterThan(0);

  // The second store has no currency. The planned answer has status 200, so the request itself
  // succeeds and the rejection comes from mapping that row.
  const body = { stores: [{ storeId: 's1', currencyCode: 'SYP' }, { storeId: 's2' }] };
  planFault(world, { path: '/api/tenant/settlements', kind: 'refuse', status: 200, body });
  await expect(finance.tenantSummary(tenant)).rejects.toThrow('FINANCE_CURRENCY_UNAVAILABLE');
});
