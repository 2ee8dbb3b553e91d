import type { CustomerPromotion } from '@/catalogue/marketplace';
import type { Language } from '@/core/market';
import { customerOfferHeadline, customerOfferValue } from '../offers/offerModel';

type ValueLine = { before?: string; figure: string; after?: string };

/** The offer's headline, parted so that what the customer gains stands out. */
export function offerValueLine(offer: CustomerPromotion, language: Language): ValueLine {
  const isArabic = language === 'ar';
  const { type, buyQty, getQty } = offer;
  if (type === 'BUY_X_GET_Y' && buyQty && getQty) {
    return isArabic
      ? { before: `اشترِ ${buyQty} واحصل على`, figure: `${getQty} مجانًا` }
      : { before: `Buy ${buyQty} Get`, figure: `${getQty} Free` };
  }
  const value = customerOfferValue(offer, language);
  if (value && (type === 'PERCENT' || type === 'FIXED' || type === 'COUPON')) {
    return isArabic ? { before: 'خصم', figure: value } : { figure: value, after: 'OFF' };
  }
  return { figure: customerOfferHeadline(offer, language) };
}
