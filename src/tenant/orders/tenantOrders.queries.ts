import { qk } from '@/core/queryKeys';
import { isForbidden } from '@/ui/reads/ReadView';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { getTenantOrder, listTenantOrders } from './tenantOrders.api';

/** An order that stands ready waits for whoever looks at this list. */
const AFTER_FAILURE_MS = 5_000;

/** A driver has some minutes to answer. */
const ANSWER_PAUSE_MS = 15_000;

/** Read when somebody asks for it, and after a failure until there is an answer. */
export function useTenantOrders() {
  return useSessionQuery({
    role: 'tenant',
    key: qk.tenant.orders(),
    read: listTenantOrders,
    refetchInterval: ({ state }) => state.error !== null && !isForbidden(state) && AFTER_FAILURE_MS,
  });
}

/** Read again by itself only while the screen waits for what somebody else does with the order. */
export function useTenantOrdersDetails(orderId: string, isAwaited = false) {
  return useSessionQuery({
    role: 'tenant',
    key: [...qk.tenant.orders(), orderId],
    read: (tenant) => getTenantOrder(tenant, orderId),
    needs: orderId,
    refetchInterval: isAwaited ? ANSWER_PAUSE_MS : undefined,
  });
}
