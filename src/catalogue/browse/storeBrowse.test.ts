/*
 * Checks the browse helpers for order, initials, picture and category keys. The sorting cases go
 * through `mapCustomerStore` first, so they cover raw records as well as the comparison.
 */
import { mapCustomerStore } from '../marketplace';
import {
  getCustomerStoreInitials,
  getCustomerStoreSurfaceImage,
  getCustomerVisibleCategoryKeys,
  sortCustomerStoresForBrowse,
} from './storeBrowse';

/**
 * Returns only the names, so that an expectation reads as the order itself.
 */
const sorted = (...stores: Record<string, unknown>[]) =>
  sortCustomerStoresForBrowse(stores.map(mapCustomerStore)).map(({ name }) => name);

test('stores that take orders come first, then those that are open', () => {
  // Taking orders counts 2 and being open counts 1: D has 3, C 2, B 1 and A 0. D leaves out
  // `canOrder`, which counts as taking orders.
  const order = sorted(
    { name: 'A', isOpen: false, canOrder: false },
    { name: 'B', isOpen: true, canOrder: false },
    { name: 'C', isOpen: false, canOrder: true },
    { name: 'D', isOpen: true },
  );
  expect(order).toEqual(['D', 'C', 'B', 'A']);
});

test('names stand in one order in both languages, whatever their accents and capitals', () => {
  // The records differ only in name, so the name alone decides. The three spellings of "cafe"
  // compare as equal and keep their input order, and digits are compared one by one, which puts
  // "Store 10" before "Store 2".
  const names = ['ياسمين', 'Store 2', 'cafe', 'Café', 'Store 10', 'Bab Touma', 'CAFE', 'الشام'];
  expect(sorted(...names.map((name) => ({ name })))).toEqual([
    'Bab Touma',
    'cafe',
    'Café',
    'CAFE',
    'Store 10',
    'Store 2',
    'الشام',
    'ياسمين',
  ]);
});

test('the list that is sorted stays as it is, since it belongs to the cache', () => {
  // Frozen, so that sorting in place would throw.
  const stores = Object.freeze([{ name: 'B' }, { name: 'A' }].map(mapCustomerStore));
  expect(sortCustomerStoresForBrowse(stores)).not.toBe(stores);
});

// A single word gives its first two letters, several words give the first letter of the first two,
// and further words are ignored.
test.each([
  ['', 'N'],
  ['x', 'X'],
  ['nawfara', 'NA'],
  [' bab   touma  bakery ', 'BT'],
  ['مخبز الشام', 'م ا'],
])('%j has the initials %j', (name, initials) => {
  expect(getCustomerStoreInitials(name)).toBe(initials);
});

test('an empty picture address gives way to the next picture', () => {
  expect(getCustomerStoreSurfaceImage({ coverImageUrl: '', imageUrl: 'image', logoUrl: 'logo' })).toBe('image');
  expect(getCustomerStoreSurfaceImage({ coverImageUrl: undefined, imageUrl: undefined, logoUrl: '' })).toBeUndefined();
});

test('each category of the stores is named once', () => {
  // "Coffee" and "cafe" share one key, the two spellings of "toys" differ only in spaces, and the
  // missing and the blank category are dropped.
  const categories = ['Coffee', 'cafe', undefined, ' toys ', 'toys', ' '];
  const keys = getCustomerVisibleCategoryKeys(categories.map((storeCategoryId) => ({ storeCategoryId })));
  expect(keys).toEqual(['coffee', 'toys']);
});
