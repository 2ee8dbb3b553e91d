import { skipToken, useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import type { CustomerOrder } from '@/business/orders/customerOrders';
import {
  type CustomerDeliveryUpdate,
  type CustomerOrderRevisionInput,
  cancelCustomerOrder,
  confirmCustomerOrderReceipt,
  getCustomerOrderDetails,
  getCustomerOrderTracking,
  listCustomerOrders,
  reviseCustomerOrder,
  updateCustomerOrderDelivery,
} from '@/business/orders/customerOrders.api';
import type { OrderStatus } from '@/business/orders/orderStatus';
import type { CustomerOrderTracking } from '@/business/orders/orderTracking';
import { useAuth } from '@/core/auth/AuthProvider';
import { qk } from '@/core/queryKeys';
import type { MobileSession } from '@/core/session/record';
import { settle } from '@/core/settle';

const ORDERS_POLLING_MS = 5_000;

const trackingKey = (orderId: string) => [...qk.customer.tracking(), orderId];
const listKey = (user: MobileSession | null) => qk.orders.list(user?.tenantId ?? 'unscoped', user?.id ?? 'anon');

export function useOrders() {
  const { user } = useAuth();
  return useQuery({
    queryKey: listKey(user),
    queryFn: user?.role === 'customer' ? () => listCustomerOrders(user) : skipToken,
    refetchInterval: ORDERS_POLLING_MS,
  });
}

export function useOrderDetails(orderId: string) {
  const { user } = useAuth();
  return useQuery({
    queryKey: qk.orders.details(orderId),
    queryFn: user?.role === 'customer' && orderId ? () => getCustomerOrderDetails(user, orderId) : skipToken,
    refetchInterval: ORDERS_POLLING_MS,
  });
}

export { useOrderDetails as useOrder };

export function useCustomerOrderTracking(orderId: string) {
  const { user } = useAuth();
  return useQuery({
    queryKey: trackingKey(orderId),
    queryFn: user?.role === 'customer' && orderId ? () => getCustomerOrderTracking(user, orderId) : skipToken,
    refetchInterval: ORDERS_POLLING_MS,
  });
}

export function useCancelCustomerOrder() {
  return useCustomerOrderStep('CANCEL', cancelCustomerOrder, ['CANCELLED']);
}

export function useConfirmCustomerOrderReceipt() {
  return useCustomerOrderStep('CONFIRM_RECEIPT', confirmCustomerOrderReceipt, ['DELIVERED', 'COMPLETED']);
}

/** Moves an order on, once, also when its answer is lost: then the order itself tells whether it has moved. */
function useCustomerOrderStep(wish: string, send: typeof cancelCustomerOrder, reached: OrderStatus[]) {
  const cache = useQueryClient();
  return useCustomerOrderAction(async (session, orderId: string) => {
    const queryKey = qk.orders.details(orderId);
    const read = async () => {
      // A poll that is under way may have been answered before the order moved.
      await cache.cancelQueries({ queryKey });
      void cache.invalidateQueries({ queryKey: trackingKey(orderId) });
      return cache.fetchQuery({ queryKey, queryFn: () => getCustomerOrderDetails(session, orderId), staleTime: 0 });
    };
    return settle({
      record: `order ${orderId}`,
      wish,
      before: cache.getQueryData<CustomerOrder>(queryKey) ?? (await read()),
      send: () => send(session, orderId),
      read,
      isDone: ({ status }) => reached.includes(status),
    });
  });
}

export function useUpdateCustomerOrderDelivery() {
  return useCustomerOrderAction((session, { orderId, input }: { orderId: string; input: CustomerDeliveryUpdate }) =>
    updateCustomerOrderDelivery(session, orderId, input),
  );
}

type Revision = {
  orderId: string;
  input: CustomerOrderRevisionInput;
  /** The same for every attempt to send the same change. */
  idempotencyKey: string;
};

export function useReviseCustomerOrder() {
  return useCustomerOrderAction((session, { orderId, input, idempotencyKey }: Revision) =>
    reviseCustomerOrder(session, orderId, input, idempotencyKey),
  );
}

/** Ends when the lists and the tracking show what the command has changed. */
function useCustomerOrderAction<Input, Changed extends CustomerOrder>(
  action: (session: MobileSession, input: Input) => Promise<Changed>,
) {
  const { user } = useAuth();
  const cache = useQueryClient();
  return useMutation({
    mutationFn: async (input: Input) => {
      if (user?.role !== 'customer') throw new Error('Unauthorized');
      return action(user, input);
    },
    onSuccess: async (order) => {
      const detailsKey = qk.orders.details(order.id);
      // A poll that is under way may have been answered before the change.
      await cache.cancelQueries({ queryKey: detailsKey });
      cache.setQueryData<CustomerOrder>(detailsKey, order);
      // It is read again below; should that fail, it must not go on about the order as it was.
      cache.setQueryData<CustomerOrderTracking>(
        trackingKey(order.id),
        (known) => known && { ...known, status: order.status },
      );
      await Promise.all(
        [trackingKey(order.id), listKey(user)].map((queryKey) => cache.invalidateQueries({ queryKey })),
      );
    },
  });
}
