/*
 * Runs the store's settlement calls against a sandbox server and compares the results with the
 * orders in the sandbox's `world`. One merchant session is signed in before the tests and shared
 * by them. Tests of faulty answers plan a reply in `world`, while the test of request paths
 * replaces `fetch` itself and so does not reach the sandbox. The last two tables need no server:
 * they pass values straight to the functions that project totals and map status codes.
 */
import { sumOf } from '@/core/money';
import type { MobileSession } from '@/core/session/record';
import { pounds } from '@/testing/amounts';
import { signIn } from '@/testing/signIn';
import { shares } from '../../../sandbox/orders/orders';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, person } from '../../../sandbox/server/inTests';
import { mapFinanceStatus } from './financeStatus';
import { merchantSettlements, projectMerchantFinanceSummary } from './merchantSettlements';

const sandbox = connectSandbox();
const { world } = sandbox;
let merchant: MobileSession;
beforeAll(async () => {
  merchant = await signIn('merchant', { locale: 'ar' });
});
// The test of request paths replaces the global `fetch`. Without this the later tests would run
// with the replaced one.
afterEach(() => jest.restoreAllMocks());

test('the orders of a period add up to its totals', async () => {
  const summary = await merchantSettlements.merchantSummary(merchant, { range: '30d' });
  const { settlements, merchantNetTotal, deliveryFeeTotal } = summary;
  expect(summary).toMatchObject({
    currency: 'SYP',
    deliveredOrders: settlements.length,
    merchantNetTotal: { currency: 'SYP' },
  });
  // A total above zero shows that there were earnings to add up, so that the sums below compare
  // more than nothing with nothing.
  expect(merchantNetTotal?.minor).toBeGreaterThan(0n);
  expect(sumOf(settlements.map(({ merchantNet }) => merchantNet))).toEqual(merchantNetTotal);
  // The delivery fee that a store earns with its own driver is a separate amount, so that the sum can be checked.
  for (const { orderId, merchantNet, tenantShare, deliveryFee, ...order } of settlements) {
    const behind = world.orders.find(({ id }) => id === orderId);
    // An order that `world` does not have gives -1, which differs from the 0 of a missing fee. The
    // test then fails instead of taking the order for one without a fee.
    expect(deliveryFee?.minor ?? 0n).toBe(BigInt(behind ? shares(behind).deliveryForStore : -1));
    // The store's net already includes its delivery fee, so the fee is taken off again. With a net
    // of 950, a share of 100 and a fee of 50, the sales are 1000.
    const sales = (merchantNet?.minor ?? 0n) + (tenantShare?.minor ?? 0n) - (deliveryFee?.minor ?? 0n);
    expect(sales).toBe(order.grossEligibleSales?.minor);
  }
  // An order without a fee becomes an empty list, which `flatMap` drops, so `sumOf` gets nothing
  // but amounts.
  expect(deliveryFeeTotal).toEqual(sumOf(settlements.flatMap(({ deliveryFee }) => deliveryFee ?? [])));
});

test('a custom period contains only its own orders', async () => {
  const day = (daysAgo: number) => new Date(Date.now() - daysAgo * 86_400_000).toISOString();
  const query = { range: 'custom', from: day(9), to: day(2) } as const;
  const { settlements } = await merchantSettlements.merchantSummary(merchant, query);
  // `every` is true for an empty list, so the next check would prove nothing without this one.
  expect(settlements.length).toBeGreaterThan(0);
  expect(settlements.every(({ deliveredAt }) => deliveredAt >= query.from && deliveredAt <= query.to)).toBe(true);
});

test('a payment that the tenant has marked is settled once the store confirms it', async () => {
  // A function rather than a value, because the statements must be read again after the
  // confirmation.
  const statements = async () => (await merchantSettlements.merchantSummary(merchant, { range: '3m' })).statements;
  const marked = (await statements()).find(({ rawStatus }) => rawStatus.startsWith('MARKED_PAID'));
  if (!marked) throw new Error('Nothing has been paid.');
  expect(marked).toMatchObject({ status: 'PENDING', storeConfirmedAt: undefined, reference: marked.id });
  expect(sumOf([marked.onlineGross, marked.codGross])).toEqual(marked.grossEligibleSales);

  await merchantSettlements.confirmMerchantStatement(merchant, marked.id);
  // Found by its id, since its raw status is expected to have changed by now.
  const confirmed = (await statements()).find(({ id }) => id === marked.id);
  expect(confirmed).toMatchObject({
    status: 'SETTLED',
    merchantNet: marked.merchantNet,
    storeConfirmedAt: expect.any(String),
  });
});

