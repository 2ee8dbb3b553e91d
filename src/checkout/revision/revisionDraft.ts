import type { CustomerOrder, OrderItemSelection } from '@/business/orders/customerOrders';
import type { OrderRevisionInput } from '@/business/orders/customerOrders.api';
import type { CustomerProduct, ProductChoiceGroup } from '@/catalogue/marketplace';
import { asQuantity } from '@/core/coercion';

type OrderRevisionItem = NonNullable<OrderRevisionInput['items']>[number];

/** One chosen choice of a product's option group or extras. */
export type OrderRevisionSelection = { groupId: string; id: string };

/** A line while the customer configures it: in the product sheet, or in an order that is being changed. */
export type OrderRevisionDraftItem = {
  /** Tells the lines of one draft apart. Two lines may hold the same product. */
  key: string;
  productId: string;
  /** Shown when the store no longer offers the product. */
  productName: string;
  quantity: number;
  variantId: string | null;
  options: OrderRevisionSelection[];
  addOns: OrderRevisionSelection[];
};

export const MAX_QUANTITY = 99;

export function boundedQuantity(value: unknown): number {
  return Math.min(asQuantity(value), MAX_QUANTITY);
}

/** The quantity after a press on plus or minus: the next whole number, also from 1.5 kilos. */
export function steppedQuantity(quantity: number, step: 1 | -1): number {
  return step > 0 ? Math.floor(quantity) + 1 : Math.ceil(quantity) - 1;
}

export function orderRevisionDraftItems({ items }: Pick<CustomerOrder, 'items'>): OrderRevisionDraftItem[] {
  return items.flatMap((item, index) => {
    const productId = item.productId.trim();
    if (!productId) return [];
    return {
      key: `${productId}:${item.selectionFingerprint ?? index}:${index}`,
      productId,
      productName: item.name || productId,
      quantity: boundedQuantity(item.quantity),
      variantId: item.variantId,
      ...requestedSelections(item.selectedOptions),
    };
  });
}

/** The choices of a line in the form in which requests send them. */
export function requestedSelections(selected: OrderItemSelection[]) {
  const ofKind = (kind: OrderItemSelection['kind']): OrderRevisionSelection[] =>
    selected.filter((selection) => selection.kind === kind).map(({ groupId, id }) => ({ groupId, id }));
  return { options: ofKind('OPTION'), addOns: ofKind('ADD_ON') };
}

/** A new line for a product, with the first choices of every group that requires some. */
export function newOrderRevisionDraftItem(product: CustomerProduct, key: string): OrderRevisionDraftItem {
  return {
    key,
    productId: product.id,
    productName: product.name,
    quantity: 1,
    variantId: product.variants[0]?.id ?? null,
    options: defaultOrderRevisionSelections(product.optionGroups),
    addOns: defaultOrderRevisionSelections(product.addOnGroups),
  };
}

function defaultOrderRevisionSelections(groups: ProductChoiceGroup[] = []): OrderRevisionSelection[] {
  return groups.flatMap(({ id: groupId, choices, minSelections }) =>
    choices.slice(0, minSelections).map(({ id }) => ({ groupId, id })),
  );
}

/** The line after a press on a choice. `item` itself is not changed. */
export function toggleOrderRevisionSelection(
  item: OrderRevisionDraftItem,
  field: 'options' | 'addOns',
  group: Pick<ProductChoiceGroup, 'id' | 'minSelections' | 'maxSelections'>,
  choiceId: string,
): OrderRevisionDraftItem {
  const isOfGroup = ({ groupId }: OrderRevisionSelection) => groupId === group.id;
  const chosen = item[field].filter(isOfGroup).map(({ id }) => id);
  const others = item[field].filter((selection) => !isOfGroup(selection));
  const changed = toggleChoice(chosen, group, choiceId).map((id) => ({ groupId: group.id, id }));
  return { ...item, [field]: [...others, ...changed] };
}

function toggleChoice(
  chosen: string[],
  { minSelections, maxSelections }: Pick<ProductChoiceGroup, 'minSelections' | 'maxSelections'>,
  choiceId: string,
): string[] {
  if (chosen.includes(choiceId)) {
    return chosen.length > minSelections ? chosen.filter((id) => id !== choiceId) : chosen;
  }
  if (maxSelections === 1) return [choiceId];
  if (chosen.length < maxSelections) return [...chosen, choiceId];
  // Where exactly so many are needed, none can be taken away to make room.
  return chosen.length > 0 && minSelections === maxSelections ? [...chosen.slice(1), choiceId] : chosen;
}

/** The lines as the request holds them. Lines with the same configuration are merged. */
export function orderRevisionItemsPayload(items: OrderRevisionDraftItem[]): OrderRevisionItem[] {
  const lines = new Map<string, OrderRevisionItem>();
  for (const item of items) {
    const productId = item.productId.trim();
    if (!productId) continue;
    const configured = {
      variantId: item.variantId?.trim() || null,
      options: sortedSelections(item.options),
      addOns: sortedSelections(item.addOns),
    };
    const identity = JSON.stringify([productId, configured]);
    const quantity = (lines.get(identity)?.quantity ?? 0) + boundedQuantity(item.quantity);
    lines.set(identity, { productId, quantity: boundedQuantity(quantity), ...configured });
  }
  return [...lines.values()];
}

function sortedSelections(selections: OrderRevisionSelection[]): OrderRevisionSelection[] {
  const name = ({ groupId, id }: OrderRevisionSelection) => `${groupId}:${id}`;
  return selections
    .map(({ groupId, id }) => ({ groupId, id }))
    .sort((one, other) => name(one).localeCompare(name(other)));
}
