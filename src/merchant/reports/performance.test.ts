/*
 * Checks the figures that are drawn from a performance report, using small invented reports.
 * `reportOf` builds the orders from the statuses it is given, but its totals are fixed and do not
 * follow from those orders. An expected number therefore shows whether a function read the totals,
 * the list or both.
 */
import type { Order } from '@/business/orders/order';
import { localizeMerchantOrderStatus } from '../orders/merchantOrders.copy';
import type { MerchantPerformanceReport } from './merchantReports';
import { completionRate, latestOrders, lostOrders, matchedOrders, paymentMix, statusBreakdown } from './performance';

type ReportOrder = MerchantPerformanceReport['orders'][number];

/** A report with one order per status, oldest first, that contains only the fields which these tests need. */
function reportOf(...statuses: ReportOrder['status'][]) {
  // The index makes both the id and the day, so a later argument is a later order. The day has
  // room for one digit, which limits a report to nine statuses.
  const orders = statuses.map((status, index) => ({
    id: `order-${index}`,
    status,
    eventAt: `2026-08-0${index + 1}T10:00:00Z`,
  }));
  const totals = { totalOrders: 8, deliveredOrders: 1, rejectedOrders: 2, cancelledOrders: 1 };
  return { totals, orders } as unknown as MerchantPerformanceReport;
}

test("orders that the store did not accept in time count as lost, though the server's totals leave them out", () => {
  // 2 rejected + 1 cancelled from the totals, + 3 expired from the list = 6.
  expect(lostOrders(reportOf('EXPIRED', 'DELIVERED', 'EXPIRED', 'EXPIRED'))).toBe(6);
});

test('a store without orders has completed none of them', () => {
  // 1 delivered of 8 in the totals gives 0.125, although the list of orders is empty.
  expect(completionRate(reportOf())).toBe(0.125);
  const { totals } = reportOf();
  // Without its own case for zero, the rate would be 0 / 0, which is NaN.
  expect(completionRate({ ...reportOf(), totals: { ...totals, totalOrders: 0, deliveredOrders: 0 } })).toBe(0);
});

test('statuses with one name are one, the most frequent comes first, and of the orders the latest six', () => {
  const report = reportOf('READY', 'DELIVERED', 'ASSIGNED', 'DELIVERED', 'ON_THE_WAY', 'PICKED_UP', 'REJECTED');
  // ASSIGNED, ON_THE_WAY and PICKED_UP share one English name and count as 3. Ready and Rejected
  // tie at 1 and keep the order in which they first occur, because sorting is stable.
  expect(statusBreakdown(report, (status) => localizeMerchantOrderStatus(status, 'en'))).toEqual([
    ['In transit', 3],
    ['Delivered', 2],
    ['Ready', 1],
    ['Rejected', 1],
  ]);
  // Of seven orders the oldest, `order-0`, drops out.
  expect(latestOrders(report).map(({ id }) => id.slice(-1))).toEqual(['6', '5', '4', '3', '2', '1']);
});

test('only orders that both the report and the store know are told apart by how they were paid', () => {
  const orders = [
    { id: 'order-0', paymentMethod: 'SHAM_CASH' },
    { id: 'order-1', paymentMethod: 'COD' },
    { id: 'order-2' },
    { id: 'order-9', paymentMethod: 'COD' },
  ] as Order[];
  // `order-3` is only in the report and `order-9` only in the store's list, so neither is counted.
  // `order-2` has no payment method and lands in `other`.
  const mix = paymentMix(matchedOrders(reportOf('READY', 'READY', 'READY', 'READY'), orders));
  expect(mix).toEqual([
    { bucket: 'online', count: 1 },
    { bucket: 'cod', count: 1 },
    { bucket: 'other', count: 1 },
  ]);
});
