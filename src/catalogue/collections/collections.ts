/*
 * Turns a collection name into the filters for the server, the stores kept on the device with
 * their order, and the title. All of these look the name up in the same table, so an entry there
 * decides whether the name is a collection or a category.
 */
import type { Language } from '@/core/market';
import { sortCustomerStoresForBrowse } from '../browse/storeBrowse';
import { isCustomerCategoryKey, localizeCustomerCategory } from '../categories/vocabulary';
import type { CustomerStore } from '../marketplace';

type Collection = { title: Record<Language, string>; keeps?: (store: CustomerStore) => boolean };

/**
 * Only an explicit false in canOrder rules a store out. A store without that field takes orders as
 * long as it is open.
 */
const isTakingOrders = ({ canOrder, isOpen }: CustomerStore) => canOrder !== false && isOpen;

const openNow: Collection = { title: { ar: 'مفتوح الآن', en: 'Open now' }, keeps: isTakingOrders };
const allStores: Collection = { title: { ar: 'كل المتاجر', en: 'All stores' } };

/**
 * Names that share an entry change together: an edit to `openNow` also alters 'popular', and one
 * to `allStores` alters 'all', 'nearby' and 'top-rated'.
 */
const namedCollections = new Map<string, Collection>([
  [
    'featured',
    { title: { ar: 'المتاجر المميزة', en: 'Featured stores' }, keeps: ({ isFeatured }) => isFeatured === true },
  ],
  ['available', { title: { ar: 'المتاجر المتاحة لك', en: 'Stores available to you' } }],
  ['open-now', openNow],
  ['popular', openNow],
  ['discover', { title: { ar: 'للاستكشاف', en: 'To explore' }, keeps: (store) => !isTakingOrders(store) }],
  ['all', allStores],
  ['nearby', allStores],
  ['top-rated', allStores],
]);

const someStores: Record<Language, string> = { ar: 'المتاجر', en: 'Stores' };

/** The server's filters for a collection. A name that is no known collection is taken for a category. */
export function collectionFilters(collection: string, categoryKind: string, availableOnly: boolean) {
  // For 'featured' this yields no category, with featured and availableOnly true and explore
  // false. An unlisted name such as 'bakery' becomes the categoryId, with explore true unless
  // availableOnly was asked for.
  const categoryId = namedCollections.has(collection) ? '' : collection;
  const featured = collection === 'featured';
  const onlyAvailable = availableOnly || featured || collection === 'available';
  return {
    explore: categoryId !== '' && !onlyAvailable,
    featured,
    availableOnly: onlyAvailable,
    categoryId,
    categoryKind: categoryKind === 'PRODUCT' ? 'PRODUCT' : 'STORE',
  };
}

/**
 * A name without a `keeps` test, unlisted ones included, keeps all the stores it is given.
 */
export function storesOfCollection(collection: string, stores: readonly CustomerStore[]): CustomerStore[] {
  const { keeps = () => true } = namedCollections.get(collection) ?? {};
  const kept = stores.filter(keeps);
  // Featured stores keep the server's order, in which the marketplace wants to show them.
  return collection === 'featured' ? kept : sortCustomerStoresForBrowse(kept);
}

export function collectionTitle(collection: string, language: Language): string {
  const named = namedCollections.get(collection);
  if (named) return named.title[language];
  return isCustomerCategoryKey(collection) ? localizeCustomerCategory(collection, language) : someStores[language];
}
