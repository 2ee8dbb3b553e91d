import type { QueryClient } from '@tanstack/react-query';
import { changeCachedOrder, customerOrdersKey } from '@/business/orders/customerOrderCache';
import { normalizePaymentStatus } from '@/business/orders/orderPayment';
import { customerOrderPresentationStatus, normalizeOrderStatus } from '@/business/orders/orderStatus';
import { qk } from '@/core/queryKeys';
import type { MobileSession } from '@/core/session/record';
import type { OwnedCollectionAnswer } from './ownedCollection';

/**
 * For commands that change a customer's payment. The orders that it pays for change with it, and are shown so at once
 * on every screen: a renewed order that still looked expired would invite the customer to order the same again.
 */
export const changesItsOrders = {
  async show(cache: QueryClient, { collection }: OwnedCollectionAnswer, _: unknown, customer: MobileSession) {
    for (const { orderId, ...now } of collection?.orders ?? []) {
      await changeCachedOrder(cache, customer, orderId, (order) => ({
        ...order,
        status: customerOrderPresentationStatus({ ...order, status: normalizeOrderStatus(now.status) }),
        paymentStatus: normalizePaymentStatus(now),
      }));
    }
  },
  changes: (_: unknown, customer: MobileSession) => [
    qk.finance.wallet(),
    customerOrdersKey(customer),
    qk.orders.anyDetails(),
    qk.customer.tracking(),
  ],
};
