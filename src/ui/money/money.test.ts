/*
 * Checks the exact text that amounts of money become for a currency and a language, from minor
 * units held as strings and from major units held as numbers. Table results pass through `marked`
 * before they are compared, so a missing or misplaced direction mark shows up as a readable
 * difference.
 */
import {
  formatCurrencyDisplay,
  formatMajorMoney,
  formatMinorMoney,
  formatSignedMinorMoney,
  type MinorAmount,
} from './money';

/** Shows the invisible marks around an amount: < from left to right, > from right to left, | the end of either. */
function marked(text: string): string {
  return text.replace(
    /[\u2066\u2067\u2069\u200e\u200f]/g,
    (mark) => ({ '\u2066': '<', '\u2067': '>', '\u2069': '|' })[mark] ?? '',
  );
}

/**
 * Thirty digits are more than a JavaScript number holds exactly, so converting to one on the way
 * would change the last digits.
 */
const LONG = '123456789012345678901234567890';

// Halves round away from zero: 123450 is 1,234.50 and reads 1,235, while -150 is -1.50 and reads
// -2. -10 keeps its minus and reads -0. Lower case still finds the currency, but "SYP " with a
// space does not and keeps two decimals. Text that is not a plain decimal integer reads as zero.
test.each<[MinorAmount | undefined, string, string, string]>([
  ['150000', 'SYP', 'en', '<1,500 SYP|'],
  ['123450', 'syp', 'en', '<1,235 SYP|'],
  ['123449', 'SYP', 'en', '<1,234 SYP|'],
  ['123450', 'SYP', 'ar', '><1,235| ل.س|'],
  ['-150', 'SYP', 'en', '<-2 SYP|'],
  ['-10', 'SYP', 'en', '<-0 SYP|'],
  ['-123450', 'USD', 'en', '-$1,234.50'],
  ['-123450', 'USD', 'ar', '<-$1,234.50|'],
  ['-123450', 'USD', 'fr', '-1\u202f234,50 $'],
  ['5', 'USD', 'en', '$0.05'],
  ['1234', 'JPY', 'en', '¥1,234'],
  [LONG, 'USD', 'en', '$1,234,567,890,123,456,789,012,345,678.90'],
  [LONG, 'USD', 'ar', '<$1٬234٬567٬890٬123٬456٬789٬012٬345٬678.90|'],
  [' +700 ', 'USD', 'en', '$7.00'],
  ['abc', 'USD', 'en', '$0.00'],
  ['1.5', 'USD', 'en', '$0.00'],
  ['0x10', 'USD', 'en', '$0.00'],
  ['', 'USD', 'en', '$0.00'],
  [undefined, 'USD', 'en', '$0.00'],
  ['123450', 'ل.س', 'en', '1,234.50 ل.س'],
  ['-123450', 'ل.س', 'ar', '><-1,234.50| ل.س|'],
  ['123450', 'SYP ', 'en', '1,234.50 SYP '],
  ['123450', '', 'en', '1,234.50 '],
])('%s minor units of "%s" in %s read %s', (amount, currency, language, text) => {
  expect(marked(formatMinorMoney(amount, currency, language))).toBe(text);
});

// NaN, infinity and undefined read as a dash here, whereas unreadable minor units read as zero.
test.each([
  [1234.5, 'USD', 'en', '$1,234.50'],
  [-1234.5, 'USD', 'ar', '<-$1,234.50|'],
  [2.5, 'JPY', 'ar', '<¥3|'],
  [1234.5, 'SYP', 'en', '<1,235 SYP|'],
  [-1234.5, 'SYP', 'ar', '><-1,235| ل.س|'],
  [Number.NaN, 'USD', 'en', '-'],
  [Number.POSITIVE_INFINITY, 'SYP', 'ar', '-'],
  [undefined, 'USD', 'en', '-'],
  [1234.5, 'ل.س', 'en', '1,234.50 ل.س'],
  [1234.5, 'ل.س', 'ar', '><1,234.50| ل.س|'],
  [1234.5, 'SYP ', 'en', '1,234.50 SYP '],
])('%s major units of "%s" in %s read %s', (amount, currency, language, text) => {
  expect(marked(formatMajorMoney(amount, currency, language))).toBe(text);
});

test.each([
  [1234.5, 'CAD', 'en', 'CA$1,234.50'],
  [1234, 'JPY', 'en', '¥1,234'],
  [-1234.5, 'USD', 'ar', '<-1,234.50\u00a0US$|'],
  [1234.5, 'SYP', 'ar', '><1,235| ل.س|'],
  [1234.5, 'ل.س', 'en', '1,234.50 ل.س'],
  [Number.NaN, 'SYP ', 'en', 'NaN SYP '],
])('%s of "%s" in %s is displayed as %s', (amount, currency, language, text) => {
  expect(marked(formatCurrencyDisplay(amount, currency, language))).toBe(text);
});

test('an entry that takes money away is below zero once, whichever sign its record has', () => {
  expect(formatSignedMinorMoney('500', 'USD', 'en', true)).toBe('-$5.00');
  expect(formatSignedMinorMoney('-500', 'USD', 'en', true)).toBe('-$5.00');
  expect(formatSignedMinorMoney('500', 'USD', 'en', false)).toBe('$5.00');
});
