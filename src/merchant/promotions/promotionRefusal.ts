import { hasStatus, reasonForPeople, refusalDetails } from '@/core/apiError';
import type { Language } from '@/core/market';
import { promotionsCopy } from './promotions.copy';

/**
 * Why the server refused a command, or undefined for other failures. A conflict may also concern the promotion itself,
 * such as a coupon code that is already used; the server's own message then says so.
 */
export function explainPromotionRefusal(refusal: unknown, language: Language): string | undefined {
  if (hasStatus(refusal, 404)) return promotionsCopy[language].gone;
  const { code, error } = refusalDetails(refusal);
  const isChange = [code, error].includes('MERCHANT_PROMOTION_CONFLICT');
  const reason = isChange ? undefined : reasonForPeople(refusal, language);
  return reason ?? (hasStatus(refusal, 409) ? promotionsCopy[language].conflict : undefined);
}
