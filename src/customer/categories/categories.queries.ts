import { skipToken } from '@tanstack/react-query';
import { useCustomer } from '@/accounts/useCustomer';
import { listCustomerFullMarketplaceCategories, listCustomerMarketplaceCategories } from '@/catalogue/marketplace.api';
import { qk } from '@/core/queryKeys';
import { useRead } from '@/ui/reads/useRead';

/** Categories change a few times a year, and the number of stores in them hardly faster. */
const staleTime = 5 * 60_000;

/** `availableOnly` counts the stores that deliver to the customer's address, and also names categories without any. */
export function useCustomerMarketplaceCategories(availableOnly = false) {
  const { customer, scope, zoneId, language } = useCustomer();
  return useRead({
    queryKey: [...qk.customer.categories(), ...scope, zoneId, language, availableOnly],
    queryFn: customer ? () => listCustomerMarketplaceCategories(customer, availableOnly) : skipToken,
    staleTime,
  });
}

export function useCustomerFullMarketplaceCategories() {
  const { customer, scope, language } = useCustomer();
  return useRead({
    queryKey: [...qk.customer.allCategories(), ...scope, language],
    queryFn: customer ? () => listCustomerFullMarketplaceCategories(customer) : skipToken,
    staleTime,
  });
}
