/*
 * Checks how wallet answers are read, with loose payloads for the two mappers and then a
 * merchant's account in the sandbox. Nothing here is expected to throw: gaps in an answer turn
 * into zeros, default texts or undefined.
 */
import { PASSWORD } from '../../../sandbox/accounts/accounts';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { api } from '../adapter';
import { mapWalletBalance, mapWalletTransaction } from './wallet';

// Minor units may come as text, so '1250' gives 12.5. Half a unit is rounded up to a whole one and
// gives 0.01, and a word gives 0. Without a currency the balance is in SYP.
test.each<[unknown, object]>([
  [null, { currency: 'SYP', available: 0, outstanding: 0 }],
  [
    { currencyCode: 'usd', availableMinor: '1250', pendingMinor: 0.5, paidMinor: 'all' },
    { currency: 'USD', available: 12.5, pending: 0.01, paid: 0 },
  ],
])('the balance %j', (payload, expected) => {
  expect(mapWalletBalance(payload)).toMatchObject(expected);
});

// A numeric id becomes text, and a negative amount keeps its sign.
test.each<[unknown, object]>([
  [{}, { id: '', type: 'FINANCIAL_ACTIVITY', amount: 0, referenceId: undefined, reconciliationStatus: undefined }],
  [
    { id: 5, amountMinor: -900, sourceId: 'o1', reconciliation: { status: 'MATCHED' } },
    { id: '5', amount: -9, referenceId: 'o1', reconciliationStatus: 'MATCHED' },
  ],
])('the transaction %j', (payload, expected) => {
  expect(mapWalletTransaction(payload)).toMatchObject(expected);
});

test('a store reads its account', async () => {
  const { world } = connectSandbox();
  const { auth, wallet } = api();
  const credentials = { email: 'merchant@devid.example', password: PASSWORD, role: 'merchant' } as const;
  const merchant = await auth.login({ ...credentials, deviceId: 'phone', locale: 'ar' });

  const { available, currency, balances } = await wallet.balance(merchant);
  // The amount at the top level must be that of the only balance in the list.
  expect(balances).toMatchObject([{ available, currency: 'SYP' }]);
  expect(currency).toBe('SYP');
  const transactions = await wallet.transactions(merchant);
  expect(transactions[0]).toMatchObject({ type: 'ORDER_FINANCIAL_FINALIZED', amount: expect.any(Number) });

  // An overview without balances still gives a usable result: zeros in the default currency beside
  // an empty list.
  planFault(world, { path: '/api/finance/v2/overview', kind: 'refuse', status: 200, body: { financialV2: {} } });
  expect(await wallet.balance(merchant)).toEqual({ available: 0, pending: 0, currency: 'SYP', balances: [] });
});
