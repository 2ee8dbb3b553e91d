/*
 * Checks how the differing shapes of a basket answer become one form, and how changes are turned
 * into paths and bodies, by calling the functions directly without a server or a screen. The first
 * three tables compare only the fields they name, so a row shows just what its input decides.
 */
import { buildApiPath } from '@/core/apiPath';
import { pounds } from '@/testing/amounts';
import {
  customerCartAddBody,
  customerCartClearPath,
  customerCartItemDeletePath,
  customerCartUpdateBody,
  normalizeCustomerBackendCart,
} from './cart';

/**
 * Priced at 10 with 2 pieces, so its total is 20. Its store is named only by `merchantId`.
 */
const line = { id: 'l1', productId: 'p1', merchantId: 's1', price: 10, quantity: 2 };

// A stated count of 7 wins over the 2 pieces of the line, and the nested basket's id and version
// win over those beside it. An unreadable total falls back to 10 × 2 = 20.
test.each([
  ['nothing', null, { id: null, updatedAt: null, currency: 'SYP', items: [], subtotal: pounds(0), itemCount: 0 }],
  ['only its lines', [line], { id: null, updatedAt: null, items: [{ id: 'l1', storeId: 's1' }], subtotal: pounds(20) }],
  [
    'lines beside it, where the list at the top is empty',
    { id: 'top', updatedAt: 'r1', items: [], itemCount: 7, cart: { id: 'c1', updated_at: 'r2', items: [line] } },
    { id: 'c1', updatedAt: 'r2', items: [{ id: 'l1' }], itemCount: 7, subtotal: pounds(20) },
  ],
  [
    'dishes whose currency only the basket names',
    { currency: 'USD', items: [line] },
    { items: [{ lineTotal: { minor: 2000n, currency: 'USD' } }], subtotal: { minor: 2000n, currency: 'USD' } },
  ],
  ['a total that cannot be read', { items: [line], subtotal: 'much' }, { subtotal: pounds(20), itemCount: 2 }],
  ['a line that belongs to no store', { items: [{ productId: 'p1' }, line] }, { items: [{ id: 'l1' }], itemCount: 2 }],
])('a basket that comes as %s', (_, payload, cart) => {
  expect(normalizeCustomerBackendCart(payload)).toMatchObject({ supported: true, checkoutAvailable: false, ...cart });
});

test.each([
  [{ unitPriceCents: 1250 }, { price: pounds(12.5), lineTotal: pounds(12.5) }],
  [{ price: 'abc' }, { price: undefined, lineTotal: undefined }],
  [{ quantity: 0 }, { qty: 1, quantity: 1 }],
  [
    { qty: '3', unit_price: ' 2.5 ' },
    { qty: 3, lineTotal: pounds(7.5) },
  ],
  [
    { selections: [], variant_id: '' },
    { selections: null, variantId: null, selectionFingerprint: 'base' },
  ],
  [
    { selectedOptions: [{ kind: 'ADD_ON', groupId: 'g1', id: 'no-nuts', name: 'No nuts' }] },
    { selections: { options: [], addOns: [{ groupId: 'g1', id: 'no-nuts' }] } },
  ],
  [{}, { id: 'cart_item_0', name: 'Item 1', productName: 'Item 1', merchantId: 's1', available: true }],
])('a line with %j', (fields, item) => {
  expect(normalizeCustomerBackendCart([{ storeId: 's1', ...fields }]).items).toMatchObject([item]);
});

/**
 * Fits the line above: same currency, 2 pieces, and 2 × 1250 = 2500. A different quantity would
 * make it invalid.
 */
const preview = {
  basis: 'PRODUCTS_BEFORE_ORDER_DISCOUNTS',
  currency: 'SYP',
  quantity: 2,
  unitPriceMinor: 1250,
  lineTotalMinor: 2500,
};

// Without a valid preview the line's own price of 10 must not return, nor the stated 999. One bad
// amount, such as a total of -1, takes the unit price away too.
test.each([
  ['holds', 'PREVIEW', preview, { price: pounds(12.5), lineTotal: pounds(25) }, pounds(25)],
  [
    'is an amount in text',
    'PREVIEW',
    { ...preview, unitPriceMinor: '1250.00', lineTotalMinor: '2500.00' },
    { price: pounds(12.5), lineTotal: pounds(25) },
    pounds(25),
  ],
  ['is not there yet', 'PENDING', preview, { price: undefined, lineTotal: undefined }, undefined],
  ['counts in text', 'PREVIEW', { ...preview, quantity: '2' }, { price: undefined }, undefined],
  ['is below zero', 'PREVIEW', { ...preview, lineTotalMinor: -1 }, { price: undefined }, undefined],
])('a line whose preview price %s', (_, status, customerPreview, item, subtotal) => {
  const payload = { merchandisePricing: { status }, subtotal: 999, items: [{ ...line, customerPreview }] };
  expect(normalizeCustomerBackendCart(payload)).toMatchObject({ items: [item], subtotal });
});

// Empty, blank and null versions are all refused. A plus sign in a time is encoded, as it could
// otherwise be read as a space.
test('a change is sent with the versions that the customer has seen, or not at all', () => {
  const missing = (name: string) => `${name} is required before changing the cart.`;
  expect(() => customerCartUpdateBody(2, '', 'r1')).toThrow(missing('expectedUpdatedAt'));
  expect(() => customerCartItemDeletePath('l1', 'r1', ' ')).toThrow(missing('expectedCartUpdatedAt'));
  expect(() => customerCartClearPath(null)).toThrow(missing('expectedUpdatedAt'));
  expect(buildApiPath(customerCartItemDeletePath('a/b', '2024-05-01T10:00:00+03:00', 'r 2'))).toBe(
    '/api/customer/cart/items/a%2Fb?expectedUpdatedAt=2024-05-01T10%3A00%3A00%2B03%3A00&expectedCartUpdatedAt=r%202',
  );
});

// An explicit null version overrides `r1`, because the default replaces only undefined. A null
// option is likewise sent on.
test.each([
  [{ productId: 'p1' }, { productId: 'p1', quantity: 1, expectedCartUpdatedAt: 'r1' }],
  [
    { productId: 'p1', quantity: 3, expectedCartUpdatedAt: null, options: null, variantId: 'v1' },
    { productId: 'p1', quantity: 3, expectedCartUpdatedAt: null, variantId: 'v1', options: null },
  ],
])('adding %j', (input, body) => {
  // Strict equality also rejects keys that are present but undefined.
  expect(customerCartAddBody(input, 'r1')).toStrictEqual(body);
});
