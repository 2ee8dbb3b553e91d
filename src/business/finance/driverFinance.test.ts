/*
 * Covers how payout statements and earnings are read, summed up by tenant and currency, and
 * confirmed. Most table rows change one valid base record, so that they show only what differs.
 * The last test goes through the api to a sandbox server, with faults planned to lose one answer
 * and to damage another.
 */
import { PASSWORD } from '../../../sandbox/accounts/accounts';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { api } from '../adapter';
import { mapEarningEntry, mapPayoutStatement, summarizeDriverFinance } from './driverFinance';

/**
 * Both records are worth the same: the statement counts 150,000 minor units, which are 1,500 in
 * the major unit that the earning uses.
 */
const due = { id: 'p1', totalDueCents: 150_000, currency: 'SYP' };
const earned = { orderId: 'o1', amount: 1500, currency: 'SYP' };

test.each<[string, object, object]>([
  [
    'what is not said',
    {},
    { statementNumber: 'p1', tenantName: undefined, status: 'WAITING_APPROVAL', paidAt: undefined, orderDetails: [] },
  ],
  [
    'an unusual spelling',
    { currency: ' syp ', status: 'paid_by_tenant', statementNumber: 7 },
    { currency: 'SYP', status: 'PAID_BY_TENANT', statementNumber: '7' },
  ],
  ['a cancellation, which is nothing to confirm', { status: 'cancelled' }, { status: 'CANCELLED' }],
  ['money that the driver owes', { totalDueCents: -500 }, { totalDueCents: -500 }],
])('a payout statement with %s', (_, changes, expected) => {
  // Only the fields that a row names are compared, so a row says nothing about the rest of the
  // statement.
  expect(mapPayoutStatement({ ...due, ...changes })).toMatchObject(expected);
});

// Amounts of a single order are read leniently: -40 becomes 0 and the text "250.6" becomes 251,
// where the total of a statement keeps its sign or throws. In the last row the full time of
// delivery wins over the separate day and time.
test.each<[object, object]>([
  [
    {},
    {
      orderId: '',
      storeName: undefined,
      paymentChannel: 'ONLINE',
      orderValueCents: 0,
      driverRuleLabel: 'Driver payout',
      deliveryContext: 'Delivered-order-only truth',
    },
  ],
  [
    { driverPayoutCents: -40, deliveryBasisCents: '250.6' },
    { driverPayoutCents: 0, deliveryBasisCents: 251 },
  ],
  [{ deliveryDate: '2026-03-01', deliveryTime: '09:30' }, { deliveredAtISO: '2026-03-01T09:30:00.000Z' }],
  [
    { deliveredAtISO: '2026-03-01T10:00:00Z', deliveryDate: '2026-03-02', deliveryTime: '09:30' },
    { deliveredAtISO: '2026-03-01T10:00:00Z' },
  ],
])('a paid order of %j', (order, expected) => {
  // The order is wrapped in a statement because the function that reads a single order is not
  // exported.
  expect(mapPayoutStatement({ ...due, orderDetails: [order] }).orderDetails).toMatchObject([expected]);
});

// An empty createdAt is kept, but a missing one becomes the present moment, which is why only its
// closing Z can be compared.
test.each<[object, object]>([
  [{}, { paidStatus: 'UNPAID', paymentChannel: 'ONLINE', tenantId: undefined, createdAt: expect.stringMatching(/Z$/) }],
  [
    { paidStatus: 'paid', createdAt: '', tenantName: 'نولتو' },
    { paidStatus: 'PAID', createdAt: '', tenantName: 'نولتو' },
  ],
])('an earning with %j', (changes, expected) => {
  expect(mapEarningEntry({ ...earned, ...changes })).toMatchObject(expected);
});

