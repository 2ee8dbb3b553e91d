import { useCustomerStores } from '@/catalogue/stores.queries';
import { useCustomerMarketplaceCategories } from '../categories/categories.queries';
import { useCustomerDeals } from '../home.queries';

export const useHomeDeals = () => useCustomerDeals({ serviceableOnly: true });
export const useHomeCategories = () => useCustomerMarketplaceCategories(true);
export const useFeaturedStores = () => useCustomerStores({ featured: true, availableOnly: true });
export const useAvailableStores = () => useCustomerStores({ availableOnly: true });

/** Starts the reads of the home while the code that draws it is still loading. Renders nothing. */
export function CustomerHomeReads() {
  useHomeDeals();
  useHomeCategories();
  useFeaturedStores();
  useAvailableStores();
  return null;
}
