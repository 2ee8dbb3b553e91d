import { useMutation, useQueryClient } from '@tanstack/react-query';
import { useAuth } from '@/core/auth/AuthProvider';
import { qk } from '@/core/queryKeys';
import { requireUser } from '@/core/session/oneCommand';
import { settle } from '@/core/settle';
import type { TenantOrderRow } from '../orders/tenantOrders';
import { getTenantOrder } from '../orders/tenantOrders.api';
import { type DispatchAssignment, isTenantDispatchVersion } from './dispatch';
import { assignDriver, findEligibleDrivers } from './dispatch.api';

/** Read when somebody asks for it, and never kept: a driver may be busy a moment later. */
export function useTenantDispatchSuggestion() {
  const { user } = useAuth();
  return useMutation({
    mutationFn: async ({ orderId }: { orderId: string }) => findEligibleDrivers(requireUser(user), orderId),
  });
}

export function useConfirmTenantDispatch() {
  const { user } = useAuth();
  const cache = useQueryClient();

  const refresh = () => {
    void cache.invalidateQueries({ queryKey: qk.tenant.orders() });
    void cache.invalidateQueries({ queryKey: qk.tenant.liveGrid() });
  };

  return useMutation({
    mutationFn: async (assignment: DispatchAssignment) => {
      const session = requireUser(user);
      const { orderId, driverId, expectedUpdatedAt } = assignment;
      if (!driverId) throw new Error('A driver must be selected.');
      if (!isTenantDispatchVersion(expectedUpdatedAt)) throw new Error('Refresh the order before assigning a driver.');

      await settle<TenantOrderRow | undefined>({
        record: `dispatch ${orderId}`,
        wish: driverId,
        before: undefined,
        send: async () => {
          await assignDriver(session, assignment);
          return undefined;
        },
        read: async () => {
          const order = await getTenantOrder(session, orderId);
          refresh();
          return order;
        },
        // A driver who has declined may still stand in an order that is ready again.
        isDone: (order) => order?.driverId === driverId && order.status !== 'READY',
      });
    },
    // Also after a refusal: the order is no longer what the person sees.
    onSettled: refresh,
  });
}
