import { qk } from '@/core/queryKeys';
import { useSessionQuery } from '../useSessionQuery';
import { getTenantOrder, listTenantOrders } from './tenantOrders.api';

export function useTenantOrders() {
  return useSessionQuery({ key: qk.tenant.orders(), read: listTenantOrders });
}

export function useTenantOrdersDetails(orderId: string) {
  return useSessionQuery({
    key: [...qk.tenant.orders(), orderId],
    read: (tenant) => getTenantOrder(tenant, orderId),
    needs: orderId,
  });
}
