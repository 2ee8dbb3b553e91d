/*
 * Feeds mapMerchantCatalogProducts one good catalogue with a single change at a time, and checks
 * either the mapped product or the error. Schema faults are recognised by the field name in the
 * zod message, the other checks by their error code. One bad product makes the whole call throw,
 * so no test expects a shortened list.
 */
import { mapMerchantCatalogProducts } from './merchantProducts';

const time = '2026-01-05T10:00:00.000Z';
const product = {
  id: ' p1 ',
  name: 'Falafel',
  priceMinor: 1250,
  priceDecimal: '12.5',
  currencyCode: 'SYP',
  categoryId: 'c1',
  isActive: true,
  imageUrl: 'https://devid.example/1.jpg',
  description: '',
  createdAt: time,
  updatedAt: time,
  margin: 7,
};
const catalog = { generatedAt: time, catalogVersion: null, currencyCode: 'SYP', products: [product] };
/**
 * The padded store id and the padded product id must both come out trimmed. An override replaces
 * the field in the sole product, and `of` replaces the catalogue around it.
 */
const read = (change: object, of: object = catalog) =>
  mapMerchantCatalogProducts({ ...of, products: [{ ...product, ...change }] }, ' s1 ')[0];

test('a product as the app keeps it', () => {
  expect(read({})).toEqual({
    id: 'p1',
    storeId: 's1',
    name: 'Falafel',
    description: '',
    price: 12.5,
    priceCents: 1250,
    currency: 'SYP',
    categoryId: 'c1',
    isActive: true,
    isAvailable: true,
    imageUrl: product.imageUrl,
    imageUrls: [product.imageUrl],
    createdAt: time,
    updatedAt: time,
  });
});

test.each([
  [
    { imageUrl: null, categoryId: null },
    { imageUrl: undefined, imageUrls: undefined, categoryId: undefined },
  ],
  [
    { imageUrl: '', categoryId: '' },
    { imageUrl: undefined, imageUrls: undefined, categoryId: undefined },
  ],
  [{ imageUrls: [] }, { imageUrls: [] }],
  [{ imageUrls: null }, { imageUrls: [product.imageUrl] }],
  [{ description: null }, { description: '' }],
  [{ isActive: false }, { isAvailable: false }],
  [{ priceDecimal: '12.500' }, { price: 12.5 }],
  [
    { priceDecimal: '0', priceMinor: 0 },
    { price: 0, priceCents: 0 },
  ],
  [{ currencyCode: 'USD' }, { currency: 'USD' }],
])('%j is taken', (change, expected) => {
  expect(read(change)).toMatchObject(expected);
});

// With two fraction digits, 12.505 gives 1250 minor units, which equals `priceMinor`, but the
// leftover 5 is not zero. 12 gives 1200 and differs at once.
test.each([
  [{ priceDecimal: '12.505' }, 'PRICE_MISMATCH'],
  [{ priceDecimal: '12' }, 'PRICE_MISMATCH'],
  [{ priceDecimal: '012.5' }, 'priceDecimal'],
  [{ priceMinor: '1250' }, 'priceMinor'],
  [{ currencyCode: 'EUR' }, 'RESPONSE_INVALID'],
  [{ name: ' ' }, 'name'],
  [{ description: undefined }, 'description'],
  [{ updatedAt: '2026-01-05T10:00:00+03:00' }, 'updatedAt'],
  [{ imageUrls: Array(13).fill('a') }, 'imageUrls'],
])('%j fails the whole list', (change, reason) => {
  expect(() => read(change)).toThrow(reason);
});

test('a catalogue fails for what it says of itself', () => {
  expect(() => read({}, { ...catalog, currencyCode: 'EUR' })).toThrow('RESPONSE_INVALID');
  expect(() => read({}, { ...catalog, catalogVersion: '7' })).toThrow('catalogVersion');
  // The same id twice leaves a set of one for two products, which is refused before prices are
  // compared.
  expect(() => mapMerchantCatalogProducts({ ...catalog, products: [product, product] }, 's1')).toThrow('INVALID');
  expect(() => mapMerchantCatalogProducts(catalog, ' ')).toThrow();
});
