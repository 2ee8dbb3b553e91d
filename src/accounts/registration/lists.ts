import { asArray, asRecord, asString } from '@/core/coercion';
import type { Language } from '@/core/market';

/** An entry of a list in a sign-up form. */
export type RegistrationOption = { id: string; code: string; label: string };

export type MerchantCategoryOption = RegistrationOption & {
  requiresSubcategory: boolean;
  subcategories: RegistrationOption[];
};

/** The lists come from several corners of the platform, and each names its entries in its own way. */
export function readEntry(item: unknown, language: Language): RegistrationOption {
  const { id, code, iso2, countryCode, labels, name, nameAr, nameEn, displayLabel } = asRecord(item);
  const first = (...texts: unknown[]) => texts.map((text) => asString(text)).find((text) => text !== '') ?? '';
  return {
    id: first(id, code),
    code: first(code, iso2, countryCode, id),
    label: first(
      asRecord(labels)[language],
      asRecord(name)[language],
      language === 'ar' ? nameAr : nameEn,
      displayLabel,
      nameEn,
      code,
      id,
    ),
  };
}

export function readEntries(answer: unknown, language: Language): RegistrationOption[] {
  return asArray(answer)
    .map((item) => readEntry(item, language))
    .filter(({ id }) => id !== '');
}

/** The categories of stores, without those that are no longer in use. */
export function readCategories(answer: unknown, language: Language): MerchantCategoryOption[] {
  return inUse(answer).flatMap((item) => {
    const category = readEntry(item, language);
    const own = inUse(item.subcategories).filter(
      ({ parentCategoryId }) => (asString(parentCategoryId) || category.id) === category.id,
    );
    if (category.id === '') return [];
    return {
      ...category,
      requiresSubcategory: item.requiresSubcategory === true,
      subcategories: readEntries(own, language),
    };
  });
}

function inUse(list: unknown) {
  return asArray(list)
    .map(asRecord)
    .filter(({ active }) => active !== false);
}
