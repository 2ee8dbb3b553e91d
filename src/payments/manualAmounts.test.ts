/*
 * Checks how typed amounts become minor units, how they are shown again, and which free texts are
 * accepted.
 */
import { money } from '@/core/money';
import { manualAmountLabel, parseManualAmount, plainLine, readReason } from './manualAmounts';

// The limit is 18 digits in minor units: sixteen nines and two decimals just fit, while
// 10000000000000000 becomes 19 digits once the hundredths are added.
test.each([
  [' 3 ', 'SYP', 300n],
  ['٢٥٠٫٥', 'SYP', 25050n],
  ['۷', 'USD', 700n],
  ['007.5', 'SYP', 750n],
  ['9999999999999999.99', 'SYP', 999999999999999999n],
  ['10000000000000000', 'SYP', undefined],
  ['0.00', 'SYP', undefined],
  ['0.001', 'SYP', undefined],
  ['1,000', 'SYP', undefined],
  ['-5', 'SYP', undefined],
  ['10', 'EUR', undefined],
])('"%s" in %s is %s', (text, currency, minor) => {
  expect(parseManualAmount(text, currency)?.minor).toBe(minor);
});

test('pounds are shown to the last hundredth, dollars as everywhere', () => {
  // Takes out the invisible direction marks and turns the no-break space into a plain one, so that
  // the expected texts can be typed normally.
  const shown = (minor: bigint, currency: string) =>
    manualAmountLabel(money(minor, currency), 'en')
      .replace(/[\u2066-\u2069]/g, '')
      .replace('\u00a0', ' ');
  expect([shown(250n, 'SYP'), shown(-5n, 'SYP'), shown(200n, 'SYP'), shown(200n, 'USD')]).toEqual([
    '2.50 SYP',
    '-0.05 SYP',
    '2 SYP',
    '$2.00',
  ]);
  expect(manualAmountLabel(undefined, 'en')).toBe('-');
});

test('a text of several lines becomes one, and one that could pass for markup is refused', () => {
  expect(plainLine(' Branch 4\nask for Rami ', 40)).toBe('Branch 4 ask for Rami');
  expect([plainLine('<b>', 40), plainLine('\u0007', 40), plainLine('too long', 3)]).toEqual([
    undefined,
    undefined,
    undefined,
  ]);
  // Blanks at the ends don't count towards the minimum of 8: `seven77` has 7 characters left,
  // `eight888` exactly 8.
  expect([readReason('  seven77  '), readReason(' eight888 ')]).toEqual([undefined, 'eight888']);
});
