/*
 * Checks the pure calculations of the dashboard: figures from order rows, the bounds of ranges,
 * and badge variants. Orders pass through the same normalizer as listed rows, and times are fixed,
 * so that no result depends on the clock.
 */
import { isWithinDateRange } from '../orders/orderList';
import { normalizeTenantOrderListRow } from '../orders/tenantOrders';
import { dashboardFigures, pickBadgeVariant } from './dashboard';
import { boundsOf, getRangeCutoff, validCustomDateRange } from './ranges';

const order = (fields: object) => normalizeTenantOrderListRow({ id: 'order', ...fields });

test('the figures of some orders', () => {
  const figures = dashboardFigures([
    order({ status: 'READY' }),
    order({ status: 'READY', driverId: 'driver-who-declined' }),
    order({ status: 'ASSIGNED', driverId: 'driver-1' }),
    order({ status: 'delivered', deliveryFeeAppliedCents: 0, deliveryFeeCents: 500_000 }),
    order({ status: 'DELIVERED', deliveryFeeCents: 1_500_000 }),
    order({ status: 'DELIVERED', deliveryFeeCents: 1_000, currency: 'USD' }),
    order({ status: 'COMPLETED', deliveryFeeCents: 900_000 }),
    order({}),
  ]);
  // A READY order still waits although it carries a driver id, so two of the three active ones
  // wait.
  expect(figures).toMatchObject({ active: 3, waiting: 2 });
  // An applied fee of 0 wins over the 500,000 beside it: 0 + 1,500,000 + 900,000 = 2,400,000.
  expect(figures.revenue).toEqual([
    { currency: 'SYP', minor: 2_400_000n },
    { currency: 'USD', minor: 1_000n },
  ]);
  // Lower case is counted with upper case, but COMPLETED stays a status of its own.
  expect(figures.statuses[0]).toEqual({ status: 'DELIVERED', count: 3 });
  expect(figures.statuses).toContainEqual({ status: 'UNKNOWN', count: 1 });
  expect(dashboardFigures([]).revenue).toEqual([{ currency: 'SYP', minor: 0n }]);
});

test('a range reaches back as a calendar does, and has no end', () => {
  const now = new Date(2026, 2, 31, 12).getTime();
  // One month before 31 March is 31 February, which rolls over to 3 March.
  expect(getRangeCutoff('1m', now)).toEqual(new Date(2026, 2, 3, 12));
  expect(getRangeCutoff('48h', now)).toEqual(new Date(2026, 2, 29, 12));
  const isInRange = (time: string) => isWithinDateRange(time, boundsOf('24h', now));
  const times = [new Date(2026, 2, 30, 11), new Date(2026, 2, 30, 12), new Date(2026, 3, 1)];
  expect(times.map((time) => isInRange(time.toISOString()))).toEqual([false, true, true]);
  // An unreadable time is in no range.
  expect(isInRange('soon')).toBe(false);
});

test.each([
  ['2026-05-01T10:00:00.000Z', '2026-05-01T10:00:00.000Z', true],
  ['2026-05-01T10:00:00.001Z', '2026-05-01T10:00:00.000Z', false],
  ['2026-05-01T10:00:00.000Z', '', false],
])('from %s to "%s" is a range: %s', (from, to, isValid) => {
  expect(validCustomDateRange({ from, to })).toBe(isValid);
});

test('the more there is to do, the louder its badge', () => {
  expect([0, 2, 3, 9, 10].map(pickBadgeVariant)).toEqual(['neutral', 'success', 'info', 'info', 'warning']);
});
