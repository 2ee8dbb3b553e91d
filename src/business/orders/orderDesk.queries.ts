import {
  type Mutation,
  skipToken,
  useIsMutating,
  useMutation,
  useMutationState,
  useQuery,
  useQueryClient,
} from '@tanstack/react-query';
import { useAuth } from '@/core/auth/AuthProvider';
import type { JsonRecord } from '@/core/coercion';
import { qk } from '@/core/queryKeys';
import { requireUser } from '@/core/session/guard';
import { api } from '../adapter';
import type { Order } from './order';
import type { OrderStatus } from './orderStatus';

// The same orders as merchants and drivers see them, under the same keys: a notification makes both stale alike.

export function useDeskOrders() {
  const { user, desk } = useDesk();
  const withChanges = useStatusChanges();
  return useQuery({
    queryKey: qk.orders.list(user?.tenantId ?? 'unscoped', user?.id ?? 'anon'),
    queryFn: desk ? () => api().orders.list(desk) : skipToken,
    select: (orders) => orders.map(withChanges),
  });
}

export function useDeskOrderDetails(orderId: string) {
  const { desk } = useDesk();
  return useQuery({
    queryKey: qk.orders.details(orderId),
    queryFn: desk && orderId ? () => api().orders.details(desk, orderId) : skipToken,
    select: useStatusChanges(),
  });
}

function useDesk() {
  const { user } = useAuth();
  const isDesk = user?.role === 'merchant' || user?.role === 'driver';
  return { user, desk: isDesk ? user : null };
}

type StatusChange = {
  orderId: string;
  status: OrderStatus;
  meta?: JsonRecord;
  /** Runs before the step is sent. When it rejects, the step is not sent. */
  check?: () => Promise<void>;
};

const STATUS_CHANGE = ['order-status'];

/**
 * Shows an order with the status that is on its way to the server. The cache goes on holding what the server has said, so
 * a refusal shows that again by itself, and a poll in between takes nothing back.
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

/** On whatever screen it was pressed: the next step of an order waits for the one before it. */
export function useIsChangingStatus(orderId: string): boolean {
  return useIsMutating(changesOf(orderId)) > 0;
}

/** A second step of an order that arrives before the screen has drawn the first is not sent. */
export function useUpdateOrderStatus() {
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
      // What is being read may have been answered before the change.
      await Promise.all([cache.cancelQueries(lists), cache.cancelQueries(details)]);
      // What a workspace has noted in an order stays.
      const changed = (known: Order) => ({ ...known, ...(order ?? { status }) });
      cache.setQueriesData<Order[]>(lists, (orders) =>
        orders?.map((known) => (known.id === orderId ? changed(known) : known)),
      );
      cache.setQueryData<Order>(details.queryKey, (known) => (known ? changed(known) : order));
    },
    onSettled: (_order, _error, { orderId }) => {
      // Nobody waits for these: what the command has brought is on view already.
      void cache.invalidateQueries({ queryKey: ['orders'] });
      void cache.invalidateQueries({ queryKey: qk.orders.details(orderId) });
    },
  });

  return async (change: StatusChange): Promise<void> => {
    if (cache.isMutating(changesOf(change.orderId)) === 0) await mutateAsync(change);
  };
}
