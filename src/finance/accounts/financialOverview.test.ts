import { financialOverviewSchema } from './financialOverview';

const snapshotWith = (fields: object) =>
  financialOverviewSchema.parse({ financialV2: { balances: [], transactions: [], ...fields } }).financialV2;

test.each<[object, string[]]>([
  [{ primaryCurrencies: ['USD'], defaultDestination: true, settlementCurrency: 'SYP' }, ['USD']],
  [{ defaultDestination: true, settlementCurrency: 'SYP' }, ['SYP']],
  [{ defaultDestination: false, settlementCurrency: 'SYP' }, []],
])('a payout account with %j is the first for %j', (account, currencies) => {
  expect(snapshotWith({ providerAccount: account }).providerAccount?.primaryCurrencies).toEqual(currencies);
});

test('an amount that cannot be read is not known, and the others are', () => {
  const { balances } = snapshotWith({
    balances: [{ currencyCode: 'SYP', availableMinor: '1.5', pendingMinor: null, paidMinor: '-900719925474099300' }],
  });
  expect(balances[0]).toEqual({ currencyCode: 'SYP', paid: { minor: -900719925474099300n, currency: 'SYP' } });
});
