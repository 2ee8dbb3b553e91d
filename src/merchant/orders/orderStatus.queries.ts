import { type Mutation, useIsMutating, useMutation, useMutationState, useQueryClient } from '@tanstack/react-query';
import { api } from '@/business/adapter';
import type { Order } from '@/business/orders/order';
import type { OrderStatus } from '@/business/orders/orderStatus';
import { useAuth } from '@/core/auth/AuthProvider';
import type { JsonRecord } from '@/core/coercion';
import { qk } from '@/core/queryKeys';
import { requireUser } from '@/core/session/guard';

type StatusChange = {
  orderId: string;
  status: OrderStatus;
  meta?: JsonRecord;
  /** Runs before the new status is sent. If it rejects, nothing is sent. */
  check?: () => Promise<void>;
};

const STATUS_CHANGE = ['order-status'];

/**
 * Shows an order with the new status that is being sent to the server. The cache itself keeps the server's last answer,
 * so a refusal restores the old status, and a poll in between does not undo the new one.
 */
export function useStatusChanges(): <Shown extends Order>(order: Shown) => Shown {
  const changes = useMutationState({
    filters: { mutationKey: STATUS_CHANGE, status: 'pending' },
    select: ({ state }) => state.variables as StatusChange,
  });
  return (order) => {
    const change = changes.find(({ orderId }) => orderId === order.id);
    return change ? { ...order, status: change.status } : order;
  };
}

const changesOf = (orderId: string) => ({
  mutationKey: STATUS_CHANGE,
  status: 'pending' as const,
  predicate: ({ state }: Mutation) => (state.variables as StatusChange | undefined)?.orderId === orderId,
});

/** Whether a status change of this order is being sent, from whatever screen. The next change has to wait for it. */
export function useIsChangingStatus(orderId: string): boolean {
  return useIsMutating(changesOf(orderId)) > 0;
}

/**
 * Sends a new status of an order. A second change of the same order is dropped while the first is being sent, even if
 * the screen has not been redrawn yet.
 */
export function useMerchantUpdateOrderStatus() {
  const { user } = useAuth();
  const cache = useQueryClient();

  const { mutateAsync } = useMutation({
    mutationKey: STATUS_CHANGE,
    mutationFn: async ({ orderId, status, meta, check }: StatusChange) => {
      await check?.();
      return api().orders.updateStatus(requireUser(user), orderId, status, meta);
    },
    onSuccess: async (order, { orderId, status }) => {
      const lists = { queryKey: ['orders'] };
      const details = { queryKey: qk.orders.details(orderId) };
      // Reads that are under way may have been answered before the change, so they are cancelled.
      await Promise.all([cache.cancelQueries(lists), cache.cancelQueries(details)]);
      // The next read brings the rest. An answer may list fewer dishes, and the order would read as changed by its customer.
      const changed = (known: Order) => ({ ...known, status: order?.status ?? status });
      cache.setQueriesData<Order[]>(lists, (orders) =>
        orders?.map((known) => (known.id === orderId ? changed(known) : known)),
      );
      cache.setQueryData<Order>(details.queryKey, (known) => known && changed(known));
    },
    onSettled: (_order, _error, { orderId }) => {
      // The refresh runs in the background: the command's result is already on view.
      void cache.invalidateQueries({ queryKey: ['orders'] });
      void cache.invalidateQueries({ queryKey: qk.orders.details(orderId) });
    },
  });

  return async (change: StatusChange): Promise<void> => {
    if (cache.isMutating(changesOf(change.orderId)) === 0) await mutateAsync(change);
  };
}
