import type { QueryClient } from '@tanstack/react-query';
import type { CustomerOrder } from '@/business/orders/customerOrders';
import { normalizePaymentStatus } from '@/business/orders/orderPayment';
import { customerOrderPresentationStatus, normalizeOrderStatus } from '@/business/orders/orderStatus';
import type { CustomerOrderTracking } from '@/business/orders/orderTracking';
import { qk } from '@/core/queryKeys';
import type { MobileSession } from '@/core/session/record';
import type { OwnedCollectionAnswer } from './ownedCollection';

const listKey = ({ tenantId, id }: MobileSession) => qk.orders.list(tenantId ?? 'unscoped', id);

const ordersOf = (customer: MobileSession) => [listKey(customer), qk.orders.anyDetails(), qk.customer.tracking()];

/**
 * For commands that change a customer's payment. The orders that it pays for change with it, and are shown so at once on
 * every screen: a renewed order that still looked expired would invite the customer to order the same again.
 */
export const changesItsOrders = {
  async show(cache: QueryClient, { collection }: OwnedCollectionAnswer, _: unknown, customer: MobileSession) {
    // A read that is under way may have been answered before the change.
    await Promise.all(ordersOf(customer).map((queryKey) => cache.cancelQueries({ queryKey })));
    for (const { orderId, ...now } of collection?.orders ?? []) {
      const changed = <Order extends CustomerOrder | CustomerOrderTracking>(order: Order): Order => ({
        ...order,
        status: customerOrderPresentationStatus({ ...order, status: normalizeOrderStatus(now.status) }),
        paymentStatus: normalizePaymentStatus(now),
      });
      cache.setQueryData<CustomerOrder[]>(listKey(customer), (orders) =>
        orders?.map((order) => (order.id === orderId ? changed(order) : order)),
      );
      cache.setQueryData<CustomerOrder>(qk.orders.details(orderId), (order) => order && changed(order));
      cache.setQueryData<CustomerOrderTracking>(
        [...qk.customer.tracking(), orderId],
        (tracking) => tracking && changed(tracking),
      );
    }
  },
  changes: (_: unknown, customer: MobileSession) => [qk.finance.wallet(), ...ordersOf(customer)],
};
