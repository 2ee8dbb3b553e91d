import type { CustomerPromotion } from '@/catalogue/marketplace';
import { pageCount, pageOf } from '@/ui/controls/Pager';

export type OfferFilter = 'all' | 'discounts' | 'delivery';

type OffersPage = { page: number; pageCount: number; items: CustomerPromotion[] };

export const OFFERS_PAGE_SIZE = 10;

const isDelivery = ({ type }: CustomerPromotion) => type === 'FREE_DELIVERY';

/** Whether there are both discounts and free deliveries. Only then is there something to filter. */
export function hasBothKinds(offers: readonly CustomerPromotion[]): boolean {
  return offers.some(isDelivery) && !offers.every(isDelivery);
}

export function filterOffers(offers: readonly CustomerPromotion[], filter: OfferFilter): readonly CustomerPromotion[] {
  return filter === 'all' ? offers : offers.filter((offer) => isDelivery(offer) === (filter === 'delivery'));
}

/** One page of the offers. A page beyond the end gives the last one. */
export function paginateOffers(offers: readonly CustomerPromotion[], page: number): OffersPage {
  const asked = Number.isFinite(page) ? Math.max(1, Math.trunc(page)) : 1;
  const shown = pageOf(offers, asked, OFFERS_PAGE_SIZE);
  return { page: shown.page, pageCount: pageCount(offers.length, OFFERS_PAGE_SIZE), items: shown.rows };
}
