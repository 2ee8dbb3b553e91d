import type { Language } from '@/core/market';
import { finds } from '@/ui/input/finds';
import { repairText } from '@/ui/language/repairText';
import { formatMoney } from '@/ui/money/formatMoney';
import { getCustomerCategoryAccent } from '../categories/accents';
import {
  customerCategoryMatches,
  localizeCustomerCategory,
  normalizeCustomerCategoryKey,
} from '../categories/vocabulary';
import {
  type CustomerDeals,
  type CustomerPromotion,
  type CustomerStore,
  isOfferRunning,
  type MarketplaceCategory,
} from '../marketplace';

/** The typed search text, and the category of the selected chip. */
type ExploreFilter = {
  search: string;
  category: string;
  /** Stores and offers may name an operator's own category by this id. */
  categoryId?: string;
};

export const ALL_CATEGORIES = 'all';

export type CategoryChip = ReturnType<typeof categoryFromPlatform>;

export function categoryFromPlatform(category: MarketplaceCategory, language: Language) {
  const { id, key, label, name, count } = category;
  const routeKey = (key || id || 'other').trim();
  const known = normalizeCustomerCategoryKey(key) ?? normalizeCustomerCategoryKey(id);
  const ownName = label || name || localizeCustomerCategory('other', language);
  return {
    key: id || routeKey,
    routeKey,
    count,
    accent: getCustomerCategoryAccent(routeKey),
    label: repairText(known && known !== 'other' ? localizeCustomerCategory(known, language) : ownName),
  };
}

/** Whether a store's category is the selected one. Categories have several names, so the texts may differ. */
function isInCategory(category: string, { category: selected, categoryId = selected }: ExploreFilter): boolean {
  if (selected === ALL_CATEGORIES) return true;
  return customerCategoryMatches(category, selected) || customerCategoryMatches(category, categoryId);
}

export function visibleStores(stores: readonly CustomerStore[], filter: ExploreFilter, language: Language) {
  return stores.filter(
    (store) => isInCategory(store.storeCategoryId ?? '', filter) && finds(filter.search, storeTexts(store, language)),
  );
}

function storeTexts(store: CustomerStore, language: Language) {
  const { name, description, outOfRangeReason, storeCategoryId, storeCategoryLabel } = store;
  const category = storeCategoryId && localizeCustomerCategory(storeCategoryId, language);
  return [name, description, outOfRangeReason, category, storeCategoryLabel].map((text) => repairText(text ?? ''));
}

/**
 * The offers of now that match the filter, each once, also from stores out of reach. A featured offer is also listed
 * with its store; the first copy that is running counts.
 */
export function visibleOffers(deals: CustomerDeals, filter: ExploreFilter, now: number): CustomerPromotion[] {
  const offers = new Map<string, CustomerPromotion>();
  for (const offer of [...deals.featuredDeals, ...deals.deals.flatMap(({ promotions }) => promotions)]) {
    if (!offers.has(offer.id) && isOfferRunning(offer, now)) offers.set(offer.id, offer);
  }
  return [...offers.values()].filter(
    ({ title, body, merchantName, categoryCodes }) =>
      finds(filter.search, [title, body, merchantName]) &&
      (filter.category === ALL_CATEGORIES || categoryCodes.some((code) => isInCategory(code, filter))),
  );
}

export function exploreOfferValue(offer: CustomerPromotion, language: Language): string | undefined {
  const { percentOff, value, type = '', amountOff } = offer;
  if (percentOff !== undefined) return `${percentOff}%`;
  if (value !== undefined && type.toUpperCase().includes('PERCENT')) return `${value}%`;
  return amountOff?.minor ? formatMoney(amountOff, language) : undefined;
}
