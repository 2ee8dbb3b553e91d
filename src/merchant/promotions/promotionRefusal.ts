import { hasStatus, reasonForPeople, refusalDetails } from '@/core/apiError';
import type { Language } from '@/core/market';
import { promotionsCopy } from './promotions.copy';

/** The server also answers with a conflict when, for example, another promotion has the same code. */
export function explainPromotionRefusal(refusal: unknown, language: Language): string | undefined {
  const { code } = refusalDetails(refusal);
  const isVersion = code === undefined || code === 'MERCHANT_PROMOTION_CONFLICT';
  return hasStatus(refusal, 409) && isVersion ? promotionsCopy[language].conflict : reasonForPeople(refusal);
}
