import {
  MAX_QUANTITY,
  type OrderRevisionDraftItem,
  type OrderRevisionSelection,
} from '@/checkout/revision/revisionDraft';
import { type Money, sumOf, times } from '@/core/money';
import type { CustomerProduct, ProductChoiceGroup } from '../marketplace';

/** The price of a line, and whether it may be ordered as it is. */
export function productConfigurationPresentation(
  product: CustomerProduct,
  item: OrderRevisionDraftItem,
): { total: Money | undefined; valid: boolean } {
  const variant = product.variants.find(({ id }) => id === item.variantId);
  const groups = chosenExtras(product, item);
  const extras = groups.flatMap(({ chosen }) => chosen.map(({ extra }) => extra));
  const unitPrice = sumOf([variant ? variant.price : product.price, ...extras]);
  const total = times(unitPrice, item.quantity);

  const isComplete = (variant !== undefined || !product.variantRequired) && groups.every(({ valid }) => valid);
  const isCounted = Number.isInteger(item.quantity) && item.quantity >= 1 && item.quantity <= MAX_QUANTITY;
  return { total, valid: isComplete && isCounted && total !== undefined && total.minor >= 0n };
}

/**
 * The line without extras that the store no longer offers. Their chips are gone, so the customer could not deselect
 * them.
 */
export function withOfferedChoices(
  line: OrderRevisionDraftItem,
  { optionGroups, addOnGroups }: Pick<CustomerProduct, 'optionGroups' | 'addOnGroups'>,
): OrderRevisionDraftItem {
  const offered = (groups: ProductChoiceGroup[]) => (selection: OrderRevisionSelection) =>
    groups.some(({ id, choices }) => id === selection.groupId && choices.some((choice) => choice.id === selection.id));
  return {
    ...line,
    options: line.options.filter(offered(optionGroups)),
    addOns: line.addOns.filter(offered(addOnGroups)),
  };
}

/** Whether the store still offers the size of the line. Another one has to be chosen otherwise. */
export function hasOfferedSize(
  { variantId }: OrderRevisionDraftItem,
  { variants }: Pick<CustomerProduct, 'variants'>,
): boolean {
  return variantId === null || variants.some(({ id }) => id === variantId);
}

/** Whether the store still offers the size and all the extras that were chosen for the line. */
export function hasOfferedChoices(
  line: OrderRevisionDraftItem,
  product: Pick<CustomerProduct, 'variants' | 'optionGroups' | 'addOnGroups'>,
): boolean {
  const { options, addOns } = withOfferedChoices(line, product);
  const hasExtras = options.length === line.options.length && addOns.length === line.addOns.length;
  return hasExtras && hasOfferedSize(line, product);
}

/** Names of the size and the extras of a line that the store had offered, and offers no longer. */
export function namesRunOut(line: OrderRevisionDraftItem, before: CustomerProduct, now: CustomerProduct): string[] {
  const choices = (product: CustomerProduct) => [
    ...product.variants.filter(({ id }) => id === line.variantId),
    ...chosenExtras(product, line).flatMap(({ chosen }) => chosen),
  ];
  const left = choices(now).map(({ id }) => id);
  return choices(before)
    .filter(({ id }) => !left.includes(id))
    .map(({ name }) => name);
}

/** For each group of extras, those that a line has of it, and whether that is enough and not too much. */
function chosenExtras({ optionGroups, addOnGroups }: CustomerProduct, { options, addOns }: OrderRevisionDraftItem) {
  return [
    ...optionGroups.map((group) => chosenIn(group, options)),
    ...addOnGroups.map((group) => chosenIn(group, addOns)),
  ];
}

function chosenIn(group: ProductChoiceGroup, selections: OrderRevisionSelection[]) {
  const ids = new Set(selections.filter(({ groupId }) => groupId === group.id).map(({ id }) => id));
  const chosen = group.choices.filter(({ id }) => ids.has(id));
  return {
    chosen,
    valid: chosen.length === ids.size && chosen.length >= group.minSelections && chosen.length <= group.maxSelections,
  };
}

/** Addresses of a product's photos, the main one first, without duplicates. */
export function productPhotos({ imageUrl, imageUrls = [] }: Pick<CustomerProduct, 'imageUrl' | 'imageUrls'>): string[] {
  return [...new Set([imageUrl, ...imageUrls])].filter((url) => url !== undefined);
}
