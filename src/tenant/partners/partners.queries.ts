import { qk } from '@/core/queryKeys';
import { useSessionQuery } from '../useSessionQuery';
import {
  getTenantCustomer,
  getTenantDriver,
  getTenantMerchant,
  listTenantCustomers,
  listTenantDrivers,
  listTenantMerchants,
} from './partners.api';

/** Stores open and close all day. */
const STORES_ANEW_MS = 30_000;

export function useTenantMerchants() {
  return useSessionQuery({ key: qk.tenant.merchants(), read: listTenantMerchants, refetchInterval: STORES_ANEW_MS });
}

export function useTenantMerchantDetails(merchantId: string) {
  return useSessionQuery({
    key: qk.tenant.merchant(merchantId),
    read: (tenant) => getTenantMerchant(tenant, merchantId),
    needs: merchantId,
    refetchInterval: STORES_ANEW_MS,
  });
}

export function useTenantDrivers() {
  return useSessionQuery({ key: ['tenant', 'drivers'], read: listTenantDrivers });
}

export function useTenantDriverDetails(driverId: string) {
  return useSessionQuery({
    key: ['tenant', 'driver', driverId],
    read: (tenant) => getTenantDriver(tenant, driverId),
    needs: driverId,
  });
}

export function useTenantCustomers() {
  return useSessionQuery({ key: ['tenant', 'customers'], read: listTenantCustomers });
}

export function useTenantCustomerDetails(customerId: string) {
  return useSessionQuery({
    key: ['tenant', 'customer', customerId],
    read: (tenant) => getTenantCustomer(tenant, customerId),
    needs: customerId,
  });
}
