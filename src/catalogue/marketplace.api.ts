/*
 * Reads the marketplace for a customer: stores, categories, deals and products. Each request goes
 * through `http` with the session's call settings and an answer schema, and the payload becomes a
 * catalogue type either inside that schema or in the function after it. Mapping waits until after
 * the request where it needs the store id or the session's language. Lists are read leniently,
 * entry by entry, while a page of products is accepted or refused as a whole.
 */
import { z } from 'zod';
import type { StoreCategory } from '@/business/catalogue/categories.api';
import { readPart } from '@/core/answers';
import { ApiError } from '@/core/apiError';
import { call } from '@/core/call';
import { asRecord, asString, type JsonRecord, optionalString } from '@/core/coercion';
import { anyRecord, recordWithId } from '@/core/fields';
import { http } from '@/core/http';
import { eachOnce, listAnswer } from '@/core/listOf';
import type { MobileSession } from '@/core/session/record';
import { customerProductCategoryName, UNCATEGORIZED } from './categories/categoryNames';
import {
  type CustomerDeals,
  type CustomerProduct,
  type CustomerStore,
  type MarketplaceCategory,
  mapCustomerDeals,
  mapCustomerProduct,
  mapCustomerStore,
  mapMarketplaceCategory,
} from './marketplace';

export type CustomerStoreFilters = {
  explore?: boolean;
  featured?: boolean;
  availableOnly?: boolean;
  search?: string;
  categoryId?: string;
  categoryKind?: string;
};

/**
 * Null becomes an empty list, but undefined does not pass. That is how storesAnswer tells a server
 * without stores from a record that holds no list at all. A store that is listed twice is kept
 * once.
 */
const stores = listAnswer(recordWithId.transform((store) => mapCustomerStore(store)))
  .nullable()
  .transform((list) => eachOnce(list ?? []));
/** The list itself, or a record that holds it. Many servers write null where there are no stores. */
const storesAnswer = z.union([
  stores,
  anyRecord.transform(({ stores: list, merchants = list }) => list ?? merchants).pipe(stores),
]);
const categoriesAnswer = listAnswer(anyRecord);

export async function listCustomerStores(
  session: MobileSession,
  filters: CustomerStoreFilters = {},
): Promise<CustomerStore[]> {
  // A filter that is false is sent like one that is missing, as undefined and not as 0. The search
  // text is trimmed, so " yasmin " looks for "yasmin".
  return http({
    path: '/api/customer/stores',
    query: {
      explore: filters.explore ? 1 : undefined,
      featured: filters.featured ? 1 : undefined,
      available: filters.availableOnly ? 1 : undefined,
      search: filters.search?.trim(),
      categoryId: filters.categoryId?.trim(),
      categoryKind: filters.categoryKind,
    },
    ...call(session),
    answer: storesAnswer,
  });
}

/**
 * Finds a store in the lists, because there is no request for a single one. The wider list is read only if the first
 * lacks it.
 */
export async function getCustomerStoreDetails(session: MobileSession, storeId: string): Promise<CustomerStore> {
  // The requests run one after the other, and a store in the plain list saves the second. If a
  // request fails, its error ends the search and is not taken for a missing store.
  for (const filters of [{}, { explore: true }]) {
    const stores = await listCustomerStores(session, filters);
    const store = stores.find(({ id }) => id === storeId);
    if (store) return store;
  }
  // Made here, after both lists were read successfully, with the code and status of a request for
  // something that does not exist.
  throw new ApiError('Store not found', 'NOT_FOUND', 404);
}

export async function listCustomerMarketplaceCategories(
  session: MobileSession,
  availableOnly = false,
): Promise<MarketplaceCategory[]> {
  // The two queries are alternatives: `explore` is not sent together with `available`. With
  // `available`, empty categories are asked for too, so a caller may have to look at the count.
  const answer = await http({
    path: '/api/customer/categories',
    query: availableOnly ? { available: 1, includeEmpty: 1 } : { explore: 1 },
    ...call(session),
    answer: categoriesAnswer,
  });
  return mapCategories(answer, session);
}

/** Categories of every kind, including those that single stores made for their products. */
export async function listCustomerFullMarketplaceCategories(session: MobileSession): Promise<MarketplaceCategory[]> {
  const answer = await http({
    path: '/api/customer/categories/full',
    query: { explore: 1 },
    ...call(session),
    answer: categoriesAnswer,
  });
  return mapCategories(answer, session);
}

