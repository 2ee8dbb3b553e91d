/*
 * Finds the name under which a product's category is shown. The first name present is taken, then
 * checked for database keys, and at last cut down to one language if it holds two.
 */
import { categoryNameParts } from '@/business/catalogue/categoryName';
import type { Language } from '@/core/market';

export const UNCATEGORIZED: Record<Language, string> = { ar: 'غير مصنف', en: 'Uncategorized' };

/** The part of a category's name in this language. */
export function localizedMerchantCategoryName(name: string, language: Language): string {
  const parts = categoryNameParts(name);
  const arabic = parts.find(isArabic);
  // A part that mixes both scripts counts as Arabic, so one part cannot serve as both names.
  const latin = parts.find((part) => /[a-z]/i.test(part) && !isArabic(part));
  if (parts.length !== 2 || !arabic || !latin) return name;
  return language === 'ar' ? arabic : latin;
}

const isArabic = (text: string) => /[\u0600-\u06FF]/.test(text);

type CategorizedProduct = {
  categoryId?: string;
  categoryLabel?: string;
  categoryNameAr?: string;
  categoryNameEn?: string;
};

/** Name of a product's category. "Uncategorized" if it has none, or only a database key in its place. */
export function customerProductCategoryName(product: CategorizedProduct, language: Language): string {
  const { categoryId, categoryLabel, categoryNameAr, categoryNameEn } = product;
  const nameInLanguage = language === 'ar' ? categoryNameAr : categoryNameEn;
  // `||` and not `??`, so that an empty name also passes on to the next one.
  const name = (nameInLanguage || categoryLabel || categoryNameAr || categoryNameEn || '').trim();
  if (name === '' || name === categoryId || isMachineKey(name)) return UNCATEGORIZED[language];
  return localizedMerchantCategoryName(name, language);
}

function isMachineKey(name: string): boolean {
  // Either 16 or more hex digits, with or without "cat" in front, or the 8-4-4-4-12 groups of a
  // UUID. A short word made of hex letters, like "Cafe", stays a name.
  return /^(cat[\s_-]*)?[\da-f]{16,}$/i.test(name) || /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i.test(name);
}
