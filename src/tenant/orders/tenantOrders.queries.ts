import { qk } from '@/core/queryKeys';
import { isForbidden } from '@/ui/reads/ReadView';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { getTenantOrder, listTenantOrders } from './tenantOrders.api';

/** An order that stands ready waits for whoever looks at this list. */
const AFTER_FAILURE_MS = 5_000;

/** Read when somebody asks for it, and after a failure until there is an answer. */
export function useTenantOrders() {
  return useSessionQuery({
    role: 'tenant',
    key: qk.tenant.orders(),
    read: listTenantOrders,
    refetchInterval: ({ state }) => state.error !== null && !isForbidden(state) && AFTER_FAILURE_MS,
  });
}

export function useTenantOrdersDetails(orderId: string) {
  return useSessionQuery({
    role: 'tenant',
    key: [...qk.tenant.orders(), orderId],
    read: (tenant) => getTenantOrder(tenant, orderId),
    needs: orderId,
  });
}
