import { api } from '@/business/adapter';
import type { MerchantCatalogProduct } from '@/business/catalogue/merchantProducts';
import type { MerchantProductInput } from '@/business/catalogue/productWrites';
import type { Command } from '@/core/runCommand';
import { sameText } from '@/core/sameText';
import type { MobileSession } from '@/core/session/record';
import { oneAtATime } from '@/platform/oneAtATime';

export type ProductCommand =
  /** `form` identifies the form, so that it creates only one product. */
  | { kind: 'create'; form: string; input: MerchantProductInput }
  | { kind: 'change'; seen: MerchantCatalogProduct; input: MerchantProductInput }
  | { kind: 'delete'; seen: MerchantCatalogProduct };

/** Runs writes one after the other: each names the catalogue's version, which the previous write has changed. */
const runInTurn = oneAtATime();

/**
 * The command in the form that `runCommand` needs. Its state is the whole catalogue for a new product, otherwise the one
 * product.
 */
export function planProductCommand(
  session: MobileSession,
  command: ProductCommand,
  known: MerchantCatalogProduct[],
): Command<MerchantCatalogProduct[]> {
  const { products } = api();
  if (command.kind === 'create') {
    const { form, input } = command;
    return {
      record: 'new product',
      form,
      intent: input,
      before: known,
      send: async (before) => [...before, await runInTurn(() => products.create(session, input))],
      read: () => products.list(session),
      isDone: (now, before) =>
        now.some(({ id, name }) => sameText(name, input.name) && !before.some((one) => one.id === id)),
      stillHolds: () => true,
    };
  }
  const { seen } = command;
  /** The product, unless a colleague has changed it. */
  const asSeen = ([now]: MerchantCatalogProduct[]) => (contentsOf(now) === contentsOf(seen) ? now : undefined);
  const versionIn = (state: MerchantCatalogProduct[]) => (asSeen(state) ?? seen).updatedAt;
  const common = {
    record: `product ${seen.id}`,
    before: [seen],
    read: async () => (await products.list(session)).filter(({ id }) => id === seen.id),
    // The catalogue's version also changes with other products. The command is sent again if this product is unchanged.
    stillHolds: (state: MerchantCatalogProduct[]) => asSeen(state) !== undefined,
  };
  if (command.kind === 'delete') {
    return {
      ...common,
      intent: 'delete',
      send: async (before) => {
        await runInTurn(() => products.delete(session, seen.id, versionIn(before)));
        return [];
      },
      isDone: ([now]) => now === undefined,
    };
  }
  const { input } = command;
  return {
    ...common,
    intent: input,
    send: async (before) => {
      const change = { ...input, expectedUpdatedAt: versionIn(before) };
      return [await runInTurn(() => products.update(session, seen.id, change))];
    },
    isDone: ([now]) => now !== undefined && isProductStored(input, now),
  };
}

/** The stored product in the form of a request. */
export function inputOf(product: MerchantCatalogProduct): Required<MerchantProductInput> {
  const { name, price, categoryId = '', description, imageUrl = '', imageUrls = [], isActive } = product;
  return { name, price, categoryId, description, imageUrl, imageUrls, isActive };
}

/** Equal for two versions of a product that hold the same. A server may renew the version with each sale. */
export const contentsOf = (product: MerchantCatalogProduct | undefined) => product && JSON.stringify(inputOf(product));

export function isProductStored(input: MerchantProductInput, product: MerchantCatalogProduct): boolean {
  const stored = Object.entries(inputOf(product));
  return stored.every(([field, value]) => sameText(value, { ...input }[field]));
}

/** The cached catalogue after a successful command. */
export function withOutcome(
  catalogue: MerchantCatalogProduct[],
  command: ProductCommand,
  state: MerchantCatalogProduct[],
): MerchantCatalogProduct[] {
  if (command.kind !== 'create') return catalogue.flatMap((one) => (one.id === command.seen.id ? state : one));
  return [...catalogue, ...state.filter(({ id }) => !catalogue.some((one) => one.id === id))];
}
