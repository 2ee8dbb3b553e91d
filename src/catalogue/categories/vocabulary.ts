/*
 * Recognises the well-known store categories in the many ways in which they are written, and names
 * and compares them. The labels define the keys, and `otherNames` adds further spellings; both
 * flow into one alias map that is built when the module loads. A text is turned into a few
 * candidate spellings, and the first one found in the map decides the key. Texts without a key are
 * not errors: they are operators' own categories, which keep their name and are compared by their
 * letters and digits.
 */
import type { Language } from '@/core/market';

/** Labels of all well-known store categories, in the order in which lists show them. */
const CUSTOMER_CATEGORY_LABELS = {
  all_categories: { en: 'All', ar: 'الكل' },
  restaurants: { en: 'Restaurants', ar: 'المطاعم' },
  bakery: { en: 'Bakery', ar: 'المخبوزات' },
  pharmacy: { en: 'Pharmacy', ar: 'الصيدليات' },
  grocery: { en: 'Grocery', ar: 'البقالة' },
  coffee: { en: 'Coffee', ar: 'القهوة' },
  food_drink: { en: 'Food & Drink', ar: 'أطعمة ومشروبات' },
  grocery_supermarket: { en: 'Grocery', ar: 'بقالة وسوبرماركت' },
  pharmacy_health: { en: 'Pharmacy & Health', ar: 'صيدلية وصحة' },
  beauty_personal_care: { en: 'Beauty & Care', ar: 'الجمال والعناية' },
  electronics_mobile: { en: 'Electronics', ar: 'إلكترونيات' },
  fashion: { en: 'Fashion', ar: 'موضة' },
  flowers_gifts: { en: 'Flowers & Gifts', ar: 'زهور وهدايا' },
  pets: { en: 'Pets', ar: 'حيوانات أليفة' },
  clinics_labs: { en: 'Clinics & Labs', ar: 'عيادات ومختبرات' },
  baby_kids: { en: 'Baby & Kids', ar: 'أطفال ورضع' },
  sports_fitness: { en: 'Sports & Fitness', ar: 'رياضة ولياقة' },
  books_printing: { en: 'Books & Printing', ar: 'كتب وطباعة' },
  music_instruments: { en: 'Music', ar: 'موسيقى وآلات' },
  art_crafts: { en: 'Art & Crafts', ar: 'فن وحرف' },
  shoes_bags: { en: 'Shoes & Bags', ar: 'أحذية وحقائب' },
  jewelry_watches: { en: 'Jewelry & Watches', ar: 'مجوهرات وساعات' },
  computers_gaming: { en: 'Computers & Gaming', ar: 'كمبيوتر وألعاب' },
  home_furniture: { en: 'Home & Furniture', ar: 'منزل وأثاث' },
  diy_hardware: { en: 'DIY & Hardware', ar: 'أدوات وعدة' },
  garden_outdoor: { en: 'Garden & Outdoor', ar: 'حديقة وخارجي' },
  automotive: { en: 'Automotive', ar: 'سيارات' },
  bikes_mobility: { en: 'Bikes & Mobility', ar: 'دراجات وتنقل' },
  construction_materials: { en: 'Construction', ar: 'مواد بناء' },
  office_packaging: { en: 'Office & Packaging', ar: 'مكتب وتغليف' },
  home_services: { en: 'Home Services', ar: 'خدمات منزلية' },
  education_courses: { en: 'Education', ar: 'تعليم ودورات' },
  digital_products: { en: 'Digital Products', ar: 'منتجات رقمية' },
  travel_hospitality: { en: 'Travel & Hospitality', ar: 'سفر وضيافة' },
  aviation_marine: { en: 'Aviation & Marine', ar: 'طيران وبحري' },
  utilities_public_services: { en: 'Utilities', ar: 'خدمات عامة' },
  other: { en: 'Other', ar: 'أخرى' },
} as const satisfies Record<string, Record<Language, string>>;

/**
 * Derived from the labels, so a new category starts there. The table of accents then requires an
 * entry for it as well.
 */
export type CustomerCategoryKey = keyof typeof CUSTOMER_CATEGORY_LABELS;

/** Other names that stores and operators use for a category, besides its key. */
const otherNames: Partial<Record<CustomerCategoryKey, string[]>> = {
  all_categories: ['all', 'all_categories_'],
  restaurants: ['restaurant', 'restauration'],
  bakery: ['bakeries', 'baked_goods', 'boulangerie', 'patisserie'],
  pharmacy: ['pharmacies', 'pharmacie'],
  grocery: ['groceries', 'epicerie', 'epiceries', 'supermarche', 'supermarket'],
  coffee: ['cafe', 'cafes', 'coffee_shop', 'coffee_shops'],
  food_drink: ['food'],
  pharmacy_health: ['pharmacies_sante', 'pharmacie_sante', 'sante', 'health'],
  beauty_personal_care: ['beauty', 'beaute', 'soins'],
  electronics_mobile: ['electronics', 'electronique', 'mobile'],
  fashion: ['mode'],
  flowers_gifts: ['flowers', 'fleurs', 'gifts', 'cadeaux'],
  pets: ['animaux'],
  clinics_labs: ['clinics', 'labs'],
  baby_kids: ['baby', 'kids'],
  sports_fitness: ['sports', 'fitness'],
  books_printing: ['books', 'printing'],
  music_instruments: ['music', 'instruments'],
  art_crafts: ['art', 'crafts'],
  shoes_bags: ['shoes', 'bags'],
  jewelry_watches: ['jewelry', 'watches'],
  computers_gaming: ['computers', 'gaming'],
  home_furniture: ['home', 'furniture'],
  diy_hardware: ['diy', 'hardware'],
  garden_outdoor: ['garden', 'outdoor'],
  bikes_mobility: ['bikes', 'mobility'],
  construction_materials: ['construction'],
  office_packaging: ['office', 'packaging'],
  home_services: ['services'],
  education_courses: ['education', 'courses'],
  digital_products: ['digital'],
  travel_hospitality: ['travel', 'hospitality'],
  aviation_marine: ['aviation', 'marine'],
  utilities_public_services: ['utilities', 'public_services'],
  other: ['autre'],
};

