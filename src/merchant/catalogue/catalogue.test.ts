/*
 * Checks the catalogue's pure functions without drawing a screen: paging, filtering, reading a
 * typed price, merging photo changes and recognising a product that is already saved. The form
 * tests follow one path: a product becomes form state, the user's changes are laid over it, and
 * the result is read as input or faults.
 */
import type { MerchantCategory } from '@/business/catalogue/categories.api';
import type { MerchantCatalogProduct } from '@/business/catalogue/merchantProducts';
import { resolveApiBaseUrl } from '@/core/environment';
import { isProductSaved } from './productDraft';
import {
  categoryNames,
  matchingProducts,
  merchantCatalogPage,
  NO_FILTERS,
  type ProductFilters,
} from './productFilters';
import { readProductForm, toFormState, withChanges, withPhoto } from './productForm';

/**
 * The name serves as the id too, and the cast allows a test to give just the fields it needs.
 */
const product = (name: string, fields: Partial<MerchantCatalogProduct> = {}) =>
  ({ id: name, name, description: '', isActive: true, ...fields }) as MerchantCatalogProduct;

// The widths stand on both sides of a limit: 339 gives two columns and 340 three, 519 three and
// 520 four. Asking for page 9 of 3 shows page 3, and an empty list still has one page. With four
// columns, 16 products fill one page and a seventeenth opens the second.
test.each([
  [339, 17, 9, [2, 3, 3]],
  [340, 17, 2, [3, 2, 2]],
  [519, 9, 1, [3, 1, 1]],
  [520, 17, 2, [4, 2, 2]],
  [520, 16, 2, [4, 1, 1]],
  [520, 0, 1, [4, 1, 1]],
])(
  '%d points and %d products on page %d: columns, pages and the page shown are %j',
  (width, count, asked, expected) => {
    const { columns, pageCount, page } = merchantCatalogPage(Array(count).fill(0), width, asked);
    expect([columns, pageCount, page]).toEqual(expected);
  },
);

// Search ignores case and outer spaces, and also looks at the description and the category name in
// the user's language. The last row combines two conditions: only Cola is in "gone", but it is
// inactive, so nothing is left.
test.each<[Partial<ProductFilters>, string[]]>([
  [{}, ['Fattoush', 'Cola']],
  [{ search: ' SALAD ' }, ['Fattoush']],
  [{ search: 'سلطات' }, []],
  [{ search: 'fresh' }, ['Fattoush']],
  [{ status: 'inactive' }, ['Cola']],
  [{ status: 'active', categoryId: 'gone' }, []],
])('%j leaves %j', (filters, left) => {
  const names = categoryNames([{ id: 'c1', name: 'سلطات / Salads' } as MerchantCategory], 'en');
  const all = [
    product('Fattoush', { categoryId: 'c1', description: 'Fresh' }),
    product('Cola', { categoryId: 'gone', isActive: false }),
  ];
  expect(matchingProducts(all, { ...NO_FILTERS, ...filters }, names).map(({ name }) => name)).toEqual(left);
});

/**
 * Everything a new product needs except the price, so that the price alone decides the outcome.
 */
const filledIn = { name: 'Cola', categoryId: 'c1', photos: { added: ['/1.png'], removed: [] } };

// A comma counts as a decimal sign in "15,5", but "15,000" is refused, because it could mean
// fifteen or fifteen thousand.
test.each([
  ['15000', 15_000],
  ['١٥٠٠٠', 15_000],
  ['15.5', 15.5],
  ['15,5', 15.5],
  ['0.07', 0.07],
  ['15,000', 'priceUnreadable'],
  ['1.234,5', 'priceUnreadable'],
  ['-3', 'priceUnreadable'],
  ['0', 'pricePositive'],
  [' ', 'priceRequired'],
  ['10000000000.01', 'priceTooHigh'],
])('the typed price %j is %j', (price, expected) => {
  const read = readProductForm(withChanges(toFormState(undefined), { ...filledIn, price }));
  expect('input' in read ? read.input.price : read.faults.price).toBe(expected);
});

test('changes of the photos leave alone what a colleague has added meanwhile', () => {
  // Changes are kept as steps and not as a finished list. Removing "a" and adding "new" turns a, b
  // into b, new; laid over a newer list, the same steps keep "theirs".
  let changes = withPhoto({}, 'add', 'new');
  changes = withPhoto(changes, 'remove', 'a');
  const photosWith = (imageUrls: string[]) =>
    withChanges(toFormState(product('Cola', { price: 1, imageUrl: imageUrls[0], imageUrls })), changes).photos;
  expect(photosWith(['a', 'b'])).toEqual(['b', 'new']);
  changes = withPhoto(changes, 'putFirst', 'new');
  expect(photosWith(['a', 'b', 'theirs'])).toEqual(['new', 'b', 'theirs']);
});

test('a new photo is there once after it was saved, also if the server lists it with its own address', () => {
  // The photo was added as a path, while the server lists it with the base address in front. Both
  // must count as the same picture.
  const imageUrls = ['a', `${resolveApiBaseUrl()}/new.png`];
  const saved = product('Cola', { price: 1, categoryId: 'c1', imageUrl: 'a', imageUrls });
  expect(isProductSaved(withPhoto({}, 'add', '/new.png'), saved, false)).toBe(true);
  expect(isProductSaved(withPhoto({}, 'add', '/other.png'), saved, false)).toBe(false);

  const photosWith = (change: 'putFirst' | 'remove') =>
    withChanges(toFormState(saved), withPhoto({}, change, '/new.png')).photos;
  // Putting the photo first moves the listed one instead of adding it a second time.
  expect(photosWith('putFirst')).toEqual(imageUrls.toReversed());
  expect(photosWith('remove')).toEqual(['a']);
});

test('a new product that was saved just before the app closed is not made again, wherever the server keeps its photo', () => {
  const draft = { ...filledIn, price: '15000' };
  // With the last argument true, as for a new product, a different photo address is accepted, but
  // a different price is not.
  const saved = product('Cola', { price: 15_000, categoryId: 'c1', imageUrl: 'https://pictures.example/7.png' });
  expect(isProductSaved(draft, saved, true)).toBe(true);
  expect(isProductSaved({ ...draft, price: '16000' }, saved, true)).toBe(false);
});

test('a product that a colleague has filled up with photos names the limit instead of being refused', () => {
  const imageUrls = Array.from({ length: 12 }, (_, index) => `/${index}.png`);
  const full = toFormState(product('Cola', { price: 1, categoryId: 'c1', imageUrls }));
  // Exactly 12 photos are still accepted; one more gives a fault under `photos`.
  expect(readProductForm(full)).toHaveProperty('input');
  expect(readProductForm(withChanges(full, withPhoto({}, 'add', 'new')))).toEqual({
    faults: { photos: 'tooManyImages' },
  });
});
