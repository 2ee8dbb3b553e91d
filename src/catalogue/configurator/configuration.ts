import type { OrderRevisionDraftItem, OrderRevisionSelection } from '@/checkout/revision/revisionDraft';
import type { Language } from '@/core/market';
import { minorDigits } from '@/core/money';
import { formatMinorDifference } from '@/ui/money/money';
import type { CustomerProduct, ProductChoiceGroup } from '../marketplace';

export const MOST_PIECES = 99;

type Presentation = {
  /** In minor units, as everything that is counted. */
  unitMinor: number;
  totalMinor: number;
  /** The line may be ordered as it is. */
  valid: boolean;
};

export function productConfigurationPresentation(product: CustomerProduct, item: OrderRevisionDraftItem): Presentation {
  const variant = product.variants.find(({ id }) => id === item.variantId);
  const groups = [
    ...product.optionGroups.map((group) => chosenIn(group, item.options)),
    ...product.addOnGroups.map((group) => chosenIn(group, item.addOns)),
  ];

  const basePrice = variant?.unitPriceMinor ?? Math.round(product.price * 10 ** minorDigits(product.currency));
  const unitMinor = groups.reduce((sum, { price }) => sum + price, basePrice);
  const totalMinor = unitMinor * item.quantity;

  const isComplete = (variant !== undefined || !product.variantRequired) && groups.every(({ valid }) => valid);
  const isPriced = Number.isSafeInteger(totalMinor) && totalMinor >= 0;
  const isCounted = Number.isInteger(item.quantity) && item.quantity >= 1 && item.quantity <= MOST_PIECES;
  return { unitMinor, totalMinor, valid: isComplete && isPriced && isCounted };
}

function chosenIn(group: ProductChoiceGroup, selections: OrderRevisionSelection[]) {
  const ids = new Set(selections.filter(({ groupId }) => groupId === group.id).map(({ id }) => id));
  const chosen = group.choices.filter(({ id }) => ids.has(id));
  return {
    price: chosen.reduce((sum, { priceDeltaMinor }) => sum + priceDeltaMinor, 0),
    valid: chosen.length === ids.size && chosen.length >= group.minSelections && chosen.length <= group.maxSelections,
  };
}

/** Each picture once, the main one first. */
export function productPhotos({ imageUrl, imageUrls = [] }: Pick<CustomerProduct, 'imageUrl' | 'imageUrls'>): string[] {
  return [...new Set([imageUrl, ...imageUrls])].filter((url) => url !== undefined);
}

/** What a choice adds to the price or takes off it. Nothing for one that leaves it as it is. */
export function priceDeltaText(deltaMinor: number, currency: string, language: Language): string | undefined {
  return deltaMinor === 0 ? undefined : formatMinorDifference(String(deltaMinor), currency, language);
}
