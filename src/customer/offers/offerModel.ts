import { type CustomerDeals, type CustomerPromotion, isOfferRunning } from '@/catalogue/marketplace';
import type { Language } from '@/core/market';
import { serverNow } from '@/core/serverClock';
import { localeValue } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { customerOffersCopy } from './offers.copy';

/**
 * The offers that can be used now, each once. A featured offer is also listed with its store, and counts if either copy
 * is usable.
 */
export function activeCustomerOffers(deals: CustomerDeals | undefined, now = serverNow()): CustomerPromotion[] {
  if (!deals) return [];
  const groups = deals.deals.filter(({ isInRange }) => isInRange !== false);
  const candidates = [...deals.featuredDeals, ...groups.flatMap(({ promotions }) => promotions)];
  const active = new Map<string, CustomerPromotion>();
  for (const offer of candidates) {
    if (!active.has(offer.id) && isUsable(offer, now)) active.set(offer.id, offer);
  }
  return [...active.values()];
}

function isUsable(offer: CustomerPromotion, now: number): boolean {
  const { id, title, merchantId, isInRange } = offer;
  return Boolean(id && title.trim() && merchantId) && isInRange !== false && isOfferRunning(offer, now);
}

/** The benefit in a few words. Empty when the record does not tell it. */
export function customerOfferValue(offer: CustomerPromotion, language: Language): string {
  const isArabic = language === 'ar';
  const { percentOff, amountOff, secondItemPercentOff, buyQty, getQty, bundleQty, bundlePrice } = offer;

  switch (offer.type) {
    case 'FREE_DELIVERY':
      return isArabic ? 'توصيل مجاني' : 'Free delivery';
    case 'PERCENT':
    case 'COUPON':
      return percentOff === undefined ? '' : localeValue(`${percentOff}%`, language);
    case 'FIXED':
      return amountOff ? formatMoney(amountOff, language) : '';
    case 'SECOND_ITEM_PERCENT':
      if (secondItemPercentOff === undefined) return '';
      return localeValue(
        `${secondItemPercentOff}${isArabic ? '% على القطعة الثانية' : '% off the second item'}`,
        language,
      );
    case 'BUY_X_GET_Y':
      if (!buyQty || !getQty) return '';
      return isArabic ? `اشترِ ${buyQty} واحصل على ${getQty}` : `Buy ${buyQty} Get ${getQty}`;
    case 'BUNDLE_N_FOR_PRICE':
      if (!bundleQty || !bundlePrice) return '';
      return `${bundleQty} ${isArabic ? 'مقابل' : 'for'} ${formatMoney(bundlePrice, language)}`;
    default:
      return '';
  }
}

type ValueLine = { before?: string; figure: string; after?: string };

/** The offer's headline in parts, so that `figure`, what the customer gains, can stand out. */
export function offerValueLine(offer: CustomerPromotion, language: Language): ValueLine {
  const value = customerOfferValue(offer, language);
  if (!value) return { figure: offer.title };
  const isArabic = language === 'ar';
  const { buyQty, getQty } = offer;
  switch (offer.type) {
    case 'PERCENT':
    case 'FIXED':
    case 'COUPON':
      return isArabic ? { before: 'خصم', figure: value } : { figure: value, after: 'OFF' };
    case 'BUY_X_GET_Y':
      return isArabic
        ? { before: `اشترِ ${buyQty} واحصل على`, figure: `${getQty} مجانًا` }
        : { before: `Buy ${buyQty} Get`, figure: `${getQty} Free` };
    default:
      return { figure: value };
  }
}

export function customerOfferHeadline(offer: CustomerPromotion, language: Language): string {
  const { before, figure, after } = offerValueLine(offer, language);
  return [before, figure, after].filter(Boolean).join(' ');
}

/** The sum from which the offer counts. Undefined when it counts for every order. */
export function customerOfferMinimum({ minSubtotal }: CustomerPromotion, language: Language): string | undefined {
  if (!minSubtotal?.minor) return undefined;
  return `${customerOffersCopy(language).minimum} ${formatMoney(minSubtotal, language)}`;
}

/** Route of the store, filtered by the offer. */
export function customerOfferTarget({ id, merchantId }: CustomerPromotion) {
  if (!merchantId) return undefined;
  return { pathname: '/(customer)/store/[storeId]', params: { storeId: merchantId, promotionId: id } } as const;
}
