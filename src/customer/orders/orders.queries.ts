import { skipToken, useQuery, useQueryClient } from '@tanstack/react-query';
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
import { beforeSending } from '@/core/apiError';
import { qk } from '@/core/queryKeys';
import { runCommand } from '@/core/runCommand';
import type { MobileSession } from '@/core/session/record';
import { useCommand } from '@/ui/commands/useCommand';
import { useSession } from '@/ui/reads/useSession';

const ORDERS_POLLING_MS = 5_000;

const trackingKey = (orderId: string) => [...qk.customer.tracking(), orderId];
const listKey = (user: MobileSession | null) => qk.orders.list(user?.tenantId ?? 'unscoped', user?.id ?? 'anon');

export function useOrders() {
  const customer = useSession('customer');
  return useQuery({
    queryKey: listKey(customer),
    queryFn: customer ? () => listCustomerOrders(customer) : skipToken,
    refetchInterval: ORDERS_POLLING_MS,
  });
}

export function useOrderDetails(orderId: string) {
  const customer = useSession('customer');
  return useQuery({
    queryKey: qk.orders.details(orderId),
    queryFn: customer && orderId ? () => getCustomerOrderDetails(customer, orderId) : skipToken,
    refetchInterval: ORDERS_POLLING_MS,
  });
}

export { useOrderDetails as useOrder };

export function useCustomerOrderTracking(orderId: string) {
  const customer = useSession('customer');
  return useQuery({
    queryKey: trackingKey(orderId),
    queryFn: customer && orderId ? () => getCustomerOrderTracking(customer, orderId) : skipToken,
    refetchInterval: ORDERS_POLLING_MS,
  });
}

export function useCancelCustomerOrder() {
  return useCustomerOrderStep('CANCEL', cancelCustomerOrder, ['CANCELLED']);
}

export function useConfirmCustomerOrderReceipt() {
  return useCustomerOrderStep('CONFIRM_RECEIPT', confirmCustomerOrderReceipt, ['DELIVERED', 'COMPLETED']);
}

/**
 * Command that moves an order to its next status. If its answer is lost, the order is read again to see whether it has
 * moved.
 */
function useCustomerOrderStep(intent: string, send: typeof cancelCustomerOrder, reached: OrderStatus[]) {
  const cache = useQueryClient();
  return useCustomerOrderAction(async (session, orderId: string) => {
    const queryKey = qk.orders.details(orderId);
    const read = async () => {
      // A poll that is under way may have been answered before the order moved.
      await cache.cancelQueries({ queryKey });
      void cache.invalidateQueries({ queryKey: trackingKey(orderId) });
      return cache.fetchQuery({ queryKey, queryFn: () => getCustomerOrderDetails(session, orderId), staleTime: 0 });
    };
    return runCommand({
      record: `order ${orderId}`,
      intent,
      before: cache.getQueryData<CustomerOrder>(queryKey) ?? (await beforeSending(read())),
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

function useCustomerOrderAction<Input, Changed extends CustomerOrder>(
  plan: (session: MobileSession, input: Input) => Promise<Changed>,
) {
  return useCommand<Input, Changed>({
    role: 'customer',
    plan,
    async show(cache, order, _, customer) {
      const detailsKey = qk.orders.details(order.id);
      // A poll that is under way may have been answered before the change.
      await Promise.all([detailsKey, listKey(customer)].map((queryKey) => cache.cancelQueries({ queryKey })));
      cache.setQueryData<CustomerOrder>(detailsKey, order);
      // The list and the tracking are read again. Until then, they must not go on showing the old status.
      const { id, status } = order;
      cache.setQueryData<CustomerOrder[]>(listKey(customer), (orders) =>
        orders?.map((known) => (known.id === id ? { ...known, status } : known)),
      );
      cache.setQueryData<CustomerOrderTracking>(trackingKey(id), (known) => known && { ...known, status });
    },
    // The wallet's payments and the cash that is left to pay change with the order.
    changes: (_, customer) => [qk.customer.tracking(), listKey(customer), qk.finance.wallet(), qk.finance.payment()],
  });
}
