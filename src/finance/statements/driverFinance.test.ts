import { sumOf } from '@/core/money';
import { pounds } from '@/testing/amounts';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { driverPay, earnedSince, mapEarningEntry, mapPayoutStatement, summarizeDriverFinance } from './driverFinance';

const due = { id: 'p1', totalDueCents: 150_000, currency: 'SYP' };
const earned = { orderId: 'o1', amount: 1500, currency: 'SYP' };

test.each<[string, object, object]>([
  ['what is not said', {}, { statementNumber: 'p1', tenantName: undefined, status: 'WAITING_APPROVAL' }],
  [
    'an unusual spelling',
    { currency: ' syp ', status: 'paid_by_tenant', statementNumber: 7 },
    { totalDue: pounds(1500), status: 'PAID_BY_TENANT', statementNumber: '7' },
  ],
  ["the operator's word for it", { status: 'AWAITING_DRIVER_APPROVAL' }, { status: 'WAITING_APPROVAL' }],
  ['a cancellation, which is nothing to confirm', { status: 'cancelled' }, { status: 'CANCELLED' }],
  ['money that the driver owes', { totalDueCents: -500 }, { totalDue: pounds(-5) }],
  ['a fraction of a hundredth', { totalDueCents: 150_000.4 }, { totalDue: pounds(1500) }],
  ['an amount that cannot be exact', { totalDueCents: 2 ** 53 }, { totalDue: undefined }],
  ['no currency', { currency: 'pounds' }, { totalDue: undefined }],
])('a payout statement with %s', (_, changes, expected) => {
  expect(mapPayoutStatement({ ...due, ...changes })).toMatchObject(expected);
});

test.each<[object, object]>([
  [{}, { orderId: '', storeName: undefined, paymentChannel: 'ONLINE', orderValue: undefined, deliveredAt: undefined }],
  [{ driverPayoutCents: 0 }, { driverPayout: pounds(0) }],
  [{ driverPayoutCents: '250.6' }, { driverPayout: pounds(2.51) }],
  [{ deliveryDate: '2026-03-01', deliveryTime: '09:30' }, { deliveredAt: '2026-03-01T09:30:00Z' }],
  [
    { deliveredAtISO: '2026-03-01T10:00:00Z', deliveryDate: '2026-03-02', deliveryTime: '09:30' },
    { deliveredAt: '2026-03-01T10:00:00Z' },
  ],
])('a paid order of %j', (order, expected) => {
  expect(mapPayoutStatement({ ...due, orderDetails: [order] }).orderDetails).toMatchObject([expected]);
});

test('earnings are counted for each tenant and each currency', () => {
  const earnings = [
    { ...earned, tenantId: 't1', tenantName: 'نولتو', paidStatus: 'paid' },
    { ...earned, currency: 'USD', tenantId: 't1' },
    { ...earned, tenantId: 't1' },
    earned,
  ].map(mapEarningEntry);
  const summary = summarizeDriverFinance([mapPayoutStatement({ ...due, status: 'ISSUED' })], earnings);
  expect(summary).toMatchObject({
    currency: undefined,
    totalDeliveries: 4,
    tenantBreakdown: [
      { tenantId: 't1', tenantName: 'نولتو', currency: 'SYP', deliveries: 2 },
      { tenantId: 't1', tenantName: 'Tenant', currency: 'USD', deliveries: 1 },
      { tenantId: undefined, tenantName: 'Tenant', currency: 'SYP', deliveries: 1 },
    ],
    statements: [{ amount: pounds(1500), status: 'PUBLISHED', rawStatus: 'ISSUED', reference: 'p1' }],
  });
  expect(summary.earnings.map(({ status }) => status)).toEqual(['SETTLED', 'PENDING', 'PENDING', 'PENDING']);
});

test('a bonus on a statement takes away nothing of what was earned since', () => {
  const statement = mapPayoutStatement({ ...due, orderDetails: [{ driverPayoutCents: 500 }] });
  expect(earnedSince([statement], [mapEarningEntry(earned)])).toMatchObject([{ totalDue: pounds(1500) }]);
});

test('a driver reads the statements, and confirms the receipt of a payment', async () => {
  const { world } = connectSandbox();
  const driver = await signIn('driver');
  const { statements, earnings } = await driverPay.summary(driver);
  const earned = new Map(earnings.map(({ orderId, amount }) => [orderId, amount]));
  for (const { totalDue, orderDetails } of await driverPay.payouts(driver)) {
    expect(totalDue?.minor).toBeGreaterThan(0n);
    expect(sumOf(orderDetails.map(({ orderId }) => earned.get(orderId)))).toEqual(totalDue);
  }

  const paid = statements.find(({ rawStatus }) => rawStatus === 'WAITING_APPROVAL');
  if (!paid) throw new Error('Nothing has been paid.');
  expect(await driverPay.confirmPayout(driver, paid.id)).toMatchObject({ id: paid.id, status: 'PAID_CONFIRMED' });
  const after = await driverPay.payouts(driver);
  expect(after.find(({ id }) => id === paid.id)).toMatchObject({ status: 'PAID_CONFIRMED' });

  planFault(world, { path: '/api/driver/earnings', kind: 'refuse', status: 200, body: { earnings: [] } });
  await expect(driverPay.earnings(driver)).rejects.toMatchObject({ code: 'UNKNOWN' });
});
