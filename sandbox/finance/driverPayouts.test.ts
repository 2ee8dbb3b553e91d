/** @jest-environment node */
import { type Json, person } from '../server/inTests.ts';
import { createSandbox } from '../server/sandbox.ts';

/**
 * Lacks the type and value of the commission, which the test adds to make complete overrides.
 */
const terms = { employmentType: 'CONTRACTOR', salaryAmount: 0, salaryPeriod: 'MONTHLY', commissionEnabled: true };

test('an issued statement matches its preview and the driver’s earnings, and no order is paid twice', async () => {
  const sandbox = createSandbox();
  const operator = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  const driver = await person(sandbox, 'driver', 'DRIVER');
  const day = (ago: number) => new Date(sandbox.world.clock.now() - ago * 86_400_000).toISOString().slice(0, 10);

  // Deletes last week's statement, so that there are unpaid orders on any day of the week.
  const issued = (await driver('GET /api/driver/payouts')).body.find(
    ({ status }: { status: string }) => status === 'ISSUED',
  );
  // A version that does not match must be refused and leave the statement in place, or the read
  // that follows would fail.
  await operator(`DELETE /api/tenant/driver-payouts/${issued.id}`, { expectedUpdatedAt: 'old' }).then(({ status }) =>
    expect(status).toBe(409),
  );
  const { updatedAt } = (await operator(`GET /api/tenant/driver-payouts/${issued.id}`)).body;
  await operator(`DELETE /api/tenant/driver-payouts/${issued.id}`, { expectedUpdatedAt: updatedAt });

  const overrides = { ...terms, commissionType: 'PERCENT', commissionValue: 50 };
  const asked = { driverId: 'driver-yousef', overrides };
  // Both ends count, so this spans 15 calendar days and takes in the orders freed by the deletion.
  const preview = { ...asked, from: day(14), to: day(0) };
  const { totalOrders, totalDueCents } = (await operator('POST /api/tenant/driver-payouts/generate', preview)).body;
  expect(totalOrders).toBeGreaterThan(0);

  // A function rather than a value, because the earnings are read again after the draft and after
  // the issued statement.
  const earned = async () => (await driver('GET /api/driver/earnings')).body;
  const before = await earned();
  const statement = { ...asked, periodStart: day(14), periodEnd: day(0), notes: '', status: 'ISSUED' };
  const adjustments = [{ amountCents: 5000, reason: 'Holiday' }];
  const draft = (await operator('POST /api/tenant/driver-payouts', { ...statement, adjustments, status: 'DRAFT' }))
    .body;
  // A draft keeps its rate to itself, so the driver's earnings must not move yet.
  expect(await earned()).toEqual(before);
  const drafted = (await operator(`GET /api/tenant/driver-payouts/${draft.id}`)).body;
  // The holiday correction of 5000 comes on top of the previewed total, which knows no
  // adjustments.
  expect(drafted).toMatchObject({ status: 'DRAFT', totalDueCents: totalDueCents + 5000 });
  // The draft holds the orders of the period. Unless it is deleted, the issued statement below
  // would find none.
  await operator(`DELETE /api/tenant/driver-payouts/${draft.id}`, { expectedUpdatedAt: drafted.updatedAt });

  const { id } = (await operator('POST /api/tenant/driver-payouts', { ...statement, adjustments })).body;
  const [bill] = (await driver('GET /api/driver/payouts')).body;
  expect(bill).toMatchObject({ id, status: 'ISSUED', totalDueCents: totalDueCents + 5000 });
  const paid = (await earned()).filter(({ statementId }: { statementId: string }) => statementId === id);
  // Earnings are in whole units, hence the factor 100. They cover orders alone, so the sum equals
  // the preview without the correction of 5000.
  expect(paid.reduce((sum: number, { amount }: { amount: number }) => sum + amount * 100, 0)).toBe(totalDueCents);
  // The same request as the first preview now finds nothing, because the issued statement has
  // taken the orders.
  const again = (await operator('POST /api/tenant/driver-payouts/generate', preview)).body;
  expect(again.totalOrders).toBe(0);
});

test('a driver can say that a payment has not come, and the operator can then pay again', async () => {
  const sandbox = createSandbox();
  const operator = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  const driver = await person(sandbox, 'driver', 'DRIVER');
  const issued = async () =>
    (await driver('GET /api/driver/payouts')).body.find(({ status }: Json) => status === 'ISSUED');
  // Relies on the new sandbox already having an issued statement for this driver.
  const { id, totalDueCents } = await issued();
  const payment = { operation: 'MARK_PAID', id, paymentMethod: 'BANK_TRANSFER', paymentReference: 'TR-1' };
  expect((await operator('PATCH /api/tenant/driver-payouts', payment)).status).toBe(200);
  // The reported payment moves the statement out of ISSUED before the driver has answered.
  expect(await issued()).toBeUndefined();

  const path = '/api/finance/v2/manual-driver-settlements';
  // The transfer that MARK_PAID added is what the driver answers; its id goes back as reportId.
  const [transfer] = (await driver(`GET ${path}/${id}`)).body.transfers;
  const receipt = { reportId: transfer.id, action: 'REJECT', reason: 'Nothing has come', receivingAccountId: null };
  const amount = { actualCurrency: 'SYP', actualTotalMinor: String(totalDueCents) };
  const answer = { ...receipt, ...amount, idempotencyKey: 'receipt:0123456789' };
  expect((await driver(`POST ${path}/receipts`, answer)).status).toBe(200);
  // After the rejection the statement is ISSUED again, which is the stage that MARK_PAID requires.
  expect(await issued()).toMatchObject({ id });
});
