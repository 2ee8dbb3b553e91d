import type { QueryClient } from '@tanstack/react-query';
import { qk } from '@/core/queryKeys';
import type { MobileSession } from '@/core/session/record';
import type { CustomerOrder } from './customerOrders';
import type { CustomerOrderTracking } from './orderTracking';

export const customerOrdersKey = (customer: MobileSession | null) =>
  qk.orders.list(customer?.tenantId ?? 'unscoped', customer?.id ?? 'anon');

export const orderTrackingKey = (orderId: string) => [...qk.customer.tracking(), orderId];

/** Changes an order on all screens of its customer at once, which would show its old state until the next read. */
export async function changeCachedOrder(
  cache: QueryClient,
  customer: MobileSession,
  orderId: string,
  change: <Shown extends CustomerOrder | CustomerOrderTracking>(order: Shown) => Shown,
): Promise<void> {
  const list = customerOrdersKey(customer);
  const details = qk.orders.details(orderId);
  const tracking = orderTrackingKey(orderId);
  // A read that is under way may have been answered before the change.
  await Promise.all([list, details, tracking].map((queryKey) => cache.cancelQueries({ queryKey })));
  cache.setQueryData<CustomerOrder[]>(
    list,
    (orders) => orders?.map((order) => (order.id === orderId ? change(order) : order)),
    // The checkout asks when the other orders were read.
    { updatedAt: cache.getQueryState(list)?.dataUpdatedAt },
  );
  cache.setQueryData<CustomerOrder>(details, (order) => order && change(order));
  cache.setQueryData<CustomerOrderTracking>(tracking, (order) => order && change(order));
}
