import type { Language } from '@/core/market';
import { repairText } from '@/ui/language/repairText';
import { formatMoney } from '@/ui/money/formatMoney';
import { isCustomerCategoryKey, localizeCustomerCategory } from '../categories/vocabulary';
import type { CustomerStore } from '../marketplace';
import { storeCardCopy } from './storeCard.copy';

export type Availability = 'open' | 'closed' | 'unavailable';

/** Availability of a store. "Closed" wins over "unavailable", because it ends by itself in a few hours. */
export function availabilityOf({ isOpen, canOrder }: Pick<CustomerStore, 'isOpen' | 'canOrder'>): Availability {
  if (!isOpen) return 'closed';
  return canOrder === false ? 'unavailable' : 'open';
}

export function getStatusText(store: Pick<CustomerStore, 'isOpen' | 'canOrder'>, language: Language): string {
  return storeCardCopy[language][availabilityOf(store)];
}

export function getDeliveryText(
  { deliveryRate, deliveryFee }: Pick<CustomerStore, 'deliveryRate' | 'deliveryFee'>,
  language: Language,
): string {
  const copy = storeCardCopy[language];
  const fee = deliveryRate?.fee ?? deliveryFee;
  if (fee) return `${copy.deliveryLabel} ${formatMoney(fee, language)}`;
  return deliveryRate?.shareOfBasket === undefined ? copy.deliveryVerified : copy.deliveryVariable;
}

const saysClosed = (reason: string) => reason.toLowerCase().includes('store is currently closed');

/** Whether a store does not deliver to the customer's address. One that is only closed may do so when it opens. */
export function isOutOfReach({ isOpen, canOrder, outOfRangeReason }: CustomerStore): boolean {
  const isOnlyClosed = outOfRangeReason?.trim() ? saysClosed(outOfRangeReason) : !isOpen;
  return canOrder === false && !isOnlyClosed;
}

/**
 * Why a store takes no orders, or undefined without a reason. The server gives its two usual reasons in English only, so
 * they are translated here. `closed` is what the caller's screen says of a closed store.
 */
export function localizeAvailabilityReason(
  reason: string | null | undefined,
  language: Language,
  closed = storeCardCopy[language].closed,
): string | undefined {
  const known = reason?.trim().toLowerCase();
  if (!reason || !known) return undefined;
  if (known.includes("can't accept orders from your current area")) return storeCardCopy[language].outOfArea;
  return saysClosed(known) ? closed : reason;
}

export function getCategoryLabel(
  { storeCategoryId, storeCategoryLabel }: Pick<CustomerStore, 'storeCategoryId' | 'storeCategoryLabel'>,
  language: Language,
): string {
  const key = storeCategoryId?.trim() ?? '';
  if (isCustomerCategoryKey(key)) return repairText(localizeCustomerCategory(key, language));
  return repairText(storeCategoryLabel?.trim() ? storeCategoryLabel : storeCardCopy[language].storefront);
}

/** The line below a store's name: why it takes no orders, or its description, or its delivery fee. */
export function getDetailText(store: CustomerStore, language: Language): string {
  const details: Record<Availability, string | undefined> = {
    closed: storeCardCopy[language].closed,
    unavailable: localizeAvailabilityReason(store.outOfRangeReason, language),
    open: store.description?.trim(),
  };
  return repairText(details[availabilityOf(store)] || getDeliveryText(store, language));
}
