/*
 * Connects the catalogue's components with the server: session reads for products, categories,
 * preparation time and price preview, and commands that change them. Reads are stored under the
 * keys below, and the commands use the same keys to find what is shown and to put their outcome
 * there. A command describes itself by a plan: what was there before, how to send it, how to read
 * again and how to tell that it is done. Several hooks take their part from one stored catalogue
 * instead of loading it again.
 */
import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { api } from '@/business/adapter';
import type { MerchantCategory } from '@/business/catalogue/categories.api';
import { isCategoryNamed } from '@/business/catalogue/categoryName';
import type { MerchantCatalogProduct } from '@/business/catalogue/merchantProducts';
import type { ImageFile } from '@/business/catalogue/productImage';
import { keepPlaces } from '@/core/keepPlaces';
import { qk } from '@/core/queryKeys';
import { sameText } from '@/core/sameText';
import type { MobileSession } from '@/core/session/record';
import { useCommand } from '@/ui/commands/useCommand';
import { sessionKey, useSessionQuery } from '@/ui/reads/useSessionQuery';
import { useIsNewStore } from '../orders/merchantOrders.queries';
import { type PreparationTimePreset, preparationPresetOf } from './preparationTime';
import { previewPrice } from './pricePreview.api';
import { type ProductCommand, planProductCommand, withOutcome } from './productCommands';

/**
 * These keys tie reads and commands together. A read under a different key would not get the
 * outcome of a command.
 */
const PRODUCTS = ['merchant', 'products'];
const CATEGORIES = ['merchant', 'product-categories'];
const PREPARATION = ['merchant', 'preparation-time'];

type Catalogue = Awaited<ReturnType<ReturnType<typeof api>['products']['catalog']>>;

/**
 * Shared by the three hooks below, so that they use one cache entry and differ only in what they
 * select from it.
 */
const catalogueRead = {
  role: 'merchant',
  key: PRODUCTS,
  read: (session: MobileSession): Promise<Catalogue> => api().products.catalog(session),
  structuralSharing: keepPlaces('products'),
} as const;

/** All products of the store, including those that are not available. */
export function useMerchantProducts() {
  return useSessionQuery({ ...catalogueRead, select: ({ products }) => products });
}

/**
 * Whether the store is new and customers find nothing in it. The catalogue may be long, so it is read only as long as
 * the store has no order.
 */
export function useHasNothingOnSale(): boolean {
  const isNew = useIsNewStore();
  const { data: products } = useSessionQuery({
    ...catalogueRead,
    select: (catalogue) => catalogue.products,
    enabled: isNew,
  });
  // The comparison with false matters: while the catalogue is unread, `some` gives undefined and
  // the result is false. An empty catalogue gives true, and a single active product gives false.
  return isNew && products?.some(({ isActive }) => isActive) === false;
}

/** Currency of new products. Empty until the catalogue has been read. */
export function useStoreCurrency(): string {
  return useSessionQuery({ ...catalogueRead, select: ({ currency }) => currency }).data ?? '';
}

export function useMerchantCategories() {
  return useSessionQuery({ role: 'merchant', key: CATEGORIES, read: (session) => api().categories.list(session) });
}

export function useProductCommand() {
  const cache = useQueryClient();
  return useCommand<ProductCommand, MerchantCatalogProduct[]>({
    role: 'merchant',
    // One lock per product, or per form for a product without an id yet, so commands for different
    // products do not share one.
    lock: (command) => (command.kind === 'create' ? `new product ${command.form}` : `product ${command.seen.id}`),
    plan: (session, command) => planProductCommand(session, command, knownProducts(cache)),
    // Writes the outcome into the stored catalogues at once and keeps their other fields, such as
    // the currency. An entry without data stays as it is.
    show: (_, state, command) =>
      cache.setQueriesData<Catalogue>(
        { queryKey: sessionKey(PRODUCTS) },
        (shown) => shown && { ...shown, products: withOutcome(shown.products, command, state) },
      ),
    changes: () => [PRODUCTS],
  });
}

/**
 * Collects the products of all stored catalogues of the session. The list is empty if nothing has
 * been read, so an empty result does not mean that the store has no products.
 */
