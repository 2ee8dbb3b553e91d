import { useMemo } from 'react';
import { qk } from '@/core/queryKeys';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { tellApart } from './partners';
import {
  getTenantCustomer,
  getTenantDriver,
  getTenantMerchant,
  listTenantCustomers,
  listTenantDrivers,
  listTenantMerchants,
} from './partners.api';

/** Stores open and close all day, so their lists are read again after this time, and no sooner at each visit. */
const STORES_REFETCH_MS = 30_000;
const FOLLOWED = { staleTime: STORES_REFETCH_MS, refetchInterval: STORES_REFETCH_MS };

/** For screens that only count or name people and terms: within minutes, these hardly ever change. */
export const HARDLY_CHANGES = { staleTime: 5 * 60_000 };

export function useTenantMerchants(freshness: { staleTime: number } = FOLLOWED) {
  return useSessionQuery({ role: 'tenant', key: qk.tenant.merchants(), read: listTenantMerchants, ...freshness });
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

export function useTenantDrivers(freshness?: { staleTime: number }) {
  return useSessionQuery({ role: 'tenant', key: ['tenant', 'drivers'], read: listTenantDrivers, ...freshness });
}

export function useTenantDriverDetails(driverId: string) {
  return useSessionQuery({
    role: 'tenant',
    key: ['tenant', 'driver', driverId],
    read: (tenant) => getTenantDriver(tenant, driverId),
    needs: driverId,
  });
}

export function useTenantCustomers(freshness?: { staleTime: number }) {
  return useSessionQuery({ role: 'tenant', key: ['tenant', 'customers'], read: listTenantCustomers, ...freshness });
}

export function useTenantCustomerDetails(customerId: string) {
  return useSessionQuery({
    role: 'tenant',
    key: ['tenant', 'customer', customerId],
    read: (tenant) => getTenantCustomer(tenant, customerId),
    needs: customerId,
  });
}

/**
 * Gives a driver's name, told apart from others of the same name. `unlisted` is for one who is not in the operator's
 * list, or not yet; it is the id unless given.
 */
export function useDriverNames(): (id: string, unlisted?: string) => string {
  const { data } = useTenantDrivers(HARDLY_CHANGES);
  const names = useMemo(() => tellApart(data?.drivers ?? []), [data]);
  return (id, unlisted = id) => names.get(id) || unlisted;
}

/** The same for stores. */
export function useMerchantNames(): (id: string) => string {
  const { data } = useTenantMerchants();
  const names = useMemo(
    () => tellApart((data?.merchants ?? []).map((store) => ({ ...store, email: store.contactEmail }))),
    [data],
  );
  return (id) => names.get(id) || id;
}

/** The same for whoever the operator pays. */
export function usePartnerNames(): (id: string) => string {
  const driverOf = useDriverNames();
  const storeOf = useMerchantNames();
  return (id) => driverOf(storeOf(id));
}
