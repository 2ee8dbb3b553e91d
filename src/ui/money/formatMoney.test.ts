/*
 * Checks the four money formats by currency and language, including rounding, signs and direction
 * marks. Amounts are bigints in minor units, so 150000n SYP is 1,500 pounds.
 */
import { money } from '@/core/money';
import { formatExactMoney, formatMoney, formatMoneyChange, formatMoneyWithCode } from './formatMoney';

/** Shows the invisible direction marks around an amount: < left to right, > right to left, | end of either. */
function marked(text: string): string {
  // The closing mark is the same for both directions and has no entry in the table, so it falls
  // through to "|".
  return text
    .replaceAll('\u00a0', ' ')
    .replace(/[\u2066\u2067\u2069]/g, (mark) => ({ '\u2066': '<', '\u2067': '>' })[mark] ?? '|');
}

/**
 * Far beyond the safe integers: a conversion to Number on the way would change its last digits.
 */
const LONG = 123456789012345678901234567890n;

// Pounds round by magnitude: 123450 + 50 gives 1,235 after division by 100, while 123449 + 50
// gives 1,234. The sign is added separately, so -150 becomes -2 and -10 becomes -0.
test.each([
  [150000n, 'SYP', 'en', '<1,500 SYP|'],
  [123450n, 'syp', 'en', '<1,235 SYP|'],
  [123449n, 'SYP', 'en', '<1,234 SYP|'],
  [123450n, 'SYP', 'ar', '><1,235| ل.س|'],
  [-150n, 'SYP', 'en', '<-2 SYP|'],
  [-10n, 'SYP', 'en', '<-0 SYP|'],
  [-123450n, 'USD', 'en', '-$1,234.50'],
  [-123450n, 'USD', 'ar', '<-$1,234.50|'],
  [5n, 'USD', 'en', '$0.05'],
  [1234n, 'JPY', 'en', '¥1,234'],
  [LONG, 'USD', 'en', '$1,234,567,890,123,456,789,012,345,678.90'],
  [LONG, 'USD', 'ar', '<$1٬234٬567٬890٬123٬456٬789٬012٬345٬678.90|'],
  [123450n, 'ل.س', 'en', '1,234.50 ل.س'],
  [-123450n, 'ل.س', 'ar', '><-1,234.50| ل.س|'],
  [123450n, '', 'en', '1,234.50 '],
  [undefined, 'SYP', 'ar', '-'],
] as const)('%s minor units of "%s" in %s read %s', (minor, currency, language, text) => {
  expect(marked(formatMoney(money(minor, currency), language))).toBe(text);
});

// The fraction is dropped only if all its digits are zero: 150000n ends in "00", 150050n in "50".
test.each([
  [150000n, 'SYP', 'en', '<1,500 SYP|'],
  [150050n, 'syp', 'en', '<1,500.50 SYP|'],
  [123456789n, 'SYP', 'ar', '><1,234,567.89| ل.س|'],
  [-2500n, 'USD', 'en', '-$25'],
  [2505n, 'USD', 'ar', '<$25.05|'],
  [7n, 'USD', 'en', '$0.07'],
  [undefined, 'SYP', 'en', '—'],
] as const)('%s of "%s" in %s is written exactly as %s', (minor, currency, language, text) => {
  expect(marked(formatExactMoney(money(minor, currency), language))).toBe(text);
});

test('a change of a price says in which direction it goes', () => {
  expect(formatMoneyChange(money(500n, 'USD'), 'en')).toBe('+$5.00');
  expect(formatMoneyChange(money(-500n, 'USD'), 'en')).toBe('-$5.00');
});

test('a report names the currency by its code, and only the pound by its name', () => {
  expect(formatMoneyWithCode(money(5n, 'USD'), 'en')).toBe('USD\u00a00.05');
  expect(marked(formatMoneyWithCode(money(-123450n, 'USD'), 'ar'))).toBe('><-1,234.50| USD|');
  // The pound takes the usual format even here, so 150n is rounded up to 2.
  expect(marked(formatMoneyWithCode(money(150n, 'SYP'), 'en'))).toBe('<2 SYP|');
});
