import { useSessionQuery } from '../useSessionQuery';
import { listTenantCustomers, listTenantDrivers, listTenantMerchants } from './partners.api';

export function useTenantMerchants() {
  return useSessionQuery({ key: ['tenant', 'merchants'], read: listTenantMerchants, refetchInterval: 30_000 });
}

export function useTenantDrivers() {
  return useSessionQuery({ key: ['tenant', 'drivers'], read: listTenantDrivers });
}

export function useTenantCustomers() {
  return useSessionQuery({ key: ['tenant', 'customers'], read: listTenantCustomers });
}
