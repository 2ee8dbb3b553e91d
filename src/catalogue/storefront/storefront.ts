import type { CustomerBackendCart } from '@/checkout/cart';
import { customerCheckoutLabel } from '@/checkout/orderLabels';
import { ApiError } from '@/core/apiError';
import type { Language } from '@/core/market';
import { sumOf } from '@/core/money';
import { repairText } from '@/ui/language/repairText';
import { inOwnDirection } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { localizeAvailabilityReason } from '../browse/storeCardTexts';
import { isCustomerCategoryKey, localizeCustomerCategory } from '../categories/vocabulary';
import type { CustomerStore } from '../marketplace';
import { storefrontCopy } from './storefront.copy';

export function resolveDeliveryText(
  store: Pick<CustomerStore, 'deliveryRate' | 'deliveryFee'> | undefined,
  language: Language,
): string {
  const text = storefrontCopy[language];
  const fee = store?.deliveryRate?.fee ?? store?.deliveryFee;
  if (fee) return `${text.exactDelivery}: ${formatMoney(fee, language)}`;
  return store?.deliveryRate?.shareOfBasket === undefined ? text.verifiedDelivery : text.variableDelivery;
}

/** Why nothing can be ordered now. Undefined when it can. */
export function storefrontNotice(
  { isOpen, canOrder, outOfRangeReason }: Pick<CustomerStore, 'isOpen' | 'canOrder' | 'outOfRangeReason'>,
  language: Language,
): string | undefined {
  const closed = customerCheckoutLabel(language, 'storeClosed');
  if (!isOpen) return closed;
  if (canOrder !== false) return undefined;
  const reason = localizeAvailabilityReason(outOfRangeReason, language, closed);
  return repairText(reason ?? customerCheckoutLabel(language, 'storeUnavailable'));
}

export function storeCategoryLabel(category: string | undefined, language: Language): string {
  const key = category?.trim() ?? '';
  return isCustomerCategoryKey(key) ? localizeCustomerCategory(key, language) : storefrontCopy[language].storefront;
}

/** Whether the server has answered that the requested record does not exist. A failed request says nothing about it. */
export function isGone(error: unknown): boolean {
  return error instanceof Error && (!(error instanceof ApiError) || error.status === 404);
}

export function cartBarLabel(
  cart: CustomerBackendCart | undefined,
  isUnavailable: boolean,
  language: Language,
): string {
  const text = storefrontCopy[language];
  const count = cart?.supported ? cart.itemCount : 0;
  const label = count > 0 ? `${text.browseCart} (${count})` : text.browseCart;
  return isUnavailable ? `${label} - ${text.cartUnavailable}` : label;
}

/**
 * How much of a product the basket holds, and what that costs. All its lines count: whoever has come to change a dish
 * has added another one.
 */
export function contentInCart({ items }: CustomerBackendCart, productId: string, language: Language) {
  const lines = items.filter((item) => item.productId === productId);
  const [first] = lines;
  if (!first) return undefined;
  // In thousandths: fractions, such as 1.1 and 2.2 kilos, do not add up exactly.
  const quantity = lines.reduce((sum, { qty }) => sum + Math.round(qty * 1000), 0) / 1000;
  const price = sumOf(lines.map(({ lineTotal }) => lineTotal));
  return `${quantity} × ${inOwnDirection(first.name)}${price ? ` · ${formatMoney(price, language)}` : ''}`;
}

/** Value of a route parameter. A link may name it twice; the first one counts. */
export function firstParam(value: string | string[] | undefined): string {
  return (Array.isArray(value) ? value[0] : value) ?? '';
}