// The calls are wrapped in functions because they throw, and would otherwise do so while the table
// is being built. 2 ** 53 is one more than the largest safe integer. The HTML page is read as a
// record without a total, so the minor amount is the first thing found missing.
test.each([
  ['FINANCE_MINOR_UNAVAILABLE', () => mapPayoutStatement({ ...due, totalDueCents: '150000' })],
  ['FINANCE_MINOR_UNAVAILABLE', () => mapPayoutStatement({ ...due, totalDueCents: 2 ** 53 })],
  ['FINANCE_CURRENCY_UNAVAILABLE', () => mapPayoutStatement({ ...due, currency: 'pounds' })],
  ['FINANCE_AMOUNT_UNAVAILABLE', () => mapEarningEntry({ ...earned, amount: '1500' })],
  ['FINANCE_CURRENCY_UNAVAILABLE', () => mapEarningEntry({ ...earned, currency: undefined })],
  ['FINANCE_MINOR_UNAVAILABLE', () => mapPayoutStatement('<!doctype html>')],
  [
    'Invalid time value',
    () => mapPayoutStatement({ ...due, orderDetails: [{ deliveryDate: '1/3', deliveryTime: '9' }] }),
  ],
])('money is never guessed: %s', (message, map) => {
  expect(map).toThrow(message);
});

test('earnings are counted for each tenant and each currency', () => {
  // The third earning has no tenant name but shares tenant and currency with the first, so both
  // are counted under the first one's name. The second differs in currency and the last has no
  // tenant, which makes three groups.
  const earnings = [
    { ...earned, tenantId: 't1', tenantName: 'نولتو', paidStatus: 'PAID' },
    { ...earned, currency: 'USD', tenantId: 't1' },
    { ...earned, tenantId: 't1' },
    earned,
  ].map(mapEarningEntry);
  const summary = summarizeDriverFinance([mapPayoutStatement({ ...due, status: 'ISSUED' })], earnings);
  expect(summary).toMatchObject({
    currency: null,
    totalDeliveries: 4,
    tenantBreakdown: [
      { tenantId: 't1', tenantName: 'نولتو', currency: 'SYP', deliveries: 2 },
      { tenantId: 't1', tenantName: 'Tenant', currency: 'USD', deliveries: 1 },
      { tenantId: undefined, tenantName: 'Tenant', currency: 'SYP', deliveries: 1 },
    ],
    statements: [{ amount: 1500, status: 'PUBLISHED', rawStatus: 'ISSUED', reference: 'p1' }],
  });
  expect(summary.earnings.map(({ status }) => status)).toEqual(['SETTLED', 'PENDING', 'PENDING', 'PENDING']);
  expect(summarizeDriverFinance([], []).currency).toBeNull();
});

test('a driver reads what is due, and confirms what has come', async () => {
  const { world } = connectSandbox();
  const { auth, drivers, finance } = api();
  const credentials = { email: 'driver@devid.example', password: PASSWORD, role: 'driver', deviceId: 'phone' } as const;
  const driver = await auth.login({ ...credentials, locale: 'ar' });

  const { statements, earnings, currency } = await finance.driverSummary(driver);
  const sum = (rows: { amount: number }[]) => rows.reduce((total, { amount }) => total + amount, 0);
  expect(currency).toBe('SYP');
  // Without this check, two empty lists would pass the comparison below as 0 and 0.
  expect(sum(statements)).toBeGreaterThan(0);
  expect(sum(statements)).toBe(sum(earnings));

  const paid = statements.find(({ rawStatus }) => rawStatus === 'WAITING_APPROVAL');
  if (!paid) throw new Error('Nothing has been paid.');
  // The answer to the confirmation gets lost, so the outcome has to come from reading the
  // statements again.
  planFault(world, { path: '/api/driver/payouts', method: 'PATCH', kind: 'dropAnswer' });
  expect(await drivers.confirmPayout(driver, paid.id, jest.fn())).toMatchObject({
    id: paid.id,
    status: 'PAID_CONFIRMED',
  });
  const after = await drivers.payouts(driver);
  expect(after.find(({ id }) => id === paid.id)).toMatchObject({ status: 'PAID_CONFIRMED' });

  // A status of 200 with an object instead of the bare list has to be an error, or the driver
  // would seem to have earned nothing.
  planFault(world, { path: '/api/driver/earnings', kind: 'refuse', status: 200, body: { earnings: [] } });
  await expect(drivers.earnings(driver)).rejects.toMatchObject({ code: 'UNKNOWN' });
});
