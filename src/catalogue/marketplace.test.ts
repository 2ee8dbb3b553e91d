/*
 * Checks how raw records from the server become stores, categories, deals and products. Most tests
 * are tables of a payload and the part of the result that matters, compared with toMatchObject, so
 * a row says nothing about the fields it leaves out. Together they fix which of several field
 * names wins, which defaults fill a gap, and when a value that cannot be read counts as missing.
 */
import { pounds } from '@/testing/amounts';
import { mapCustomerDeals, mapCustomerProduct, mapCustomerStore, mapMarketplaceCategory } from './marketplace';

// Ratings and distances may be sent as text, but the delivery fee and rate may not: "4.5" is read
// as a rating, while a fee of "5" gives undefined. A missing rank is null, where other missing
// numbers are undefined.
test.each([
  ['a store of which nothing is known is open', null, { id: '', name: 'Store', isOpen: true, rating: undefined }],
  ['only false closes a store', { isOpen: null }, { isOpen: true }],
  ['a closed store', { isOpen: false, canOrder: false }, { isOpen: false, canOrder: false }],
  [
    'other names for the same things',
    { storeCategoryKey: 'bakery', category: 'ignored', storeTypeLabel: 'Bakery', distance_km: '1.5' },
    { storeCategoryId: 'bakery', storeCategoryLabel: 'Bakery', distanceKm: 1.5 },
  ],
  [
    'a name that is there counts, even if it cannot be read',
    { storeCategoryId: {}, categoryId: 'bakery', distanceKm: 'near', distance_km: 2 },
    { storeCategoryId: undefined, distanceKm: undefined },
  ],
  [
    'no rating is not a rating of 0',
    { rating: null, reviewCount: '', featuredRank: 'abc' },
    { rating: undefined, reviewCount: undefined, featuredRank: null },
  ],
  ['numbers as texts', { rating: '4.5', featuredRank: '3' }, { rating: 4.5, featuredRank: 3 }],
  ['no delivery rate', { deliveryRate: {} }, { deliveryRate: undefined }],
  [
    'a share of the basket',
    { deliveryRate: { type: 'percent', value: 10 } },
    { deliveryRate: { fee: undefined, shareOfBasket: 10 } },
  ],
  [
    'a price that is no number',
    { deliveryRate: { value: '5' }, deliveryFee: '5' },
    { deliveryRate: { fee: undefined, shareOfBasket: undefined }, deliveryFee: undefined },
  ],
])('store: %s', (_, payload, store) => {
  expect(mapCustomerStore(payload)).toMatchObject(store);
});

// Without a key the slug is used, and without an id the key. An id of its own wins and becomes
// text, as 7 does. Kind and scope are put in capitals.
test.each([
  [
    { slug: 'bakery' },
    { key: 'bakery', id: 'bakery', label: 'Uncategorized', name: 'Uncategorized', kind: 'STORE', scope: 'TENANT' },
  ],
  [
    { id: 7, key: 'pharmacy', name: 'Pharmacy', storeCount: '3', kind: 'product', scope: 'merchant', sortOrder: 0 },
    { id: '7', label: 'Pharmacy', count: 3, merchantCount: 3, kind: 'PRODUCT', scope: 'MERCHANT', sortOrder: 0 },
  ],
  [null, { key: 'other', id: 'other', count: 0, sortOrder: 4 }],
])('category %j', (payload, category) => {
  // The position 4 is the sort order only where the payload has none: the null payload gets 4,
  // while an explicit 0 stays 0.
  expect(mapMarketplaceCategory(payload, 4, 'en')).toMatchObject(category);
});

