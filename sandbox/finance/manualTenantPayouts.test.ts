/** @jest-environment node */
import { MINUTE } from '../server/clock.ts';
import { person } from '../server/inTests.ts';
import { createSandbox } from '../server/sandbox.ts';

test('a payout changes the balance of the account, and can be confirmed only with the exact amount', async () => {
  const sandbox = createSandbox();
  const operator = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  const path = '/api/finance/v2/tenant-manual-payouts';
  const account = async () => (await operator('GET /api/finance/v2/overview')).body.financialV2.balances[0];
  const page = async () => (await operator(`GET ${path}`)).body;
  const before = await account();
  const [{ availableMinor }] = (await page()).balances;
  // Both screens take the figure from `operatorAccount`, so they must agree before anything is
  // requested.
  expect(availableMinor).toBe(before.availableMinor);

  const [receiver] = (await page()).receivingAccounts;
  const request = (amountMinor: string, key: string) => ({
    action: 'REQUEST',
    amountMinor,
    currencyCode: 'SYP',
    receivingAccountId: receiver.id,
    expectedAccountUpdatedAt: receiver.updatedAt,
    idempotencyKey: `manual-tenant:${key}`,
  });
  const tooMuch = String(Number(availableMinor) + 1);
  expect((await operator(`POST ${path}`, request(tooMuch, 'one'))).status).toBe(422);
  await operator(`POST ${path}`, request('10000', 'two'));
  // The same key again: the balance below may drop by 10000 only once.
  await operator(`POST ${path}`, request('10000', 'two'));
  expect(Number((await account()).availableMinor)).toBe(Number(availableMinor) - 10000);
  expect((await account()).heldMinor).toBe('10000');

  // A requested payout is transferred after two minutes at a pace of 1, so three are enough.
  sandbox.world.clock.moveBy(3 * MINUTE);
  // New payouts are put in front, so the first item is the one requested here and not the one from
  // the start.
  const [payout] = (await page()).items;
  expect(payout.status).toBe('IN_TRANSFER');
  const confirm = (actualAmountMinor: string) => ({
    action: 'CONFIRM_RECEIPT',
    payoutId: payout.id,
    actualAmountMinor,
    reason: 'Seen in the wallet',
    idempotencyKey: `manual-tenant:${actualAmountMinor}`,
  });
  expect((await operator(`POST ${path}`, confirm('9999'))).status).toBe(422);
  // This succeeds only if the refused attempt before it has left no step behind.
  expect((await operator(`POST ${path}`, confirm('10000'))).status).toBe(200);
  const after = await account();
  // The paid amount is compared as a difference, because the sandbox starts with a payout that is
  // already confirmed.
  expect([after.inTransferMinor, Number(after.paidMinor) - Number(before.paidMinor)]).toEqual(['0', 10000]);
});
