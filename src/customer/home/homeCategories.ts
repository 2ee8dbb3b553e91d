import { type CustomerCategoryAccent, getCustomerCategoryAccent } from '@/catalogue/categories/accents';
import { localizeCustomerCategory, normalizeCustomerCategoryKey } from '@/catalogue/categories/vocabulary';
import type { MarketplaceCategory } from '@/catalogue/marketplace';
import type { Language } from '@/core/market';
import { repairText } from '@/ui/language/repairText';

export type HomeCategoryCard = {
  id: string;
  key: string;
  /** By this the server knows the category. */
  routeKey: string;
  label: string;
  /** How many stores it has. */
  count: number;
  accent: CustomerCategoryAccent;
};

/** Categories that customers know go by the app's own name for them, a tenant's own ones by the tenant's. */
export function categoryCardFromPlatform(category: MarketplaceCategory, language: Language): HomeCategoryCard {
  const known = normalizeCustomerCategoryKey(category.key) ?? normalizeCustomerCategoryKey(category.id);
  const key = known ?? 'other';
  const ownLabel = known ? undefined : category.label || category.name;
  return {
    id: category.id || category.key || key,
    key,
    routeKey: (category.key || category.id).trim() || key,
    label: repairText(ownLabel || localizeCustomerCategory(key, language)),
    count: category.count,
    accent: getCustomerCategoryAccent(key),
  };
}
