import { redirectSystemPath } from '@/routes/+native-intent';

test.each([
  ['', '/'],
  ['/finance/payout-return?account=7', '/finance/payout-return?account=7'],
  ['nolto-sy://legal', 'nolto-sy://legal'],
])('the link "%s" opens "%s"', (path, opened) => {
  expect(redirectSystemPath({ path, initial: true })).toBe(opened);
  expect(redirectSystemPath({ path, initial: false })).toBe(opened);
});
