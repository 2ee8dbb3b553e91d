import { savedLocationSchema } from '../addresses';
import { newCustomerCheckoutAttempt } from '../attempt/attempt';
import { normalizeCustomerBackendCart } from '../cart';
import { normalizeCheckoutQuote } from '../quote';
import { isWantedOrder, mayBeSentAgain, whatHasChanged } from './terms';

const basket = (updatedAt: string, ...productIds: string[]) =>
  normalizeCustomerBackendCart({
    id: 'c1',
    updatedAt,
    items: productIds.map((productId) => ({ productId, storeId: 's1' })),
  });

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

const quoted = (changes: object = {}) =>
  normalizeCheckoutQuote({
    checkoutAvailable: true,
    pricing: { pricingComplete: true, total: 5 },
    ...changes,
    paymentMethods: { cod: { available: true } },
  });

test.each([
  ['an order from another phone', { cart: basket('v2'), quote: quoted() }, /^Your basket is empty now/],
  ['another product', { cart: basket('v2', 'p1'), quote: quoted() }, /^The basket has changed/],
  [
    'a store that has closed',
    { cart: basket('v1', 'p1'), quote: quoted({ checkoutAvailable: false, reason: 'The store is closed now.' }) },
    /^The store is closed now\.$/,
  ],
  ['another price', { cart: basket('v1', 'p1'), quote: quoted() }, /^The delivery quote changed/],
])('a person whose order no longer holds hears of %s', (_, anew, words) => {
  expect(whatHasChanged({ method: 'COD', cartUpdatedAt: 'v1' }, anew, 'en')).toMatch(words);
});

const locatedAt = (savedAddressId: string, notes = 'Ring twice') =>
  savedLocationSchema.parse({ savedAddressId, address: { notes } });
const quotedFor = (fingerprint: string, selectedMode = 'FULL_SHAM_CASH') => {
  const amounts = { currency: null, electronicMinor: null, cashMinor: null, totalMinor: null };
  const tokens = { quoteToken: null, requestBinding: null, quoteExpiresAt: null, reason: null };
  const about = { available: false, sandbox: true, livePaymentAvailable: true, allowedModes: [selectedMode] };
  return quoted({ deliveryAddress: { fingerprint }, shamCash: { ...about, selectedMode, ...amounts, ...tokens } });
};

const paymentAttempt = newCustomerCheckoutAttempt({
  owner: { userId: 'u1', tenantId: null },
  request: {
    methodId: 'SHAM_CASH',
    idempotencyKey: 'k-123456',
    shamCashQuoteToken: 'token',
    deliveryAddress: { notes: 'Ring twice ' },
    deliveryAddressId: 'a1',
  },
  cartId: 'c1',
  cartUpdatedAt: 'v1',
  quoteFingerprint: 'f1',
  deliveryAddressFingerprint: 'home',
});
const partOf = (status: string) => ({ mode: 'FULL_SHAM_CASH', status });

test.each([
  ['nothing', {}, true],
  ['a price', { quote: { ...quotedFor('home'), quoteFingerprint: 'f2' } }, true],
  ['what could not be read', { cart: undefined, quote: undefined, location: undefined }, true],
  ['the basket', { cart: basket('v2', 'p1') }, false],
  ['the address, which has no quote yet', { quote: undefined, location: locatedAt('a2') }, false],
  ['the house in the same entry', { quote: quotedFor('home, other house') }, false],
  ['the note for the driver', { location: locatedAt('a1', '') }, false],
  ['the method', { method: 'COD' as const }, false],
  ['the part that is paid in cash', { quote: quotedFor('home', 'SHAM_CASH_PRODUCTS_CASH_DELIVERY') }, false],
])('an open payment is for the wanted order unless it differs: %s', (_, changes, isWanted) => {
  const wanted = { cart: basket('v1', 'p1'), quote: quotedFor('home'), location: locatedAt('a1'), ...changes };
  expect(isWantedOrder(paymentAttempt, { method: 'SHAM_CASH', ...wanted }, [partOf('CREATED')])).toBe(isWanted);
});

test.each([
  ['the order of one store was cancelled', ['CREATED', 'CANCELLED'], false],
  ['its time has run out', ['EXPIRED', 'EXPIRED'], true],
])('whether a payment is for the whole basket after %s', (_, statuses, isWanted) => {
  const wanted = { method: 'SHAM_CASH' as const, cart: undefined, quote: undefined, location: undefined };
  expect(isWantedOrder(paymentAttempt, wanted, statuses.map(partOf))).toBe(isWanted);
});
