import { useCustomerStores } from '@/catalogue/stores.queries';
import { useCustomerMarketplaceCategories } from '../categories/categories.queries';
import { useCustomerDeals } from '../home.queries';
import { useOrders } from '../orders/orders.queries';

export const useHomeDeals = () => useCustomerDeals({ serviceableOnly: true });
export const useHomeCategories = () => useCustomerMarketplaceCategories(true);
export const useFeaturedStores = () => useCustomerStores({ featured: true, availableOnly: true });
export const useAvailableStores = () => useCustomerStores({ availableOnly: true });

/** Starts the reads of the home while the code that draws it is still loading. Renders nothing. */
export function CustomerHomeReads() {
  // Without them, the offers would be drawn first, and jump when the card of an order appears above them.
  useOrders();
  useHomeDeals();
  useHomeCategories();
  useFeaturedStores();
  useAvailableStores();
  return null;
}
