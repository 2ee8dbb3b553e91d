import { qk } from '@/core/queryKeys';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import {
  getTenantCustomer,
  getTenantDriver,
  getTenantMerchant,
  listTenantCustomers,
  listTenantDrivers,
  listTenantMerchants,
} from './partners.api';

/** Stores open and close all day, so their lists are read again after this time. */
const STORES_REFETCH_MS = 30_000;

export function useTenantMerchants() {
  return useSessionQuery({
    role: 'tenant',
    key: qk.tenant.merchants(),
    read: listTenantMerchants,
    refetchInterval: STORES_REFETCH_MS,
  });
}

export function useTenantMerchantDetails(merchantId: string) {
  return useSessionQuery({
    role: 'tenant',
    key: qk.tenant.merchant(merchantId),
    read: (tenant) => getTenantMerchant(tenant, merchantId),
    needs: merchantId,
    refetchInterval: STORES_REFETCH_MS,
  });
}

export function useTenantDrivers() {
  return useSessionQuery({ role: 'tenant', key: ['tenant', 'drivers'], read: listTenantDrivers });
}

export function useTenantDriverDetails(driverId: string) {
  return useSessionQuery({
    role: 'tenant',
    key: ['tenant', 'driver', driverId],
    read: (tenant) => getTenantDriver(tenant, driverId),
    needs: driverId,
  });
}

export function useTenantCustomers() {
  return useSessionQuery({ role: 'tenant', key: ['tenant', 'customers'], read: listTenantCustomers });
}

export function useTenantCustomerDetails(customerId: string) {
  return useSessionQuery({
    role: 'tenant',
    key: ['tenant', 'customer', customerId],
    read: (tenant) => getTenantCustomer(tenant, customerId),
    needs: customerId,
  });
}

/** Gives a driver's name, or the id of a driver who is not in the operator's list. */
export function useDriverNames(): (id: string) => string {
  const { data } = useTenantDrivers();
  return (id) => data?.drivers.find((driver) => driver.id === id)?.name || id;
}

export function useMerchantNames(): (id: string) => string {
  const { data } = useTenantMerchants();
  return (id) => data?.merchants.find((merchant) => merchant.id === id)?.name || id;
}
