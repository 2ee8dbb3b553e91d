import { useMutation } from '@tanstack/react-query';
import { useRef } from 'react';
import { qk } from '@/core/queryKeys';
import { requireUser } from '@/core/session/guard';
import { useCommand } from '@/ui/commands/useCommand';
import { useSession } from '@/ui/reads/useSession';
import type { TenantOrderRow } from '../orders/tenantOrders';
import { getTenantOrder } from '../orders/tenantOrders.api';
import { isDispatchStep } from '../workflow/workflow';
import { getWorkflow } from '../workflow/workflow.api';
import { type DispatchAssignment, isTenantDispatchVersion } from './dispatch';
import { assignDriver, findEligibleDrivers } from './dispatch.api';

/** Finds the eligible drivers of an order. They are not cached, because a driver may be busy a moment later. */
export function useTenantDispatchSuggestion() {
  const tenant = useSession('tenant');
  return useMutation({
    mutationFn: async ({ orderId }: { orderId: string }) => findEligibleDrivers(requireUser(tenant), orderId),
  });
}

/** What was read after a refused assignment, to explain the refusal. */
type Found = { order: TenantOrderRow; isSwitchedOff: boolean };

export function useConfirmTenantDispatch() {
  const found = useRef<Found>(undefined);
  const command = useCommand<DispatchAssignment, TenantOrderRow | undefined>({
    role: 'tenant',
    plan: (session, assignment) => {
      const { orderId, driverId, expectedUpdatedAt } = assignment;
      if (!driverId) throw new Error('A driver must be selected.');
      if (!isTenantDispatchVersion(expectedUpdatedAt)) throw new Error('Refresh the order before assigning a driver.');
      found.current = undefined;
      return {
        record: `dispatch ${orderId}`,
        intent: driverId,
        before: undefined,
        send: async () => {
          await assignDriver(session, assignment);
          return undefined;
        },
        read: async () => {
          const order = await getTenantOrder(session, orderId);
          // When the order is still ready, the refusal may mean that the step "assign a driver" is switched off.
          const steps = order.status === 'READY' ? await getWorkflow(session).catch(() => []) : [];
          found.current = { order, isSwitchedOff: steps.some((step) => isDispatchStep(step) && !step.isActive) };
          return order;
        },
        // After a driver has declined, the order is ready again but may still name that driver.
        isDone: (order) => order?.driverId === driverId && order.status !== 'READY',
      };
    },
    // The orders are read again after a refusal, too: the order has changed since it was shown.
    changes: () => [qk.tenant.orders(), qk.tenant.liveGrid()],
    endsWithRead: true,
  });
  return { ...command, found };
}
