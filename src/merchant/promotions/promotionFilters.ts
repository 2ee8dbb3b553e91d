/*
 * Narrows a list of promotions by search text, status, scope and type, all of which must match;
 * the order of the list is kept.
 */
import { finds } from '@/ui/input/finds';
import type { MerchantPromotion, PromotionScope, PromotionType } from './promotion';

export type PromotionFilters = {
  search: string;
  status: 'ALL' | 'ACTIVE' | 'INACTIVE';
  scope: 'ALL' | PromotionScope;
  type: 'ALL' | PromotionType;
};

export const NO_FILTERS: PromotionFilters = { search: '', status: 'ALL', scope: 'ALL', type: 'ALL' };

export function matchingPromotions(promotions: MerchantPromotion[], filters: PromotionFilters): MerchantPromotion[] {
  const { search, status, scope, type } = filters;
  // 'INACTIVE' makes the inner comparison false, so it keeps exactly the promotions whose
  // `isActive` is false.
  return promotions.filter(
    (promotion) =>
      (status === 'ALL' || promotion.isActive === (status === 'ACTIVE')) &&
      (scope === 'ALL' || promotion.appliesTo === scope) &&
      (type === 'ALL' || promotion.type === type) &&
      finds(search, [promotion.name, promotion.description, promotion.couponCode, promotion.id]),
  );
}
