import type { MerchantCategory } from '@/business/catalogue/categories.api';
import type { MerchantCatalogProduct } from '@/business/catalogue/merchantProducts';
import { localizedMerchantCategoryName } from '@/catalogue/categories/categoryNames';
import type { Language } from '@/core/market';
import { pageCount, pageOf } from '@/ui/controls/Pager';
import { finds } from '@/ui/input/finds';

export type ProductStatus = 'all' | 'active' | 'inactive';

/** Filters of the product list. An undefined `categoryId` means all categories. */
export type ProductFilters = { search: string; status: ProductStatus; categoryId: string | undefined };

export const NO_FILTERS: ProductFilters = { search: '', status: 'all', categoryId: undefined };

export const isNarrowed = ({ search, status, categoryId }: ProductFilters) =>
  search !== '' || status !== 'all' || categoryId !== undefined;

/** Category names by id, in the given language. */
export function categoryNames(categories: readonly MerchantCategory[], language: Language): Map<string, string> {
  return new Map(categories.map(({ id, name }) => [id, localizedMerchantCategoryName(name, language)]));
}

/** The products that match the filters. The search covers name, description and category. */
export function matchingProducts(
  products: readonly MerchantCatalogProduct[],
  { search, status, categoryId }: ProductFilters,
  names: ReadonlyMap<string, string>,
): MerchantCatalogProduct[] {
  return products.filter(
    (product) =>
      (categoryId === undefined || product.categoryId === categoryId) &&
      (status === 'all' || product.isActive === (status === 'active')) &&
      finds(search, [product.name, product.description, names.get(product.categoryId ?? '')]),
  );
}

/** The products of one page, and the number of columns that fit the width. */
export function merchantCatalogPage<Item>(items: readonly Item[], width: number, asked: number) {
  const columns = width >= 520 ? 4 : width >= 340 ? 3 : 2;
  const pageSize = columns === 4 ? 16 : columns * 3;
  const { page, rows } = pageOf(items, Math.max(1, asked), pageSize);
  return { columns, pageCount: pageCount(items.length, pageSize), page, items: rows };
}