test('offers take from their store what they leave out, and only those with a title stay', () => {
  // The first offer has no id, image or range of its own, so it takes its title as id and the rest
  // from the store. The second keeps its own values, even where they contradict the store's. The
  // third has an empty title and is dropped.
  const group = {
    merchantId: 's1',
    merchantName: 'Bakery',
    merchantImageUrl: '/s1.png',
    isInRange: false,
    promotions: [
      { title: 'Half price', percentOff: null, value: null, amountOffCents: null, productIds: ['p1', '', 2, null] },
      { id: 'o2', name: 'Gift', heroImageUrl: '/o2.png', isInRange: true, percentOff: '20', amountOffMinor: 500 },
      { id: 'o3', title: '' },
    ],
  };
  const { deals, featuredDeals } = mapCustomerDeals({ featuredDeals: [{ code: 'SY' }, 'x'], deals: [group, {}] });

  // Neither entry has a title: one is a record with only a code, the other is no record.
  expect(featuredDeals).toEqual([]);
  // The count covers the offers that are left, so it is 2 and not 3. A store without offers keeps
  // its place in the list.
  expect(deals).toMatchObject([
    { merchantId: 's1', activePromotionsCount: 2 },
    { merchantId: '', promotions: [] },
  ]);
  // Null amounts become undefined and not 0, which would read as a discount of nothing. Among the
  // product ids the empty text and null are dropped, and the number 2 becomes text.
  expect(deals[0]?.promotions).toMatchObject([
    {
      id: 'Half price',
      merchantId: 's1',
      merchantName: 'Bakery',
      imageUrl: '/s1.png',
      isInRange: false,
      percentOff: undefined,
      value: undefined,
      amountOff: undefined,
      productIds: ['p1', '2'],
    },
    { id: 'o2', title: 'Gift', imageUrl: '/o2.png', isInRange: true, percentOff: 20, amountOff: pounds(5) },
  ]);
});

// Whatever arrives, the result has both lists, so a screen can go through them without checking
// first.
test.each([null, 'oops', { deals: {} }])('a deals feed of %j is empty', (feed) => {
  expect(mapCustomerDeals(feed)).toEqual({ generatedAt: undefined, featuredDeals: [], deals: [] });
});

// Hundredths that cannot be read give way to the whole units, unlike the store fields above, where
// the first name present wins even if unreadable. The old price is kept only together with
// `hasDiscount`. A variant without a price costs what the product does: v1 gets 100 hundredths,
// which is pounds(1).
test.each([
  ['hundredths come first', { priceCents: 1250, price: 99 }, { price: pounds(12.5), priceBefore: undefined }],
  ['then whole units', { price: '12.5' }, { price: pounds(12.5) }],
  ['hundredths that cannot be read', { priceCents: 'abc', price: 3 }, { price: pounds(3) }],
  ['no price', {}, { price: undefined }],
  ['an old price without a discount', { priceCents: 100, originalPriceCents: 150 }, { priceBefore: undefined }],
  ['a discount', { priceCents: 100, originalPriceCents: 150, hasDiscount: true }, { priceBefore: pounds(1.5) }],
  [
    'the category as a record',
    { categoryCode: 'c1', category: { name: 'Bread', nameAr: 'خبز' } },
    { categoryId: 'c1', categoryLabel: 'Bread', categoryNameAr: 'خبز' },
  ],
  [
    'variants at the price of the product, unless they say otherwise',
    {
      priceCents: 100,
      variants: [{ id: 'v1' }, { id: 2, name: 'Large', unitPriceCents: 150 }, { name: 'no id' }, null],
    },
    {
      variants: [
        { id: 'v1', name: 'v1', price: pounds(1) },
        { id: '2', name: 'Large', price: pounds(1.5) },
      ],
    },
  ],
])('product: %s', (_, payload, product) => {
  expect(mapCustomerProduct(payload, 's1')).toMatchObject({ storeId: 's1', ...product });
});

/**
 * The last entry has no id and is dropped, so three choices are left of four.
 */
const three = [{ id: 'a' }, { id: 'b', priceDeltaMinor: -50 }, { id: 'c' }, {}];

// Without a maximum, as many as there are choices may be taken, here 3. A maximum of 0 below a
// minimum of 2 is raised to 2, and a minimum of 2.7 is cut to 2. A group without choices still
// gets a maximum of 1.
test.each([
  [{ choices: three }, { minSelections: 0, maxSelections: 3 }],
  [
    { choices: three, minSelections: 2, maxSelections: 0 },
    { minSelections: 2, maxSelections: 2 },
  ],
  [
    { choices: three, minSelections: 2.7 },
    { minSelections: 2, maxSelections: 3 },
  ],
  [{ choices: {} }, { minSelections: 0, maxSelections: 1, choices: [] }],
])('of the choices in %j a person takes %j', (group, limits) => {
  const { optionGroups, addOnGroups } = mapCustomerProduct(
    { optionGroups: [{ id: 'g1', ...group }, { name: 'no id' }], addOnGroups: [{ id: 'g1', ...group }] },
    's1',
  );
  // The array must match in length, so this also shows that the group without an id is gone. A
  // group without a name is called by its id.
  expect(optionGroups).toMatchObject([{ id: 'g1', name: 'g1', ...limits }]);
  expect(addOnGroups).toEqual(optionGroups);
});
