import { hasStatus, reasonForPeople, refusalDetails } from '@/core/apiError';
import type { Language } from '@/core/market';
import { promotionsCopy } from './promotions.copy';

/** A conflict can also be about the offer itself, such as a code that another one has: the server says so. */
export function explainPromotionRefusal(refusal: unknown, language: Language): string | undefined {
  if (hasStatus(refusal, 404)) return promotionsCopy[language].gone;
  const { code = 'MERCHANT_PROMOTION_CONFLICT' } = refusalDetails(refusal);
  if (hasStatus(refusal, 409) && code === 'MERCHANT_PROMOTION_CONFLICT') return promotionsCopy[language].conflict;
  return hasStatus(refusal, 409, 422) ? reasonForPeople(refusal) : undefined;
}
