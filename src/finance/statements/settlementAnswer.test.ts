/*
 * Feeds answers to the validation and checks what it returns or which code it throws. The
 * constants below form one valid answer, and each case replaces a small part of it, so the code
 * can be traced to that change. The first two tables cover valid and faulty answers, and the third
 * compares the period of a custom query with the period that the answer covers.
 */
import { type SettlementQuery, validateMerchantSettlementLists } from './settlementAnswer';

/**
 * The amounts agree with each other: 90,000 for the store and 10,000 for the operator make up the
 * sales of 100,000. One time has milliseconds and the other has none, and both forms are valid.
 */
const order = {
  id: 'o1',
  orderNumber: 'ORD-1',
  paymentMethod: 'COD',
  driverName: 'يوسف',
  status: 'DELIVERED',
  paymentChannel: 'CASH',
  createdAt: '2026-03-01T09:00:00Z',
  deliveredAt: '2026-03-01T10:00:00.000Z',
  currencyCode: 'SYP',
  merchantOrderBasisCents: 100_000,
  deliveryFeeAppliedCents: 10_000,
  payoutToStoreCents: 90_000,
};
/**
 * It has no `storeConfirmedAt`, which is allowed while the status is "OPEN". Cases that change the
 * status to confirmed must add it.
 */
const statement = {
  id: 's1',
  periodStart: '2026-03-01T00:00:00Z',
  periodEnd: '2026-03-08T00:00:00Z',
  dueAt: '2026-03-11T00:00:00Z',
  createdAt: '2026-03-08T00:00:00Z',
  updatedAt: '2026-03-08T00:00:00Z',
  currencyCode: 'SYP',
  status: 'OPEN',
  totals: {
    ordersCount: 1,
    grossEligibleSalesCents: 100_000,
    tenantShareAmountCents: 10_000,
    merchantNetAmountCents: 90_000,
    onlineGrossEligibleSalesCents: 0,
    codGrossEligibleSalesCents: 100_000,
    onlineOrdersCount: 0,
    codOrdersCount: 1,
  },
};
/**
 * The order's delivery on 1 March at 10:00 lies within this week. Cases move either the delivery
 * or these ends to get outside it.
 */
const scope = { range: '7d', from: '2026-03-01T00:00:00Z', to: '2026-03-08T00:00:00Z' };
const summary = {
  currencyCode: 'SYP',
  deliveredOrdersCount: 1,
  grossEligibleSalesCents: 100_000,
  tenantShareAmountCents: 10_000,
  merchantNetAmountCents: 90_000,
};
/**
 * Cases spread this object and do not change it, so they cannot affect one another.
 */
const answer = { generatedAt: '2026-03-08T00:00:00Z', scope, summary, orders: [order], settlements: [statement] };

/**
 * The changes come last and so win over the valid fields. A field set to undefined counts as
 * missing.
 */
const withOrder = (changes: object) => ({ ...answer, orders: [{ ...order, ...changes }] });
const withStatement = (changes: object) => ({ ...answer, settlements: [{ ...statement, ...changes }] });

test.each<[string, object]>([
  ['fields that the app does not know', withOrder({ tip: 5 })],
  ['an order delivered at the very end of the period', withOrder({ deliveredAt: scope.to })],
  ['a statement in another currency than the sums', withStatement({ currencyCode: 'USD' })],
  [
    'a payment that the store has confirmed',
    withStatement({ status: 'CONFIRMED_RECEIVED_BY_STORE', storeConfirmedAt: '2026-03-09T08:00Z' }),
  ],
])('accepts %s', (_, payload) => {
  const { orders, settlements } = payload as typeof answer;
  // The query asks for "30d" and the scope says "7d", which passes because only a custom period is
  // compared. The equality also shows that unknown fields such as `tip` are kept, and that the
  // scope and summary are not returned.
  expect(validateMerchantSettlementLists(payload, { range: '30d' })).toEqual({ orders, settlements });
});

