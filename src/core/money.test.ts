import { money, moneyOfMajor, readMajor, readMinor, sumOf, sumsByCurrency, takenAway, times } from './money';

const pounds = (minor: bigint) => money(minor, 'SYP');

test.each([
  [150000, 150000n],
  ['150000', 150000n],
  [' +700 ', 700n],
  ['-123456789012345678901234567890', -123456789012345678901234567890n],
  [0, 0n],
  [1.5, undefined],
  [2 ** 60, undefined],
  ['1.5', undefined],
  ['0x10', undefined],
  ['1e3', undefined],
  ['', undefined],
  [null, undefined],
])('%j is read as %s minor units', (value, minor) => {
  expect(readMinor(value, 'SYP')?.minor).toBe(minor);
});

test.each([
  [1234.5, 'SYP', 123450n],
  ['1234.50', 'USD', 123450n],
  [0.1 + 0.2, 'USD', 30n],
  [-12.34, 'USD', -1234n],
  [1500, 'JPY', 1500n],
  [1500, 'no currency', 150000n],
  ['', 'SYP', undefined],
  [Number.NaN, 'SYP', undefined],
  [1e20, 'SYP', undefined],
  [undefined, 'SYP', undefined],
])('%j whole units of %s are %s minor ones', (value, currency, minor) => {
  expect(readMajor(value, currency)?.minor).toBe(minor);
});

test('amounts of different currencies are never added up, and a sum without one of its amounts is unknown', () => {
  const dollars = money(5n, 'USD');
  expect(sumOf([pounds(100n), times(pounds(50n), 3)])).toEqual(pounds(250n));
  expect(sumOf([pounds(100n), dollars])).toBeUndefined();
  expect(sumOf([pounds(100n), undefined])).toBeUndefined();
  expect(sumsByCurrency([pounds(1n), dollars, pounds(2n)])).toEqual([pounds(3n), dollars]);
});

test('what is taken away is below zero once, whichever sign its record has', () => {
  expect([takenAway(pounds(500n)), takenAway(pounds(-500n))]).toEqual([pounds(-500n), pounds(-500n)]);
  expect(moneyOfMajor(null, 'SYP')).toBeUndefined();
});
