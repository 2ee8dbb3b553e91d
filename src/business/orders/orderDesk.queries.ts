import { skipToken, useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { useAuth } from '@/core/auth/AuthProvider';
import type { JsonRecord } from '@/core/coercion';
import { qk } from '@/core/queryKeys';
import type { MobileSession } from '@/core/session/record';
import { api } from '../adapter';
import type { Order } from './order';
import type { OrderStatus } from './orderStatus';

// The same orders as merchants and drivers see them, under the same keys: a notification makes both stale alike.

const listKey = (user: MobileSession | null) => qk.orders.list(user?.tenantId ?? 'unscoped', user?.id ?? 'anon');

export function useDeskOrders() {
  const { user, desk } = useDesk();
  return useQuery({
    queryKey: listKey(user),
    queryFn: desk ? () => api().orders.list(desk) : skipToken,
  });
}

export function useDeskOrderDetails(orderId: string) {
  const { desk } = useDesk();
  return useQuery({
    queryKey: qk.orders.details(orderId),
    queryFn: desk && orderId ? () => api().orders.details(desk, orderId) : skipToken,
  });
}

function useDesk() {
  const { user } = useAuth();
  const isDesk = user?.role === 'merchant' || user?.role === 'driver';
  return { user, desk: isDesk ? user : null };
}

type StatusChange = { orderId: string; status: OrderStatus; meta?: JsonRecord };

/** Shows the new status at once, and the old one again when the server refuses it. */
export function useUpdateOrderStatus() {
  const { user } = useAuth();
  const cache = useQueryClient();

  return useMutation({
    mutationFn: async ({ orderId, status, meta }: StatusChange) => {
      if (!user) throw new Error('Unauthorized');
      return api().orders.updateStatus(user, orderId, status, meta);
    },
    onMutate: async ({ orderId, status }) => {
      const detailsKey = qk.orders.details(orderId);
      await cache.cancelQueries({ queryKey: detailsKey });
      const order = cache.getQueryData<Order>(detailsKey);
      if (!order) return [];

      const change = { status, updatedAt: new Date().toISOString() };
      const deskKey = qk.orders.merchantList(order.tenantId || 'unscoped', order.storeId);
      const lists = [listKey(user), deskKey].flatMap((queryKey) => {
        const orders = cache.getQueryData<Order[]>(queryKey);
        return orders ? [{ queryKey, orders }] : [];
      });
      for (const { queryKey, orders } of lists) {
        const changed = orders.map((one) => (one.id === orderId ? { ...one, ...change } : one));
        cache.setQueryData(queryKey, changed);
      }
      cache.setQueryData(detailsKey, { ...order, ...change });
      return [
        { queryKey: detailsKey, before: order },
        ...lists.map(({ queryKey, orders }) => ({ queryKey, before: orders })),
      ];
    },
    onError: (_error, _change, changed = []) => {
      for (const { queryKey, before } of changed) {
        cache.setQueryData<unknown>(queryKey, before);
        // Somebody else may have moved the order, or nobody knows whether it was moved.
        void cache.invalidateQueries({ queryKey, exact: true });
      }
    },
    onSuccess: (order, { orderId }) => {
      const detailsKey = qk.orders.details(orderId);
      if (order) cache.setQueryData(detailsKey, order);
      else void cache.invalidateQueries({ queryKey: detailsKey });
      return cache.invalidateQueries({ queryKey: ['orders'] });
    },
  });
}
