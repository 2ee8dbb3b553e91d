import { listCustomerFullMarketplaceCategories, listCustomerMarketplaceCategories } from '@/catalogue/marketplace.api';
import { qk } from '@/core/queryKeys';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';

/** Categories change a few times a year, and the number of stores in them hardly faster. */
const staleTime = 5 * 60_000;

/** `availableOnly` counts the stores that deliver to the customer's address, and also names categories without any. */
export function useCustomerMarketplaceCategories(availableOnly = false) {
  return useSessionQuery({
    role: 'customer',
    key: [...qk.customer.categories(), availableOnly],
    read: (customer) => listCustomerMarketplaceCategories(customer, availableOnly),
    staleTime,
  });
}

export function useCustomerFullMarketplaceCategories() {
  return useSessionQuery({
    role: 'customer',
    key: qk.customer.allCategories(),
    read: listCustomerFullMarketplaceCategories,
    staleTime,
  });
}
