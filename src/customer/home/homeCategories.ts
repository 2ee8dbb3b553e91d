import { type CustomerCategoryAccent, getCustomerCategoryAccent } from '@/catalogue/categories/accents';
import { localizeCustomerCategory, normalizeCustomerCategoryKey } from '@/catalogue/categories/vocabulary';
import type { MarketplaceCategory } from '@/catalogue/marketplace';
import type { Language } from '@/core/market';
import { repairText } from '@/ui/language/repairText';

export type HomeCategoryCard = {
  id: string;
  key: string;
  /** The category's id in the server's lists of stores. */
  routeKey: string;
  /** Whether the server finds the category among those of stores or of products. */
  kind: MarketplaceCategory['kind'];
  label: string;
  /** Number of stores in the category. */
  count: number;
  accent: CustomerCategoryAccent;
};

/**
 * A category as the home shows it. Well-known categories have the app's own label, an operator's own categories have
 * the operator's.
 */
export function categoryCardFromPlatform(category: MarketplaceCategory, language: Language): HomeCategoryCard {
  const known = normalizeCustomerCategoryKey(category.key) ?? normalizeCustomerCategoryKey(category.id);
  const key = known ?? 'other';
  const ownLabel = known ? undefined : category.label || category.name;
  return {
    id: category.id || category.key || key,
    key,
    routeKey: (category.key || category.id).trim() || key,
    kind: category.kind,
    label: repairText(ownLabel || localizeCustomerCategory(key, language)),
    count: category.count,
    accent: getCustomerCategoryAccent(key),
  };
}
