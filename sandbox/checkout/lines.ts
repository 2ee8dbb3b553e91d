import type { Language } from '../../src/core/market.ts';
import type { ChoiceGroup } from '../catalogue/extras.ts';
import { priceOf } from '../catalogue/offers.ts';
import type { Product, Store } from '../catalogue/stores.ts';
import { refuse } from '../server/requests.ts';
import { type Words, words } from '../server/words.ts';
import type { World } from '../server/world.ts';
import { inPounds } from './pricing.ts';

export type Selection = {
  kind: 'OPTION' | 'ADD_ON';
  groupId: string;
  groupName: Words;
  id: string;
  name: Words;
  priceDeltaMinor: number;
};

/** A configured product with its quantity, in a basket or an order. */
export type Line = {
  productId: string;
  name: Words;
  image: string | null;
  quantity: number;
  unitMinor: number;
  variantId: string | null;
  variantName: Words | null;
  selections: Selection[];
};

type Chosen = { groupId: string; id: string }[];
export type Configuration = { variantId?: string | null; options?: Chosen; addOns?: Chosen };

const soldOut = words('نفد هذا المنتج.', 'The product is sold out.');
const ranOut = words('نفد شيء مما اخترته.', 'Something you chose has run out.');

/** A line at the store's present price, or a refusal if the product is sold out. */
export function lineAtPresentPrice(
  store: Store,
  wanted: Configuration & { productId: string; quantity: number },
  world: World,
  language: Language,
): Line {
  const product = store.products.find(({ id }) => id === wanted.productId);
  if (!product?.isActive) return refuse(422, soldOut[language], 'PRODUCT_UNAVAILABLE');
  return configure(product, priceOf(product, store, world).priceMinor, wanted.quantity, wanted, language);
}

/** Prices a product with its size and extras. Refuses choices that the store does not offer. */
export function configure(
  product: Product,
  priceMinor: number,
  quantity: number,
  wish: Configuration,
  language: Language = 'en',
): Line {
  const { variants = [], options = [], addOns = [] } = product.extras;
  const variant = variants.find(({ id }) => id === wish.variantId);
  if (wish.variantId && !variant) refuse(422, ranOut[language], 'UNKNOWN_CHOICE');
  if (variants.length > 0 && !variant) refuse(422, 'Choose one of the sizes.', 'VARIANT_REQUIRED');

  const variantId = variant?.id ?? null;
  const selections = [
    ...choose('OPTION', options, wish.options, language),
    ...choose('ADD_ON', addOns, wish.addOns, language),
  ];
  return {
    productId: product.id,
    name: product.name,
    image: product.images[0] ?? null,
    quantity,
    unitMinor: unitPrice(product, priceMinor, { variantId, selections }),
    variantId,
    variantName: variant?.name ?? null,
    selections,
  };
}

/** The price of one piece with its size and extras. `priceMinor` is the price of the plain product. */
export function unitPrice(
  { extras }: Product,
  priceMinor: number,
  { variantId, selections }: Pick<Line, 'variantId' | 'selections'>,
): number {
  const variant = extras.variants?.find(({ id }) => id === variantId);
  return selections.reduce(
    (sum, { priceDeltaMinor }) => sum + priceDeltaMinor,
    variantPrice(priceMinor, variant?.factor),
  );
}

/** The choices of a line, to order the same thing again. */
export function configurationOf({ variantId, selections }: Pick<Line, 'variantId' | 'selections'>): Configuration {
  return {
    variantId,
    options: selections.filter(({ kind }) => kind === 'OPTION'),
    addOns: selections.filter(({ kind }) => kind === 'ADD_ON'),
  };
}

export function variantPrice(priceMinor: number, factor = 1): number {
  return inPounds(priceMinor * factor);
}

/** The first size, and the first choices of each group that requires some. */
export function usualConfiguration({ extras: { variants, options = [] } }: Product): Configuration {
  return {
    variantId: variants?.[0]?.id,
    options: options.flatMap(({ id, min, choices }) =>
      choices.slice(0, min).map((choice) => ({ groupId: id, id: choice.id })),
    ),
  };
}

/** The chosen extras as an order lists them. A basket lists only their ids. */
export function selectionRecords({ selections }: Pick<Line, 'selections'>, language: Language) {
  return selections.map(({ name, groupName, ...selection }) => ({
    ...selection,
    name: name[language],
    groupName: groupName[language],
  }));
}

/** Text that is the same for two lines with equal size and extras. */
export function fingerprint({ variantId, selections }: Pick<Line, 'variantId' | 'selections'>): string {
  const parts = [variantId ?? '', ...selections.map(({ id }) => id).sort()].filter(Boolean);
  return parts.join('+') || 'base';
}

function choose(kind: Selection['kind'], groups: ChoiceGroup[], chosen: Chosen = [], language: Language): Selection[] {
  const areOffered = chosen.every(({ groupId, id }) => groups.some((group) => offers(group, groupId, id)));
  if (!areOffered) refuse(422, ranOut[language], 'UNKNOWN_CHOICE');
  return groups.flatMap((group) => {
    const choices = group.choices.filter(({ id }) =>
      chosen.some((choice) => choice.groupId === group.id && choice.id === id),
    );
    if (choices.length < group.min || choices.length > group.max) {
      refuse(422, `Choose between ${group.min} and ${group.max} of ${group.name.en}.`, 'CHOICES_INVALID');
    }
    return choices.map(({ id, name, priceMinor }) => ({
      kind,
      groupId: group.id,
      groupName: group.name,
      id,
      name,
      priceDeltaMinor: priceMinor,
    }));
  });
}

function offers(group: ChoiceGroup, groupId: string, id: string): boolean {
  return group.id === groupId && group.choices.some((choice) => choice.id === id);
}