function mapCategories(categories: JsonRecord[], { locale }: MobileSession): MarketplaceCategory[] {
  // The position in the answer becomes the sort order of a category that has none of its own, so
  // the order of the server must be kept up to here.
  return categories.map((category, position) => mapMarketplaceCategory(category, position, locale));
}

/**
 * A record whose deals are not a list is read as an empty feed by mapCustomerDeals, not refused.
 */
const dealsAnswer = anyRecord.transform((deals) => mapCustomerDeals(deals));

/** `serviceableOnly` leaves out the offers of stores that do not deliver to the customer's address. */
export async function listCustomerDeals(session: MobileSession, serviceableOnly = false): Promise<CustomerDeals> {
  return http({
    path: '/api/customer/deals',
    query: { explore: serviceableOnly ? undefined : 1 },
    ...call(session),
    answer: dealsAnswer,
  });
}

const productsAnswer = listAnswer(recordWithId);

export async function listCustomerProducts(session: MobileSession, storeId: string): Promise<CustomerProduct[]> {
  // The id is passed apart from the path, so that one with a slash or a question mark in it stays
  // a single segment.
  const products = await http({
    path: '/api/customer/merchants/{storeId}/products',
    values: { storeId },
    ...call(session),
    answer: productsAnswer,
  });
  // The store id comes from the request, not from the products, which need not name their store.
  return products.map((product) => mapCustomerProduct(product, storeId));
}

export type CustomerProductPageRequest = {
  page: number;
  pageSize: number;
  categoryId?: string;
  promotionId?: string;
};

export async function listCustomerProductPage(
  session: MobileSession,
  storeId: string,
  { page, pageSize, categoryId, promotionId }: CustomerProductPageRequest,
) {
  // The address is that of listCustomerProducts, but with a page in the query the answer is read
  // as a page and not as a plain list.
  const shown = await http({
    path: '/api/customer/merchants/{storeId}/products',
    values: { storeId },
    query: { page, pageSize, categoryId, promotionId },
    ...call(session),
    answer: readablePage,
  });
  // Covers two cases: a page that could not be read, where `shown` is missing, and one of another
  // size than asked for. With 12 products where 9 were requested, the page numbers would count
  // something else.
  if (shown?.pageSize !== pageSize) throw new Error(unreadablePage[session.locale]);
  // The page number and the totals are passed on as they were read; only the fields that need
  // mapping are replaced.
  return {
    ...shown,
    items: shown.items.map((product) => mapCustomerProduct(product, storeId)),
    categories: namedCategories(shown.categories, session),
    promotionTitle: optionalString(shown.promotionTitle),
  };
}

const unreadablePage = {
  ar: 'تعذر تحميل صفحة المنتجات.',
  en: 'Unable to load this product page.',
};

// The page numbers are checked, because the pager offers pages by them.
const productPage = z
  .object({
    items: listAnswer(recordWithId),
    categories: z.array(z.unknown()),
    promotionTitle: z.unknown().optional(),
    page: z.int().min(1),
    pageSize: z.int(),
    totalItems: z.int().min(0),
    totalPages: z.int().min(1),
  })
  .refine(({ page, totalPages }) => page <= totalPages);
/**
 * Takes any answer, so that an unreadable page comes out as a missing value and
 * listCustomerProductPage can report it in the language of the session.
 */
const readablePage = z.unknown().transform((answer) => readPart('page of products', productPage, answer));

/** The categories to filter by. Those without a name are left out: they would all be called "Uncategorized". */
function namedCategories(categories: unknown[], { locale }: MobileSession): StoreCategory[] {
  return categories
    .map((payload) => {
      // The entries were not checked by the schema. Null, for example, becomes a record without an
      // id here and is filtered out below, without costing the customer the page.
      const category = asRecord(payload);
      const id = asString(category.id);
      const names = {
        categoryLabel: asString(category.name),
        categoryNameAr: asString(category.nameAr),
        categoryNameEn: asString(category.nameEn),
      };
      // The name has to be worked out before the filter, which recognises a nameless category by
      // the substitute it gets. The substitutes of both languages are compared, so a category
      // really called by one of them is left out too.
      return { id, name: customerProductCategoryName({ categoryId: id, ...names }, locale) };
    })
    .filter(({ id, name }) => id !== '' && !Object.values(UNCATEGORIZED).includes(name));
}