// The codes depend on the order of the checks: first the period, then the summary and the lengths
// of the lists, then their members. So 50,001 equal orders fail by length, while 50,000 get past
// it and fail as duplicates. The order in another currency also has a negative amount, but its
// currency is checked earlier and names the error.
test.each<[string, string, unknown]>([
  ['TEXT_INVALID', 'nothing', null],
  ['TEXT_INVALID', 'a page', '<!doctype html>'],
  ['DATE_INVALID', 'a time with an offset', { ...answer, generatedAt: '2026-03-08T00:00:00+03:00' }],
  ['SCOPE_INVALID', 'no period', { ...answer, scope: undefined }],
  ['SCOPE_INVALID', 'an unknown range', { ...answer, scope: { ...scope, range: '2d' } }],
  [
    'SCOPE_INVALID',
    'a period that ends before it begins',
    { ...answer, scope: { ...scope, to: order.createdAt, from: scope.to } },
  ],
  ['CURRENCY_INVALID', 'no sums', { ...answer, summary: null }],
  ['CURRENCY_INVALID', 'a currency in small letters', { ...answer, summary: { ...summary, currencyCode: 'syp' } }],
  ['AMOUNT_INVALID', 'an amount in text', { ...answer, summary: { ...summary, merchantNetAmountCents: '90000' } }],
  ['LIST_INVALID', 'no orders', { ...answer, orders: undefined }],
  ['LIST_INVALID', 'an order too many', { ...answer, orders: Array(50_001).fill(order) }],
  ['LIST_INVALID', 'a statement too many', { ...answer, settlements: Array(501).fill(statement) }],
  ['TEXT_INVALID', 'an order that is none', { ...answer, orders: [null] }],
  ['ORDER_DUPLICATE', 'the longest list there may be, of one order', { ...answer, orders: Array(50_000).fill(order) }],
  ['TEXT_INVALID', 'a blank driver', withOrder({ driverName: ' ' })],
  ['ORDER_INVALID', 'an order on its way', withOrder({ status: 'ON_THE_WAY' })],
  ['ORDER_INVALID', 'an unknown payment channel', withOrder({ paymentChannel: 'WALLET' })],
  ['ORDER_OUTSIDE_SCOPE', 'an order a millisecond late', withOrder({ deliveredAt: '2026-03-08T00:00:00.001Z' })],
  ['CURRENCY_MISMATCH', 'an order in another currency', withOrder({ currencyCode: 'USD', payoutToStoreCents: -1 })],
  ['AMOUNT_INVALID', 'less than nothing for the store', withOrder({ payoutToStoreCents: -1 })],
  ['TEXT_INVALID', 'cash that nobody collected', withOrder({ cashCollectedBySnapshot: null })],
  ['STATEMENT_DUPLICATE', 'the longest list of one statement', { ...answer, settlements: Array(500).fill(statement) }],
  ['PERIOD_INVALID', 'a statement that ends before it begins', withStatement({ periodStart: '2026-03-09T00:00:00Z' })],
  ['STATUS_INVALID', 'an unknown status', withStatement({ status: 'PAID' })],
  ['TEXT_INVALID', 'a confirmation without its time', withStatement({ status: 'CONFIRMED_RECEIVED_BY_STORE' })],
  ['TEXT_INVALID', 'a confirmation at no time', withStatement({ storeConfirmedAt: null })],
  ['AMOUNT_INVALID', 'no totals', withStatement({ totals: undefined })],
  ['AMOUNT_INVALID', 'half an order', withStatement({ totals: { ...statement.totals, codOrdersCount: 0.5 } })],
])('says %s for %s', (code, _, payload) => {
  // An error object makes `toThrow` compare the whole message, where a string would also match a
  // part of it. No query is passed, so the comparison with a custom period is skipped.
  expect(() => validateMerchantSettlementLists(payload)).toThrow(new Error(`MERCHANT_SETTLEMENT_${code}`));
});

/**
 * The answer covers 1 March 00:00 to 8 March 00:00. It therefore starts one hour before this
 * period and ends one second after it, both less than a day.
 */
const custom = { range: 'custom', from: '2026-03-01T01:00:00Z', to: '2026-03-07T23:59:59Z' } as const;

// The cases sit on the limits. A start on 2 March at 00:00 makes the answer begin exactly 24 hours
// early, which is already too much. An end one second past 8 March makes the answer one second too
// short. The last two cases fail earlier, when the query's own times are checked.
test.each<[string, SettlementQuery, object, string | undefined]>([
  ['whole days around it', custom, {}, undefined],
  ['a day more at its start', { ...custom, from: '2026-03-02T00:00:00Z' }, {}, 'SCOPE_MISMATCH'],
  ['a day more at its end', { ...custom, to: '2026-03-07T00:00:00Z' }, {}, 'SCOPE_MISMATCH'],
  ['less than it', { ...custom, to: '2026-03-08T00:00:01Z' }, {}, 'SCOPE_MISMATCH'],
  ['another range', custom, { range: '7d' }, 'SCOPE_MISMATCH'],
  ['a period that ends before it begins', { ...custom, from: custom.to, to: custom.from }, {}, 'SCOPE_MISMATCH'],
  ['a period without an end', { range: 'custom', from: custom.from }, {}, 'TEXT_INVALID'],
  ['a day without a time', { ...custom, from: '2026-03-01' }, {}, 'DATE_INVALID'],
])('a custom period answered with %s', (_, query, changes, code) => {
  // `toThrow` needs a function to call. The scope is set to "custom" because the answer must name
  // the same range as the query, and the one case with `changes` overrides that again.
  const check = () =>
    validateMerchantSettlementLists({ ...answer, scope: { ...scope, range: 'custom', ...changes } }, query);
  if (code) expect(check).toThrow(new Error(`MERCHANT_SETTLEMENT_${code}`));
  else expect(check).not.toThrow();
});
