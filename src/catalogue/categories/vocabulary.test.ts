/*
 * Checks that differently written category names lead to the same key, label and comparison.
 */
import { customerCategoryMatches, localizeCustomerCategory, normalizeCustomerCategoryKey } from './vocabulary';

// "constructor" and "toString" would be found on a plain object, so they guard the lookup through
// a `Map`.
test.each([
  ['  Coffee Shops ', 'coffee'],
  ['Épicerie', 'grocery'],
  ['Baked-Goods', 'bakery'],
  ['D.I.Y', 'diy_hardware'],
  ['all_categories_', 'all_categories'],
  ['Grocery', 'grocery'],
  ['beauty', 'beauty_personal_care'],
  ['Food & Drink', undefined],
  ['المطاعم', undefined],
  ['constructor', undefined],
  ['toString', undefined],
  [' ', undefined],
  [null, undefined],
])('%j is the category %j', (text, key) => {
  expect(normalizeCustomerCategoryKey(text)).toBe(key);
});

// A language other than English, here "fr", gets the Arabic label. An unknown name comes back with
// its spaces.
test('a known category is named in the language of the screen, any other keeps its name', () => {
  const named = (value: string) => ['en', 'ar', 'fr'].map((language) => localizeCustomerCategory(value, language));
  expect(named('pharmacies')).toEqual(['Pharmacy', 'الصيدليات', 'الصيدليات']);
  expect(named(' ألعاب ')).toEqual([' ألعاب ', ' ألعاب ', ' ألعاب ']);
});

// "toys" and "games" both lack a key, which must not make them equal, and "&" leaves nothing to
// compare.
test.each([
  ['Food & Drink', 'food drink', true],
  ['Music', 'instruments', true],
  ['Café', 'cafe', true],
  ['ｃｏｆｆｅｅ', 'coffee', true],
  ['ألعاب', ' ألعاب!', true],
  ['Pets', 'Toys', false],
  ['toys', 'games', false],
  ['&', '&', false],
  [undefined, 'cafe', false],
])('%j and %j name the same category: %j', (left, right, same) => {
  expect(customerCategoryMatches(left, right)).toBe(same);
});
