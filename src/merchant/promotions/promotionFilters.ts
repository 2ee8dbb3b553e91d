import type { MerchantPromotion, PromotionScope, PromotionType } from './promotion';

export type PromotionFilters = {
  search: string;
  status: 'ALL' | 'ACTIVE' | 'INACTIVE';
  scope: 'ALL' | PromotionScope;
  type: 'ALL' | PromotionType;
};

export const NO_FILTERS: PromotionFilters = { search: '', status: 'ALL', scope: 'ALL', type: 'ALL' };

export function matchingPromotions(promotions: MerchantPromotion[], filters: PromotionFilters): MerchantPromotion[] {
  const { status, scope, type } = filters;
  const wanted = filters.search.trim().toLowerCase();
  return promotions.filter(
    (promotion) =>
      (status === 'ALL' || promotion.isActive === (status === 'ACTIVE')) &&
      (scope === 'ALL' || promotion.appliesTo === scope) &&
      (type === 'ALL' || promotion.type === type) &&
      [promotion.name, promotion.description, promotion.couponCode ?? '', promotion.id].some((text) =>
        text.toLowerCase().includes(wanted),
      ),
  );
}
