/*
 * Checks when an earlier confirmation may be sent again, and which words a customer gets when an
 * order cannot go ahead. Baskets and quotes are built through the normalizers of the checkout, so
 * the functions under test receive normalized shapes instead of handwritten ones. The messages are
 * compared in English.
 */
import { apiErrorForStatus } from '@/core/apiError';
import { newCustomerCheckoutAttempt } from '../attempt/attempt';
import { normalizeCustomerBackendCart } from '../cart';
import { normalizeCheckoutQuote } from '../quote';
import { mayBeSentAgain, obstacleTo, whatHasChanged } from './terms';

/**
 * The id is fixed, so two baskets differ only in updatedAt and products; without product ids the
 * basket is empty.
 */
const basket = (updatedAt: string, ...productIds: string[]) =>
  normalizeCustomerBackendCart({
    id: 'c1',
    updatedAt,
    items: productIds.map((productId) => ({ productId, storeId: 's1' })),
  });

// The attempt was made for basket v1. The last row would fail the version comparison, but its
// token makes mayBeSentAgain return true before it looks at the basket.
test.each([
  ['the same basket', undefined, basket('v1', 'p1'), true],
  ['an empty basket, as after an order', undefined, basket('v2'), true],
  ['another basket', undefined, basket('v2', 'p2'), false],
  ['a basket that is not known', undefined, undefined, false],
  ['another basket, and a price that holds the order to the first', 'delivery-quote', basket('v2', 'p2'), true],
])('a cash order whose outcome is open asks again only for its own basket: %s', (_, deliveryQuoteToken, cart, may) => {
  const request = { methodId: 'COD' as const, idempotencyKey: 'k-123456', deliveryAddress: {}, deliveryQuoteToken };
  const versions = { cartId: 'c1', cartUpdatedAt: 'v1', quoteFingerprint: 'f1', deliveryAddressFingerprint: 'a1' };
  const attempt = newCustomerCheckoutAttempt({ ...versions, owner: { userId: 'u1', tenantId: null }, request });
  expect(mayBeSentAgain(attempt, cart)).toBe(may);
});

/**
 * paymentMethods comes after the spread, so cash stays available whatever a row changes. A row
 * that passes pricing replaces the whole object, total included.
 */
const quoted = (changes: object = {}) =>
  normalizeCheckoutQuote({
    checkoutAvailable: true,
    pricing: { pricingComplete: true, total: 5 },
    ...changes,
    paymentMethods: { cod: { available: true } },
  });

// The rows follow the order of the checks in whatHasChanged: an empty basket, then an obstacle,
// then another basket version, and the price last. Hummus has no available flag and must stay out
// of the sold-out list.
test.each([
  ['an order from another phone', { cart: basket('v2'), quote: quoted() }, /^Your basket is empty now/],
  ['another product', { cart: basket('v2', 'p1'), quote: quoted() }, /^The basket has changed/],
  [
    'a store that has closed',
    { cart: basket('v1', 'p1'), quote: quoted({ checkoutAvailable: false, reason: 'The store is closed now.' }) },
    /^The store is closed now\.$/,
  ],
  [
    'a dish that has run out',
    {
      cart: basket('v1', 'p1'),
      quote: undefined,
      refusal: apiErrorForStatus(422, 'en', { error: 'No kebab is left.' }),
    },
    /^No kebab is left\.$/,
  ],
  [
    'a dish that has run out, which the server names only by its line',
    {
      cart: basket('v1', 'p1', 'p2'),
      quote: quoted({
        checkoutAvailable: false,
        reason: 'CART_ITEM_UNAVAILABLE',
        pricing: { pricingComplete: false },
        items: [
          { productName: 'Kebab', available: false, unavailableReason: 'OUT_OF_STOCK' },
          { productName: 'Hummus' },
        ],
      }),
    },
    /^Not available now: \W*Kebab\W*$/,
  ],
  [
    'an order that is refused with a code',
    { cart: basket('v1', 'p1'), quote: quoted({ checkoutAvailable: false, reason: 'CHECKOUT_BLOCKED' }) },
    /^Unable to prepare your order summary/,
  ],
  [
    'a delivery price that cannot be ordered',
    { cart: basket('v1', 'p1'), quote: quoted({ deliveryRouteQuote: { routeStatus: 'ROAD_ROUTE', totalMinor: 5 } }) },
    /^Unable to prepare your order summary/,
  ],
  [
    'another price',
    { cart: basket('v1', 'p1'), quote: quoted() },
    /^The delivery quote changed.+\nTotal now: \W*5\sSYP/,
  ],
])('a person whose order no longer holds hears of %s', (_, anew, words) => {
  // The agreed version is v1, so a filled v2 basket counts as changed.
  expect(whatHasChanged({ method: 'COD', cartUpdatedAt: 'v1' }, anew, 'en')).toMatch(words);
});

// A sentence reaches the customer unchanged, while a bare code gives no reason at all.
test.each([
  ['Cash is taken up to 500,000 pounds.', 'Cash is taken up to 500,000 pounds.'],
  ['CASH_LIMIT_REACHED', undefined],
])('cash that is refused with "%s" says %s', (reason, told) => {
  // quoted() fixes cash as available, so the refusal is written over the finished quote.
  // checkoutAvailable stays true, which is why isAboutPayment is expected to be true.
  const quote = quoted();
  const refused = { ...quote, paymentMethods: { ...quote.paymentMethods, cod: { available: false, reason } } };
  expect(obstacleTo('COD', refused, 'en')).toEqual({ reason: told, isAboutPayment: true });
});
