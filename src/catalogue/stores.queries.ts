import { skipToken } from '@tanstack/react-query';
import { useCustomer } from '@/accounts/useCustomer';
import { api } from '@/business/adapter';
import { useAuth } from '@/core/auth/AuthProvider';
import { qk } from '@/core/queryKeys';
import { useRead } from '@/ui/reads/useRead';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { mapCustomerStore } from './marketplace';
import {
  type CustomerProductPageRequest,
  type CustomerStoreFilters,
  getCustomerStoreDetails,
  listCustomerProductPage,
  listCustomerProducts,
  listCustomerStores,
} from './marketplace.api';

/** Stores open and close while customers look at them, but not so often that each visit has to read the long lists. */
const STORES_POLLING_MS = 30_000;
const freshness = { staleTime: STORES_POLLING_MS, refetchInterval: STORES_POLLING_MS };

/** Every store of the marketplace, whether it delivers to the customer or not. */
export function useStores({ enabled = true }: { enabled?: boolean } = {}) {
  const { customer, user, scope, language } = useCustomer();
  return useRead({
    queryKey: [...qk.customer.stores(), 'available', ...scope, user?.zoneId, language],
    queryFn: () => (customer ? listCustomerStores(customer) : api().stores.list()),
    enabled: user !== null && enabled,
    ...freshness,
  });
}

export function useCustomerStores(
  filters: Omit<CustomerStoreFilters, 'search'> = {},
  { enabled = true }: { enabled?: boolean } = {},
) {
  const { explore = false, featured = false, availableOnly = false } = filters;
  const categoryId = filters.categoryId?.trim() ?? '';
  const categoryKind = filters.categoryKind || 'STORE';
  const request = { explore, featured, availableOnly, categoryId, categoryKind };
  return useSessionQuery({
    role: 'customer',
    key: [...qk.customer.stores(), request],
    read: (customer) => listCustomerStores(customer, request),
    enabled,
    ...freshness,
  });
}

/** A store as its customers see it. Merchants read their own one. */
export function useStoreDetails(storeId: string) {
  const { user } = useAuth();
  return useRead({
    queryKey: qk.stores.details(storeId),
    queryFn:
      user && storeId
        ? async () =>
            user.role === 'customer'
              ? getCustomerStoreDetails(user, storeId)
              : mapCustomerStore(await api().stores.details(user, storeId))
        : skipToken,
    refetchInterval: STORES_POLLING_MS,
  });
}

/** All products of a store in one answer, to look up those of an order or a basket. */
export function useStoreProducts(storeId = '', freshness?: { staleTime: number }) {
  return useSessionQuery({
    role: 'customer',
    key: qk.products.list(storeId),
    needs: storeId,
    read: (customer) => listCustomerProducts(customer, storeId),
    ...freshness,
  });
}

export function useCustomerStoreProductPage(storeId: string, request: CustomerProductPageRequest) {
  return useSessionQuery({
    role: 'customer',
    key: [...qk.products.list(storeId), request],
    needs: storeId,
    read: (customer) => listCustomerProductPage(customer, storeId, request),
  });
}
