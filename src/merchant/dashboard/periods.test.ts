/*
 * Checks how two days become a custom period, which days are refused, and what is sent to the
 * server for a period.
 */
import { marketDay } from '@/core/marketDay';
import { customDashboardPeriod, dashboardPeriodQuery } from './periods';

// Midnight at the market is 21:00 UTC of the day before, so the period starts on 1 January in UTC.
// Turning both moments back with `marketDay` must give the days that went in.
test('a custom period runs from the first to the last moment of its days in Syria', () => {
  const period = customDashboardPeriod('2024-01-02', '2024-01-05');
  expect(period).toEqual({ range: 'custom', from: '2024-01-01T21:00:00.000Z', to: '2024-01-05T20:59:59.999Z' });
  expect([period?.from, period?.to].map((moment) => marketDay(moment ?? ''))).toEqual(['2024-01-02', '2024-01-05']);
});

// 29 February exists in 2024 but not in 2026. An end one day before the start gives a length of -1
// ms, which is refused.
test.each([
  ['2026-08-02', '2026-08-02', true],
  ['2024-02-29', '2024-03-01', true],
  ['2026-02-28', '2026-02-29', false],
  ['2024-04-31', '2024-05-02', false],
  ['2024-13-01', '2024-13-02', false],
  ['2024-1-05', '2024-01-06', false],
  ['2024-01-05', '2024-01-04', false],
  // Periods of 366 and 367 days, counting the first and the last day.
  ['2026-01-01', '2027-01-01', true],
  ['2026-01-01', '2027-01-02', false],
])('from %s to %s is a period: %s', (from, to, isPeriod) => {
  expect(customDashboardPeriod(from, to) !== null).toBe(isPeriod);
});

// Moments left over beside a preset range must be dropped.
test('only a custom period names its moments to the server', () => {
  const moments = { from: '2024-01-01T21:00:00.000Z', to: '2024-01-05T20:59:59.999Z' };
  expect(dashboardPeriodQuery({ range: '30d', ...moments })).toEqual({ range: '30d' });
  expect(dashboardPeriodQuery({ range: 'custom', ...moments })).toEqual({ range: 'custom', ...moments });
});
