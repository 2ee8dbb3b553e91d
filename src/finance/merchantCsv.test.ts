/*
 * Checks how cells are written to CSV, and when a store's figures may be shared. The sharing tests
 * sign in against the sandbox server and count the calls of a mocked `shareFile`. These counts are
 * per test, so the mock must start each test without earlier calls.
 */
import { shareFile } from '@/platform/sharing';
import { signIn } from '@/testing/signIn';
import { connectSandbox } from '../../sandbox/server/inTests';
import type { World } from '../../sandbox/server/world';
import { merchantCsv, shareMerchantCsv } from './merchantCsv';

jest.mock('@/platform/sharing', () => ({ shareFile: jest.fn() }));

// The apostrophe comes before the quoting. The HYPERLINK cell first gets its apostrophe, then its
// inner quotes are doubled and the whole is wrapped. The tab cell gets only the apostrophe, as a
// tab needs no quotes.
test.each([
  ['=HYPERLINK("x")', `"'=HYPERLINK(""x"")"`],
  ['  +963', `'  +963`],
  ['-', `'-`],
  ['\tSUM', `'\tSUM`],
  ['1,234 SYP', '"1,234 SYP"'],
  ['a\r\nb', '"a\r\nb"'],
  [12.5, '12.5'],
])('the cell %j stands as %j in the file', (cell, written) => {
  expect(merchantCsv([[cell]])).toBe(`\ufeff${written}`);
});

test('rows are separated by CRLF, without a line break at the end', () => {
  expect(
    merchantCsv([
      ['العملة', 'الطلبات'],
      ['SYP', 12],
    ]),
  ).toBe('\ufeffالعملة,الطلبات\r\nSYP,12');
});

type Account = World['accounts'][number];

// Each change is made after the sign-in, so the session on the device still holds the earlier
// state and only the server knows better.
test.each<[string, boolean, (account: Account) => unknown]>([
  ['unchanged', true, () => undefined],
  ['suspended', false, (account) => Object.assign(account, { isActive: false })],
  ['the merchant of another store', false, (account) => Object.assign(account, { merchantId: 'store-hara' })],
  ['with another operator', false, (account) => Object.assign(account, { tenantId: 'tenant-homs' })],
])('figures leave the app while the account is %s: %s', async (_, isShared, change) => {
  const { world } = connectSandbox();
  const merchant = await signIn('merchant');
  const account = world.accounts.find(({ id }) => id === merchant.authUserId);
  // If no account were found, nothing would change, and the cases that expect no sharing would
  // fail.
  if (account) change(account);
  const file = { merchant, tenantId: merchant.tenantId, content: 'SYP', fileName: 'report.csv', title: 'Share' };
  // A refusal rejects the promise. It is swallowed here so that the count below decides the test.
  await shareMerchantCsv({ ...file, waitForFocus: async () => undefined }).catch(() => undefined);
  expect(shareFile).toHaveBeenCalledTimes(isShared ? 1 : 0);
});

test('a store that has switched to another operator shares its figures, though the server names the one of the sign-in', async () => {
  connectSandbox();
  const merchant = await signIn('merchant');
  // The operator passed in differs from the one in the session. No rejection is caught, so a
  // refusal fails the test at once.
  const file = { merchant, tenantId: 'tenant-homs', content: 'SYP', fileName: 'report.csv', title: 'Share' };
  await shareMerchantCsv({ ...file, waitForFocus: async () => undefined });
  expect(shareFile).toHaveBeenCalledTimes(1);
});
