/*
 * Checks which pairs of typed days `customPeriod` accepts, and how long `trendBarLengths` makes
 * each bar.
 */
import { customPeriod } from './accountFilter';
import { trendBarLengths } from './MobileFinancialActivityTrend';

test.each([
  ['2026-05-01', '2026-05-01', '2026-05-01 to 2026-05-01'],
  ['٢٠٢٦-٠٥-٠١', '۲۰۲۶-۰۵-۳۱', '2026-05-01 to 2026-05-31'],
  ['2026-05-02', '2026-05-01', 'none'],
  ['2026-5-1', '2026-05-31', 'none'],
  ['2026-02-30', '2026-03-01', 'none'],
  ['', '2026-05-01', 'none'],
])('from "%s" to "%s" are the whole days %s', (first, last, days) => {
  // 'none' has nothing to split, so `to` is undefined and so is the expected result.
  const [from, to] = days.split(' to ');
  const period = { from: `${from}T00:00:00.000Z`, to: `${to}T23:59:59.999Z` };
  expect(customPeriod(first, last)).toEqual(to ? period : undefined);
});

// Length follows size without the sign; zero and missing amounts still get 18.
test.each([
  [
    [500n, -2000n, undefined],
    [38, 100, 18],
  ],
  [
    [0n, 0n],
    [18, 18],
  ],
])('the bars of %j', (amounts, lengths) => {
  expect(trendBarLengths(amounts)).toEqual(lengths);
});
