/*
 * Checks on plain objects, without rendering, how orders are sorted into groups, how groups become
 * rows, and which delivery times are told.
 */
import type { Order } from '@/business/orders/order';
import { byTrackingGroup, merchantTrackingGroup, trackingRows, trackingTimes } from './tracking';

/**
 * Another non-empty time would do as well, because grouping asks only whether there is one.
 */
const ACCEPTED = '2026-08-02T10:00:00Z';

// The first two cases differ in the acceptance alone, which moves an assigned order from 'waiting'
// to 'active'.
test.each([
  ['ASSIGNED', undefined, 'waiting'],
  ['ASSIGNED', ACCEPTED, 'active'],
  ['PICKED_UP', ACCEPTED, 'picked'],
  ['DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION', ACCEPTED, 'picked'],
  ['MISSED', undefined, 'closed'],
] as const)('an order in %s that the driver accepted at %s is %s', (status, driverAcceptedAt, group) => {
  expect(merchantTrackingGroup({ status, driverAcceptedAt })).toBe(group);
});

test('the list has a title above each group that holds orders, and the orders side by side', () => {
  // The ids are positions, so 0, 2 and 3 are active and 1 is delivered.
  const orders = ['READY', 'DELIVERED', 'READY', 'READY'].map(
    (status, index) => ({ id: String(index), status }) as Order,
  );
  // Turns a title row into its group and a row of orders into their ids.
  const rows = (shown: 'all' | 'delivered' | 'closed') =>
    trackingRows(byTrackingGroup(orders), shown, 2).map(
      (row) => row.orders?.map(({ id }) => id).join(' ') ?? row.group,
    );
  expect(rows('all')).toEqual(['active', '0 2', '3', 'delivered', '1']);
  expect(rows('delivered')).toEqual(['delivered', '1']);
  expect(rows('closed')).toEqual([]);
});

test('a delivery is told by the times that are known, the driver’s before the customer’s', () => {
  // Both delivery times are set and 'b' wins. The acceptance and the pickup are unset, so they
  // leave no entry.
  const order = { assignedAt: 'a', deliveredByDriverAt: 'b', deliveredAt: 'c' } as Order;
  expect(trackingTimes(order)).toEqual([
    { key: 'assigned', at: 'a' },
    { key: 'delivered', at: 'b' },
  ]);
});