function knownProducts(cache: QueryClient): MerchantCatalogProduct[] {
  const catalogues = cache.getQueriesData<Catalogue>({ queryKey: sessionKey(PRODUCTS) });
  return catalogues.flatMap(([, shown]) => shown?.products ?? []);
}

export function useUploadProductImage() {
  return useCommand({
    role: 'merchant',
    plan: (session, picture: ImageFile) => api().products.uploadImage(session, picture),
  });
}

export type CategoryCommand =
  /** `form` identifies the form, so that it creates only one category. */
  | { kind: 'create'; form: string; name: string }
  | { kind: 'rename'; seen: MerchantCategory; name: string }
  | { kind: 'archive'; seen: MerchantCategory };

export function useCategoryCommand() {
  return useCommand<CategoryCommand, MerchantCategory[]>({
    role: 'merchant',
    shownBy: CATEGORIES,
    // One lock for all categories, unlike the products: each command returns the whole list built
    // from `before`, which would lack the change of another command running at the same time.
    lock: () => 'categories',
    plan: (session, command, shown = []) => {
      const { categories } = api();
      const common = { before: shown, read: () => categories.list(session) };
      if (command.kind === 'create') {
        const { form, name } = command;
        return {
          ...common,
          record: 'new category',
          form,
          intent: name,
          send: async (before) => [...before, await categories.create(session, name)],
          // The name alone is not enough. If "Salads" was already there as c1, only a "Salads"
          // with another id proves that this command arrived.
          isDone: (now, before) =>
            now.some((one) => isCategoryNamed(one.name, name) && !before.some(({ id }) => id === one.id)),
          // A new category depends on no earlier record, so nothing can have made the command
          // outdated.
          stillHolds: () => true,
        };
      }
      const { seen } = command;
      // An undefined name stands for archiving, both in the changes sent and in the check whether
      // they are done.
      const name = command.kind === 'rename' ? command.name : undefined;
      const changes = name === undefined ? { status: 'ARCHIVED' as const } : { name };
      return {
        ...common,
        record: `category ${seen.id}`,
        intent: changes,
        // Replaces the changed category in its place, or drops it if it is no longer active; the
        // others stay untouched.
        send: async (before) => {
          const changed = await categories.update(session, seen, changes);
          return before.flatMap((one) => (one.id !== seen.id ? one : changed.status === 'ACTIVE' ? changed : []));
        },
        // After archiving, the category is missing from the list, so both sides are undefined.
        // After renaming, the listed name is compared with the new one.
        isDone: (now) => sameText(now.find(({ id }) => id === seen.id)?.name, name),
        // The catalogue's version also changes with other categories and products. The command is sent again if this
        // category is unchanged.
        stillHolds: (now) => now.some(({ id, updatedAt }) => id === seen.id && updatedAt === seen.updatedAt),
      };
    },
  });
}

/** Null if the store has a preparation time that is not among the choices. */
const readPreparationTime = async (session: MobileSession) =>
  preparationPresetOf(await api().stores.details(session)) ?? null;

export function usePreparationTime() {
  return useSessionQuery({ role: 'merchant', key: PREPARATION, read: readPreparationTime });
}

export function useSavePreparationTime() {
  return useCommand<PreparationTimePreset, PreparationTimePreset | null>({
    role: 'merchant',
    shownBy: PREPARATION,
    plan: (session, time, shown = null) => ({
      record: 'preparation time',
      intent: time,
      before: shown,
      // Both limits are sent together, and the chosen preset itself is returned as the new state.
      send: async () => {
        await api().stores.update(session, { defaultPrepMinMinutes: time.min, defaultPrepMaxMinutes: time.max });
        return time;
      },
      read: () => readPreparationTime(session),
      // Compares the object and not its minutes, so a preset with equal values but another
      // identity would count as not saved.
      isDone: (now) => now === time,
    }),
    changes: () => [qk.merchant.store()],
  });
}

/** Customer price for a merchant price in minor units. Not requested while `priceMinor` is empty. */
export function usePricePreview(priceMinor: string, productId: string | undefined) {
  return useSessionQuery({
    role: 'merchant',
    key: ['merchant', 'price-preview', productId ?? 'new', priceMinor],
    needs: priceMinor,
    // The price is part of the key as text, so each price has its own answer and a late one cannot
    // appear under a newer price.
    read: (session) => previewPrice(session, Number(priceMinor), productId),
  });
}
