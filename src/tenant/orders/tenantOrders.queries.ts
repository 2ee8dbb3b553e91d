import { qk } from '@/core/queryKeys';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { getTenantOrder, listTenantOrders } from './tenantOrders.api';

export function useTenantOrders() {
  return useSessionQuery({ role: 'tenant', key: qk.tenant.orders(), read: listTenantOrders });
}

export function useTenantOrdersDetails(orderId: string) {
  return useSessionQuery({
    role: 'tenant',
    key: [...qk.tenant.orders(), orderId],
    read: (tenant) => getTenantOrder(tenant, orderId),
    needs: orderId,
  });
}