test.each<[string, boolean, object]>([
  ['with a number for its id', true, { id: 7 }],
  ['with null for who has collected its cash', false, { cashCollectedBySnapshot: null }],
])('a list with an order %s is read: %s', async (_, isRead, change) => {
  // Starts from a real answer of the sandbox and changes one field of its first order, so the
  // outcome depends on that field alone.
  const { body } = await (await person(sandbox, 'merchant', 'MERCHANT'))('GET /api/merchant/settlements?range=30d');
  Object.assign(body.orders[0], change);
  planFault(world, { path: '/api/merchant/settlements', kind: 'refuse', status: 200, body });
  const read = merchantSettlements.merchantSummary(merchant, { range: '30d' });
  // The schema accepts an id only as text, so the 7 must have become "7" before the check. Null
  // stays a fault, as the optional field may be absent but not null.
  if (isRead) expect((await read).settlements[0]).toMatchObject({ orderId: '7' });
  else await expect(read).rejects.toThrow('MERCHANT_SETTLEMENT_TEXT_INVALID');
});

test('an answer with a fault is an error as a whole', async () => {
  // The answer lacks `generatedAt`, which is checked first, hence the code for text and not the
  // one for lists.
  planFault(world, { path: '/api/merchant/settlements', kind: 'refuse', status: 200, body: { orders: [] } });
  await expect(merchantSettlements.merchantSummary(merchant)).rejects.toThrow('MERCHANT_SETTLEMENT_TEXT_INVALID');
});

test.each<[string, () => Promise<unknown>, string, string | undefined]>([
  ['confirming', () => merchantSettlements.confirmMerchantStatement(merchant, 'a/b'), 'a%2Fb/confirm', undefined],
  [
    'marking as paid',
    () => merchantSettlements.markMerchantStatementPaid(merchant, 'a?b', { note: 'x' }),
    'a%3Fb/pay',
    '{"note":"x"}',
  ],
])('%s names exactly one statement', async (_, send, path, body) => {
  const fetch = jest.spyOn(globalThis, 'fetch').mockResolvedValue(Response.json({}));
  await send();
  // The `$` ends the path right after the action. An id such as "a/b" must arrive as "a%2Fb", or
  // its slash would split it into two parts of the path.
  expect(fetch).toHaveBeenCalledWith(
    expect.stringMatching(new RegExp(`/api/merchant/settlements/${path}$`)),
    expect.objectContaining({ method: 'POST', body }),
  );
});

// 1250 hundredths are 12.5 pounds. In the second row the small letters make the currency invalid,
// which removes the amounts but leaves the count of 2.
test.each([
  [{ currencyCode: 'SYP', merchantNetAmountCents: 1250, grossEligibleSalesCents: 'all' }, pounds(12.5), null],
  [{ currencyCode: 'syp', merchantNetAmountCents: 1250, deliveredOrdersCount: 2 }, undefined, 2],
  [null, undefined, null],
])('the totals of %j', (summary, merchantNetTotal, deliveredOrders) => {
  const totals = projectMerchantFinanceSummary({ summary });
  expect(totals).toMatchObject({ merchantNetTotal, deliveredOrders, grossEligibleSales: undefined });
});

// A payment marked by the operator shows as pending, not as paid, for as long as the store has yet
// to confirm it.
test.each([
  ['CONFIRMED_RECEIVED_BY_STORE', 'SETTLED'],
  ['settled', 'SETTLED'],
  ['PAID_BY_TENANT', 'PAID'],
  ['ISSUED', 'PUBLISHED'],
  ['MARKED_PAID_BY_TENANT_PENDING_STORE_CONFIRM', 'PENDING'],
])('a statement that is %s shows as %s', (status, shown) => {
  expect(mapFinanceStatus(status)).toBe(shown);
});
