/*
 * Turns the categories from the server into the items of the grid: it drops those that are not for
 * stores, works out name, route and accent for the rest, and then applies the search.
 */
import { getCustomerCategoryAccent } from '@/catalogue/categories/accents';
import { normalizeCustomerCategoryKey } from '@/catalogue/categories/vocabulary';
import type { MarketplaceCategory } from '@/catalogue/marketplace';
import { finds } from '@/ui/input/finds';
import { repairText } from '@/ui/language/repairText';

export type CategoryGridItem = ReturnType<typeof categoryFromPlatform>;

function categoryFromPlatform({ id, key, label, kind, scope, count }: MarketplaceCategory) {
  const routeKey = id || key;
  // `key` is tried before `id` here, while the route prefers `id` and takes `key` when that is
  // empty.
  const known = normalizeCustomerCategoryKey(key) ?? normalizeCustomerCategoryKey(id);
  return {
    key: [kind, scope, routeKey].join(':'),
    routeKey,
    kind,
    label: repairText(label),
    count,
    accent: getCustomerCategoryAccent(known),
  };
}

/**
 * The categories of stores whose name matches the search. Categories in which a single store sorts its products are
 * left out.
 */
export function storeCategories(categories: readonly MarketplaceCategory[], search: string): CategoryGridItem[] {
  // The search comes after the mapping because it has to match the repaired name, the one on the
  // card.
  return categories
    .filter(({ kind, scope, merchantId }) => kind === 'STORE' && scope !== 'MERCHANT' && !merchantId)
    .map(categoryFromPlatform)
    .filter(({ label }) => finds(search, [label]));
}
