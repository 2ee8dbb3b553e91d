import { useState } from 'react';
import { useWindowDimensions } from 'react-native';
import type { StoreCategory } from '@/business/catalogue/categories.api';
import { hasStatus } from '@/core/apiError';
import { customerProductGridColumns, customerProductPageSize } from '../productGrid';
import { useCustomerStoreProductPage } from '../stores.queries';
import { isGone } from './storefront';

/** What is shown above the products. */
type Heading = { categories: StoreCategory[]; promotionTitle?: string };

/** The part of a store's menu that is on view: one page of one category, in as many columns as fit. */
export function useProductListing(storeId: string, promotionId: string) {
  const { width, fontScale } = useWindowDimensions();
  const columns = customerProductGridColumns(width, fontScale);
  const pageSize = customerProductPageSize(columns);

  const [categoryId, setCategoryId] = useState<string>();
  const [known, setKnown] = useState<Heading>({ categories: [] });
  const [turnedTo, setTurnedTo] = useState({ page: 1, pageSize });

  // A page number is valid for one page size only: with another one, page 2 holds other products.
  const page = turnedTo.pageSize === pageSize ? turnedTo.page : 1;
  const [endedOffer, setEndedOffer] = useState('');
  const offer = promotionId === endedOffer ? undefined : promotionId;
  const answer = useCustomerStoreProductPage(storeId, { page, pageSize, categoryId, promotionId: offer });

  function turnTo(next: number) {
    setTurnedTo({ page: next, pageSize });
  }

  function chooseCategory(id: string | undefined) {
    setCategoryId(id);
    turnTo(1);
  }

  // Every page brings the categories and the name of the offer. The last known ones stay on view while the next page
  // loads.
  const { data } = answer;
  if (data && (data.categories !== known.categories || data.promotionTitle !== known.promotionTitle)) {
    setKnown({ categories: data.categories, promotionTitle: data.promotionTitle });
    if (categoryId && !data.categories.some(({ id }) => id === categoryId)) chooseCategory(undefined);
  }

  // Some servers refuse to list an offer that has ended.
  const isMissing = isGone(answer.error) || hasStatus(answer.error, 422);
  const isEmpty = isMissing || data?.items.length === 0;
  // The menu has become shorter, so this page no longer exists, and some servers answer with an empty one.
  if (isEmpty && page > 1) turnTo(1);
  // The link of an offer outlives it, and the store still has its whole menu. A category of a running offer may be empty.
  else if (offer && (isMissing || (isEmpty && !categoryId))) setEndedOffer(offer);

  return { answer, columns, ...known, categoryId, chooseCategory, turnTo };
}
