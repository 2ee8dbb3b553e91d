/*
 * Shows the stores of one collection or category, named by the route parameters. The parameters
 * become server filters; when these narrow the list, the filtered query runs, otherwise the query
 * for all stores. The answer then passes through the collection's own filter and order, and last
 * through the search text, before the grid draws it.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { NothingDelivered } from '@/checkout/address/AddressNotice';
import { EmptyState } from '@/ui/controls/EmptyState';
import { SearchField } from '@/ui/controls/SearchField';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { repairText } from '@/ui/language/repairText';
import { copyFor } from '../browse/explore.copy';
import { ALL_CATEGORIES, visibleStores } from '../browse/exploreFilters';
import { LoadingStores, StoreGrid } from '../browse/StoreGrid';
import { firstParam } from '../storefront/storefront';
import { useCustomerStores, useStores } from '../stores.queries';
import { CollectionBar } from './CollectionBar';
import { collectionFilters, collectionTitle, storesOfCollection } from './collections';

const copy = copyByLanguage({
  search: { ar: 'ابحث داخل هذه المجموعة', en: 'Search inside this collection' },
  empty: { ar: 'لا توجد متاجر مطابقة هنا حاليًا.', en: 'No matching stores in this collection right now.' },
});

type Parameters = 'collection' | 'label' | 'categoryKind' | 'availableOnly';

/** The stores of a category, or of a named collection such as "featured". */
export function StoreCollectionScreen() {
  const { language } = useI18n();
  const text = copy[language];

  const parameters = useLocalSearchParams<Partial<Record<Parameters, string | string[]>>>();
  const collection = firstParam(parameters.collection);
  const isAvailableOnly = firstParam(parameters.availableOnly) === '1';
  const filters = collectionFilters(collection, firstParam(parameters.categoryKind), isAvailableOnly);

  // `featured` needs no test of its own, because collectionFilters sets availableOnly whenever it
  // sets featured. 'open-now' without the availableOnly parameter counts as unfiltered: all stores
  // are read, and the closed ones are dropped on the device.
  const isFiltered = filters.categoryId !== '' || filters.availableOnly;
  const filteredStores = useCustomerStores(filters, { enabled: isFiltered });
  // Hooks have to be called in the same order on each render, so both queries are set up and
  // `enabled` lets just one of them fetch.
  const allStores = useStores({ enabled: !isFiltered });
  const stores = isFiltered ? filteredStores : allStores;

  const [search, setSearch] = useState('');
  const inCollection = storesOfCollection(collection, stores.data ?? []);
  const shown = visibleStores(inCollection, { search, category: ALL_CATEGORIES }, language);
  // Decided before the search is applied: a collection that is empty in itself gets
  // NothingDelivered, while a search without a match gets the plain EmptyState.
  const Nothing = inCollection.length === 0 ? NothingDelivered : EmptyState;

  return (
    <StoreGrid
      stores={shown}
      bar={
        <CollectionBar
          title={repairText(firstParam(parameters.label) || collectionTitle(collection, language))}
          count={stores.data && shown.length}
        />
      }
      read={stores}
      failure={{ title: copyFor(language).errorTitle }}
      loading={<LoadingStores />}
      empty={<Nothing icon="storefront-outline" title={text.empty} />}
      head={<SearchField text={search} onChange={setSearch} placeholder={text.search} />}
    />
  );
}
