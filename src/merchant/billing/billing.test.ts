/*
 * Checks how filters choose statements and orders, how typed days become a period, and how orders
 * become rows of the exported file. The samples are server payloads sent through the real mapping
 * functions, so a change in those can fail these tests too.
 */
import { mapFinanceStatement, mapMerchantSettlementOrder } from '@/finance/statements/merchantSettlements';
import type { SettlementOrderPayload, SettlementStatementPayload } from '@/finance/statements/settlementAnswer';
import { type BillingFilter, periodOf, visibleOrders, visibleStatements } from './billing';
import { ledgerTable } from './billingDocuments';

const totals = {
  ordersCount: 1,
  grossEligibleSalesCents: 0,
  tenantShareAmountCents: 0,
  merchantNetAmountCents: 0,
  merchantDeliveryFeeEntitlementCents: 0,
  onlineGrossEligibleSalesCents: 0,
  codGrossEligibleSalesCents: 0,
  onlineOrdersCount: 0,
  codOrdersCount: 1,
};

/**
 * The period spans the whole UTC day, so it holds an order delivered at 10:00 on that day.
 */
const statementOf = (id: string, status: SettlementStatementPayload['status'], day: string) =>
  mapFinanceStatement({
    id,
    status,
    currencyCode: 'SYP',
    totals,
    createdAt: day,
    updatedAt: day,
    periodStart: `${day}T00:00:00.000Z`,
    periodEnd: `${day}T23:59:59.999Z`,
    dueAt: `${day}T00:00:00.000Z`,
  });
const statements = [
  statementOf('open', 'OPEN', '2026-05-03'),
  statementOf('paid', 'MARKED_PAID_BY_TENANT_PENDING_STORE_CONFIRM', '2026-05-02'),
  statementOf('settled', 'CONFIRMED_RECEIVED_BY_STORE', '2026-05-01'),
];

/**
 * The amounts agree: 100,050 less the delivery part of 10,050 leaves 90,000 for the store.
 */
const orderOf = (id: string, paymentChannel: SettlementOrderPayload['paymentChannel'], day: string) =>
  mapMerchantSettlementOrder({
    id,
    orderNumber: id,
    status: 'DELIVERED',
    paymentMethod: 'SHAM_CASH',
    paymentChannel,
    driverName: '=Ali',
    createdAt: `${day}T09:00:00.000Z`,
    deliveredAt: `${day}T10:00:00.000Z`,
    currencyCode: 'SYP',
    merchantOrderBasisCents: 100_050,
    deliveryFeeAppliedCents: 10_050,
    payoutToStoreCents: 90_000,
  });
/**
 * 'a' and 'b' fall on the days of the settled and the paid statement. 'c' falls in none, which is
 * why PENDING finds it.
 */
const orders = [
  orderOf('a', 'CASH', '2026-05-01'),
  orderOf('b', 'ONLINE', '2026-05-02'),
  orderOf('c', 'CASH', '2026-05-09'),
];

test.each<[Partial<BillingFilter>, string[], string[]]>([
  [{}, ['open', 'paid', 'settled'], ['a', 'b', 'c']],
  [{ status: 'PAID' }, ['paid'], ['b']],
  [{ status: 'SETTLED' }, ['settled'], ['a']],
  [{ status: 'PENDING' }, ['open'], ['c']],
  [{ channel: 'COD' }, ['open', 'paid', 'settled'], ['a', 'c']],
  [{ search: ' MONA ' }, [], ['b']],
  [{ search: 'ORD-E70C2DE5' }, [], ['b']],
])('with %j the store sees the statements %j and the orders %j', (changed, wantedStatements, wantedOrders) => {
  const filter: BillingFilter = { channel: 'ALL', status: 'ALL', search: '', ...changed };
  // Just 'b' has a customer, so ' MONA ' proves that spaces and case are ignored.
  const customerOf = (id: string) => (id === 'b' ? 'Mona' : undefined);
  expect(visibleStatements(statements, filter, ({ id }) => [id]).map(({ id }) => id)).toEqual(wantedStatements);
  expect(visibleOrders(orders, statements, filter, customerOf).map(({ orderId }) => orderId)).toEqual(wantedOrders);
});

test('a period of two typed days runs from the first moment of the one to the last of the other', () => {
  // Days begin at UTC+3, so 1 May starts at 21:00 UTC on 30 April. Arabic digits and a trailing
  // space are accepted.
  expect(periodOf('custom', { from: '٢٠٢٦-٠٥-٠١', to: '2026-05-02 ' })).toEqual({
    range: 'custom',
    from: '2026-04-30T21:00:00.000Z',
    to: '2026-05-02T20:59:59.999Z',
  });
  // One missing day makes the whole period null.
  expect(periodOf('custom', { from: '2026-05-02', to: '' })).toBeNull();
});

test('a row of the file has a value below each heading, with days that can be sorted and hundredths', () => {
  const [heads, row] = ledgerTable(orders, 'en');
  expect(row).toHaveLength(heads?.length ?? 0);
  expect(row?.slice(2, 4)).toEqual(['2026-05-01', '2026-05-01']);
  // Hundredths become decimals, and 1000.50 - 100.50 - 0.00 = 900.00.
  expect(row?.slice(8, 12)).toEqual(['1000.50', '100.50', '0.00', '900.00']);
});
