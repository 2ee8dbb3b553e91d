import { skipToken, useQueryClient } from '@tanstack/react-query';
import { changeCachedOrder, customerOrdersKey, orderTrackingKey } from '@/business/orders/customerOrderCache';
import type { CustomerOrder } from '@/business/orders/customerOrders';
import {
  type CustomerDeliveryUpdate,
  cancelCustomerOrder,
  confirmCustomerOrderReceipt,
  getCustomerOrderDetails,
  getCustomerOrderTracking,
  listCustomerOrders,
  type OrderRevisionInput,
  reviseCustomerOrder,
  updateCustomerOrderDelivery,
} from '@/business/orders/customerOrders.api';
import type { OrderStatus } from '@/business/orders/orderStatus';
import { beforeSending } from '@/core/apiError';
import { qk } from '@/core/queryKeys';
import { runCommand } from '@/core/runCommand';
import type { MobileSession } from '@/core/session/record';
import { useCommand } from '@/ui/commands/useCommand';
import { useRead } from '@/ui/reads/useRead';
import { useSession } from '@/ui/reads/useSession';

const ORDERS_POLLING_MS = 5_000;

export function useOrders() {
  const customer = useSession('customer');
  return useRead({
    queryKey: customerOrdersKey(customer),
    queryFn: customer ? () => listCustomerOrders(customer) : skipToken,
    refetchInterval: ORDERS_POLLING_MS,
  });
}

export function useOrderDetails(orderId: string) {
  const customer = useSession('customer');
  return useRead({
    queryKey: qk.orders.details(orderId),
    queryFn: customer && orderId ? () => getCustomerOrderDetails(customer, orderId) : skipToken,
    refetchInterval: ORDERS_POLLING_MS,
  });
}

export function useCustomerOrderTracking(orderId: string) {
  const customer = useSession('customer');
  return useRead({
    queryKey: orderTrackingKey(orderId),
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
      void cache.invalidateQueries({ queryKey: orderTrackingKey(orderId) });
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
  input: OrderRevisionInput;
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
      await changeCachedOrder(cache, customer, order.id, (known) => ({ ...known, status: order.status }));
      cache.setQueryData<CustomerOrder>(qk.orders.details(order.id), order);
    },
    // The wallet's payments and the cash that is left to pay change with the order.
    changes: (_, customer) => [
      qk.customer.tracking(),
      customerOrdersKey(customer),
      qk.finance.wallet(),
      qk.finance.payment(),
    ],
  });
}
