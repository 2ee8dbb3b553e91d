/*
 * Pins how typed text becomes digits, counts and amounts, and which texts are refused with
 * undefined. Each table runs one text through two readers, to show where their results part.
 */
import { readCount, readDecimal, readDigitCode, readMinorAmount, toLatinDigits } from './digits';

test('digits of the three keyboards read the same, and nothing else changes', () => {
  expect(toLatinDigits('٠١٢٣٤٥٦٧٨٩ ۰۱۲۳۴۵۶۷۸۹ 0123456789')).toBe('0123456789 0123456789 0123456789');
  expect(toLatinDigits('شقة ٣، +٩٦٣')).toBe('شقة 3، +963');
});

// 9007199254740992 is 2^53, one more than the largest safe integer, so it is readable as a code
// but not as a count. Empty text must give undefined, not 0.
test.each([
  ['0042', '0042', 42],
  [' ۰۰۷ ', '007', 7],
  ['\u2066٢٥٠٠\u2069', '2500', 2500],
  ['9007199254740992', '9007199254740992', undefined],
  ['', undefined, undefined],
  ['12 34', undefined, undefined],
  ['-5', undefined, undefined],
  ['1e3', undefined, undefined],
  ['12.0', undefined, undefined],
])('%j as a code is %j, as a count %j', (text, code, count) => {
  expect(readDigitCode(text)).toBe(code);
  expect(readCount(text)).toBe(count);
});

// Minor units come from padding the decimals: 12,5 gives 12 and 50, hence 1250. The long row would
// lose digits as a `number`. 1,000 fails because it has three decimals.
test.each([
  ['12,5', '12.5', '1250'],
  ['١٢٫٥', '12.5', '1250'],
  ['۰٫۰۷', '0.07', '7'],
  [' 007.50 ', '7.50', '750'],
  ['0', '0', '0'],
  ['123456789012345678901234567890.12', '123456789012345678901234567890.12', '12345678901234567890123456789012'],
  ['1,000', undefined, undefined],
  ['1٬000', undefined, undefined],
  ['1.000,5', undefined, undefined],
  ['12.', undefined, undefined],
  ['.5', undefined, undefined],
  ['-5', undefined, undefined],
  ['', undefined, undefined],
  ['عشرة', undefined, undefined],
])('%j with two decimals is %j, in minor units %j', (text, decimal, minor) => {
  expect(readDecimal(text, 2)).toBe(decimal);
  expect(readMinorAmount(text, 2)).toBe(minor);
});

test('an amount without decimals takes no point', () => {
  expect(readMinorAmount('1500', 0)).toBe('1500');
  expect(readMinorAmount('1500.5', 0)).toBeUndefined();
});