/**
 * `Object.keys` returns these keys in the order in which they are written above, so the order of
 * the labels is kept.
 */
const CUSTOMER_CATEGORY_KEYS = Object.keys(CUSTOMER_CATEGORY_LABELS) as CustomerCategoryKey[];

/**
 * Maps each key and its other names to the key. If two categories shared an alias, the later one
 * in the list would win without notice. A `Map` is used because words such as "constructor" would
 * find inherited members on a plain object.
 */
const CUSTOMER_CATEGORY_ALIASES = new Map(
  CUSTOMER_CATEGORY_KEYS.flatMap((key) => [key, ...(otherNames[key] ?? [])].map((alias) => [alias, key] as const)),
);

/** Key of a well-known category, however it is written. Compare these keys, never the texts themselves. */
export function normalizeCustomerCategoryKey(value: string | null | undefined): CustomerCategoryKey | undefined {
  // The candidates are tried from the most literal to the loosest, so an exact alias wins over one
  // that is found only after simplifying. Null and undefined are treated like an empty text, which
  // matches no alias.
  const alias = categoryAliasCandidates(value ?? '').find((candidate) => CUSTOMER_CATEGORY_ALIASES.has(candidate));
  return alias === undefined ? undefined : CUSTOMER_CATEGORY_ALIASES.get(alias);
}

/**
 * Spellings under which a text is looked up. "D.I.Y" gives "d.i.y", "d_i_y" and "diy", and the
 * last one is an alias of `diy_hardware`. Aliases are compared as they stand, so a new one has to
 * be written in lower case with underscores, or ordinary spellings will not reach it.
 */
function categoryAliasCandidates(text: string): string[] {
  const raw = text.trim().toLowerCase();
  // The order matters. NFD splits "é" into "e" and a mark, and the mark must go before other
  // characters become underscores, or "épicerie" would end as "e_picerie". Runs have shrunk to a
  // single underscore by the last step, so removing one at either end is enough. Arabic text
  // leaves an empty slug and can match only as `raw`.
  const slug = raw
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .replace(/[&+]/g, ' and ')
    .replace(/[^a-z0-9]+/g, '_')
    .replace(/^_|_$/g, '');
  return [raw, slug, slug.replaceAll('_', '')];
}

/**
 * True for aliases too, such as "cafe". The text itself is therefore not necessarily a key and has
 * to be normalised before it is used as one.
 */
export function isCustomerCategoryKey(value: string | null | undefined): boolean {
  return normalizeCustomerCategoryKey(value) !== undefined;
}

/** Label of a category. An operator's own category keeps the name that it came with. */
export function localizeCustomerCategory(value: string, language: string): string {
  const key = normalizeCustomerCategoryKey(value);
  // Arabic is the fallback for a language other than "en". An unknown value is returned untouched,
  // including its spaces.
  return key ? CUSTOMER_CATEGORY_LABELS[key][language === 'en' ? 'en' : 'ar'] : value;
}

/**
 * Two names match if they read the same or lead to the same key. The first way covers operators'
 * own categories and "Food & Drink" with "food drink"; the second covers "Music" with
 * "instruments", which are both aliases of `music_instruments`.
 */
export function customerCategoryMatches(left: string | null | undefined, right: string): boolean {
  const [one, other] = [comparisonForm(left ?? ''), comparisonForm(right)];
  // A name without letters or digits, like "&", is empty in this form. Two such names would
  // otherwise count as the same category.
  if (!one || !other) return false;
  const key = normalizeCustomerCategoryKey(left);
  // Unknown names both have the key undefined, so without the first check "toys" would match
  // "games".
  return one === other || (key !== undefined && key === normalizeCustomerCategoryKey(right));
}

/**
 * Unlike the slug, this keeps the letters and digits of all scripts, so Arabic names can be
 * compared. NFKC turns full-width letters into ordinary ones, but accents stay: "Café" and "cafe"
 * differ here and match only through their key.
 */
function comparisonForm(text: string): string {
  return text
    .trim()
    .normalize('NFKC')
    .toLowerCase()
    .replace(/[^\p{L}\p{N}]+/gu, '-')
    .replace(/^-|-$/g, '');
}
