/*
 * Lists the marketplace's categories in both languages and finds the one to which a store belongs.
 * The order of the list matters, as the customer routes send the index as sortOrder.
 */
import { type Words, words } from '../server/words.ts';
import { menus } from './menus.ts';
import type { Store } from './stores.ts';

/** The store categories of the marketplace. Some have no store yet. */
export const categories: { key: string; name: Words }[] = [
  { key: 'restaurants', name: words('المطاعم', 'Restaurants') },
  { key: 'grocery', name: words('البقالة', 'Grocery') },
  { key: 'pharmacy', name: words('الصيدلية', 'Pharmacy') },
  { key: 'bakery', name: words('المخبوزات', 'Bakery') },
  { key: 'coffee', name: words('القهوة', 'Coffee') },
  { key: 'flowers', name: words('الزهور', 'Flowers') },
  { key: 'beauty', name: words('الجمال', 'Beauty') },
  { key: 'books', name: words('الكتب', 'Books') },
  { key: 'electronics', name: words('الإلكترونيات', 'Electronics') },
  { key: 'fashion', name: words('الأزياء', 'Fashion') },
  { key: 'home', name: words('المنزل', 'Home') },
  { key: 'pets', name: words('الحيوانات الأليفة', 'Pets') },
  { key: 'toys', name: words('الألعاب', 'Toys') },
  { key: 'sports', name: words('الرياضة', 'Sports') },
  { key: 'diy', name: words('الأدوات المنزلية', 'DIY') },
  { key: 'services', name: words('الخدمات', 'Services') },
];

/**
 * A category set on the store itself wins over that of its kind: a sweets store without one gets
 * bakery from its menu. A key that is not in the list still gives a category, with the key as its
 * name in both languages.
 */
export function categoryOf(store: Store) {
  const { category } = menus[store.kind];
  return (
    store.category ??
    categories.find(({ key }) => key === category) ?? { key: category, name: words(category, category) }
  );
}
