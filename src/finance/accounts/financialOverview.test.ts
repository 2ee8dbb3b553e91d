/*
 * Parses small made-up answers with the overview schema to pin down which damage it tolerates.
 * Each test states only the fields it is about, and a shared helper supplies the two lists without
 * which parsing fails. Damaged optional parts turn into empty or absent values, whereas a damaged
 * balance makes the whole parse throw. Amounts are compared as bigint.
 */
import { financialOverviewSchema, journalEntriesOf } from './financialOverview';

/**
 * The given fields are spread last, so a test can also replace the empty balances or transactions.
 */
const snapshotWith = (fields: object) =>
  financialOverviewSchema.parse({ financialV2: { balances: [], transactions: [], ...fields } }).financialV2;

// A list of currencies wins over the older flag: with ['USD'] and SYP as settlement currency, the
// result is USD alone. Without a list, SYP counts only if the flag is true.
test.each<[object, string[]]>([
  [{ primaryCurrencies: ['USD'], defaultDestination: true, settlementCurrency: 'SYP' }, ['USD']],
  [{ defaultDestination: true, settlementCurrency: 'SYP' }, ['SYP']],
  [{ defaultDestination: false, settlementCurrency: 'SYP' }, []],
])('a payout account with %j is the primary one for %j', (account, currencies) => {
  expect(snapshotWith({ providerAccount: account }).providerAccount?.primaryCurrencies).toEqual(currencies);
});

test('pages and accounts of a server that writes its counts as text, and numbers its accounts', () => {
  const { pageInfo, providerAccount } = snapshotWith({
    pageInfo: { page: '1', totalPages: '3' },
    providerAccount: { id: 42 },
  });
  expect(pageInfo).toMatchObject({ page: 1, totalPages: 3 });
  expect(providerAccount?.id).toBe('42');
});

test('an amount that cannot be read is left out, and the others are kept', () => {
  // "1.5" is no whole number of minor units. The paid amount lies beyond the integers that a
  // number holds exactly, so a detour through number could change it.
  const { balances } = snapshotWith({
    balances: [{ currencyCode: 'SYP', availableMinor: '1.5', pendingMinor: null, paidMinor: '-900719925474099300' }],
  });
  // toEqual ignores keys whose value is undefined, so unread amounts need no mention here.
  expect(balances[0]).toEqual({ currencyCode: 'SYP', paid: { minor: -900719925474099300n, currency: 'SYP' } });
});

test('a damaged record does not remove the others, and a journal entry is shown without its account', () => {
  const nothing = ['payouts', 'providerAccount', 'providerAccounts', 'activityTrend', 'settlementOrders'];
  const line = { direction: 'SIDEWAYS', amountMinor: '700' };
  const sale = { id: 'sale', currencyCode: 'SYP', journals: [{ entries: [line, null] }] };
  // Null stands in for each optional part, and one text stands among the transactions. Parsing
  // must still succeed and keep "bare" and "sale" in their order.
  const snapshot = snapshotWith({
    ...Object.fromEntries(nothing.map((list) => [list, null])),
    transactions: [{ ...sale, id: 'bare', journals: null }, 'damaged', sale],
  });
  // The null entry is dropped. The other one stays although its direction is unknown and its
  // account is missing, because both have fallbacks in the schema.
  expect(
    snapshot.transactions.map((one) => [one.id, journalEntriesOf(one).map(({ amount }) => amount?.minor)]),
  ).toEqual([
    ['bare', []],
    ['sale', [700n]],
  ]);
});

test('an account with a damaged balance is not read, as the others would be taken for the whole account', () => {
  // The first balance lacks its currency. Balances are a strict array, so this one record fails
  // the parse and the intact USD balance is not returned alone.
  expect(() => snapshotWith({ balances: [{ availableMinor: '5' }, { currencyCode: 'USD' }] })).toThrow();
});
