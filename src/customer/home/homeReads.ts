import { useCustomerStores } from '@/catalogue/stores.queries';
import { useCustomerMarketplaceCategories } from '../categories/categories.queries';
import { useCustomerDeals } from '../home.queries';

export const useHomeDeals = () => useCustomerDeals({ serviceableOnly: true });
export const useHomeCategories = () => useCustomerMarketplaceCategories(true);
export const useFeaturedStores = () => useCustomerStores({ featured: true, availableOnly: true });
export const useAvailableStores = () => useCustomerStores({ availableOnly: true });

/** Draws nothing. Asks for what the home shows while the code that draws it is still being read. */
export function CustomerHomeReads() {
  useHomeDeals();
  useHomeCategories();
  useFeaturedStores();
  useAvailableStores();
  return null;
}
