/*
 * Builds the categories a store can be given: a fixed table in two languages, followed by the ones
 * found on the stores that are passed in. An added category has no list of its own here; it is
 * known only by the id and label on its stores, so it disappears from the options with its last
 * store. Only the added ones are sorted, and the table keeps its order.
 */
import { UNCATEGORIZED } from '@/catalogue/categories/categoryNames';
import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';
import type { TenantMerchant } from './partners';

/** The categories that every operator has, in the order of the list. */
const builtIn = copyByLanguage({
  restaurants: { ar: 'المطاعم', en: 'Restaurants' },
  grocery: { ar: 'البقالة', en: 'Grocery' },
  pharmacy: { ar: 'الصيدلية', en: 'Pharmacy' },
  beauty: { ar: 'الجمال', en: 'Beauty' },
  pets: { ar: 'الحيوانات الأليفة', en: 'Pets' },
  fashion: { ar: 'الأزياء', en: 'Fashion' },
  electronics: { ar: 'الإلكترونيات', en: 'Electronics' },
  home: { ar: 'المنزل', en: 'Home' },
  diy: { ar: 'الأدوات المنزلية', en: 'DIY' },
  flowers: { ar: 'الزهور', en: 'Flowers' },
  bakery: { ar: 'المخبوزات', en: 'Bakery' },
  coffee: { ar: 'القهوة', en: 'Coffee' },
  sports: { ar: 'الرياضة', en: 'Sports' },
  books: { ar: 'الكتب', en: 'Books' },
  toys: { ar: 'الألعاب', en: 'Toys' },
  services: { ar: 'الخدمات', en: 'Services' },
});

type Categorized = Partial<Pick<TenantMerchant, 'storeCategoryId' | 'storeCategoryLabel'>>;

/** The built-in categories, followed by those that the operator has added for its stores. */
export function buildCategoryOptions(stores: Categorized[], language: Language): { id: string; label: string }[] {
  const usual = Object.entries(builtIn[language]).map(([id, label]) => ({ id, label }));
  const own = new Map<string, string>();
  for (const { storeCategoryId, storeCategoryLabel } of stores) {
    const id = storeCategoryId?.trim() ?? '';
    const label = storeCategoryLabel?.trim();
    // A table id keeps the table's wording even if a store carries another label for it. For an
    // added id, the first store that has it decides the label.
    if (id === '' || own.has(id) || usual.some((category) => category.id === id)) continue;
    // A label that only repeats the id tells a user nothing, so it is replaced like a missing one.
    // Several ids may then show the same text.
    own.set(id, label && label !== id ? label : UNCATEGORIZED[language]);
  }
  const others = [...own].map(([id, label]) => ({ id, label }));
  return [...usual, ...others.sort((one, other) => one.label.localeCompare(other.label, language))];
}
