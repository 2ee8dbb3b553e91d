/*
 * Gives a category its icon and colour, however the category is written. The text is first turned
 * into a key by `normalizeCustomerCategoryKey`, and the key then selects an entry of a fixed
 * table. A text that matches no well-known category gets the accent of `other`, so callers need no
 * fallback of their own.
 */
import type MaterialCommunityIcons from '@/ui/icons/MaterialCommunityIcons';
import { type CustomerCategoryKey, normalizeCustomerCategoryKey } from './vocabulary';

/** Icon and colour of a category, the same on every screen. */
export type CustomerCategoryAccent = { icon: keyof typeof MaterialCommunityIcons.glyphMap; color: string };

/**
 * The `Record` over `CustomerCategoryKey` makes the table complete: a category added to the labels
 * in the vocabulary does not compile until it has an accent here. Colours may repeat, as with
 * `restaurants` and `food_drink`, so a colour does not identify a category.
 */
const CUSTOMER_CATEGORY_ACCENTS: Readonly<Record<CustomerCategoryKey, CustomerCategoryAccent>> = {
  all_categories: { icon: 'apps', color: '#60A5FA' },
  restaurants: { icon: 'silverware-fork-knife', color: '#FF6B6B' },
  bakery: { icon: 'bread-slice-outline', color: '#F59E0B' },
  pharmacy: { icon: 'medical-bag', color: '#3B82F6' },
  grocery: { icon: 'basket-outline', color: '#00D4AA' },
  coffee: { icon: 'coffee-outline', color: '#A16207' },
  food_drink: { icon: 'food-fork-drink', color: '#FF6B6B' },
  grocery_supermarket: { icon: 'cart', color: '#00D4AA' },
  pharmacy_health: { icon: 'pill', color: '#3B82F6' },
  beauty_personal_care: { icon: 'spa', color: '#F472B6' },
  electronics_mobile: { icon: 'cellphone', color: '#8B5CF6' },
  fashion: { icon: 'hanger', color: '#F59E0B' },
  flowers_gifts: { icon: 'flower', color: '#EC4899' },
  pets: { icon: 'paw', color: '#10B981' },
  clinics_labs: { icon: 'hospital-box', color: '#22C55E' },
  baby_kids: { icon: 'baby-face-outline', color: '#FB7185' },
  sports_fitness: { icon: 'dumbbell', color: '#A78BFA' },
  books_printing: { icon: 'book-open-variant', color: '#F97316' },
  music_instruments: { icon: 'music', color: '#34D399' },
  art_crafts: { icon: 'palette', color: '#F472B6' },
  shoes_bags: { icon: 'shopping', color: '#F59E0B' },
  jewelry_watches: { icon: 'watch-variant', color: '#FBBF24' },
  computers_gaming: { icon: 'laptop', color: '#8B5CF6' },
  home_furniture: { icon: 'sofa', color: '#A16207' },
  diy_hardware: { icon: 'tools', color: '#94A3B8' },
  garden_outdoor: { icon: 'pine-tree', color: '#22C55E' },
  automotive: { icon: 'car', color: '#60A5FA' },
  bikes_mobility: { icon: 'bike', color: '#10B981' },
  construction_materials: { icon: 'hammer-wrench', color: '#F59E0B' },
  office_packaging: { icon: 'package-variant-closed', color: '#60A5FA' },
  home_services: { icon: 'home-outline', color: '#34D399' },
  education_courses: { icon: 'school-outline', color: '#A78BFA' },
  digital_products: { icon: 'cloud-download-outline', color: '#8B5CF6' },
  travel_hospitality: { icon: 'airplane', color: '#60A5FA' },
  aviation_marine: { icon: 'ferry', color: '#38BDF8' },
  utilities_public_services: { icon: 'flash-outline', color: '#FBBF24' },
  other: { icon: 'storefront-outline', color: '#94A3B8' },
};

/**
 * "Coffee Shops" becomes the key `coffee` and gets the icon `coffee-outline` with #A16207, while
 * null, a blank text or an operator's own category gets `storefront-outline`. The returned object
 * is the table's own entry and not a copy, so changing it would change that category on all
 * screens that use it.
 */
export function getCustomerCategoryAccent(value: string | null | undefined): CustomerCategoryAccent {
  return CUSTOMER_CATEGORY_ACCENTS[normalizeCustomerCategoryKey(value) ?? 'other'];
}
