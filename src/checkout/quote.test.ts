/*
 * Checks how a server answer becomes a quote, and what the app then concludes from it: whether an
 * order may be placed, whether the wallet can pay, when the prices run out and what to say when
 * the total is missing. Most cases start from one complete answer and change a single part, so a
 * failing case points at the rule it breaks.
 */
import { pounds } from '@/testing/amounts';
import {
  checkoutQuoteDeadline,
  hasCurrentCustomerCheckoutQuote,
  incompleteCustomerPricingMessage,
  normalizeCheckoutQuote,
  originalShamCashReady,
} from './quote';

const NOW = Date.parse('2026-05-01T10:00:00Z');
const later = '2026-05-01T10:05:00Z';
/**
 * The amounts fit together: 10,000 by wallet plus 0 in cash make 10,000, which is also the total
 * in the answer below.
 */
const offer = {
  available: true,
  sandbox: false,
  livePaymentAvailable: true,
  allowedModes: ['FULL_SHAM_CASH'],
  selectedMode: 'FULL_SHAM_CASH',
  currency: 'SYP',
  electronicMinor: 10_000,
  cashMinor: 0,
  totalMinor: 10_000,
  quoteToken: 'wallet-quote',
  requestBinding: 'binding',
  quoteExpiresAt: later,
  reason: null,
};
/**
 * The method id is in lower case with spaces around it, so the wallet cases also depend on its
 * being trimmed and put in capitals.
 */
const answer = {
  success: true,
  checkoutAvailable: true,
  confirmAvailable: true,
  pricing: { total: 100, totalMinor: 10_000, pricingComplete: true, currency: 'SYP' },
  deliveryQuoteToken: 'delivery-quote',
  deliveryRouteQuote: { routeStatus: 'ROAD_ROUTE', totalMinor: 500, expiresAt: later },
  paymentMethods: { methods: [{ methodId: ' sham_cash ', available: true, configured: true }, { methodId: 'CARD' }] },
  shamCash: offer,
};
/**
 * Replaces whole top-level parts, so a case that changes one nested field has to spread the rest
 * of that part itself.
 */
const quoteWith = (changes: object) => normalizeCheckoutQuote({ ...answer, ...changes });

// Without a route no token is needed, but a priced route needs both a token and an expiry after
// NOW; one that equals NOW is already over. The text 'true' does not open a store, since only the
// boolean counts.
test.each([
  ['the answer as it stands', {}, true],
  ['no route to price', { deliveryRouteQuote: null, deliveryQuoteToken: null }, true],
  ['a delivery price without its token', { deliveryQuoteToken: '' }, false],
  [
    'a delivery price that ran out',
    { deliveryRouteQuote: { ...answer.deliveryRouteQuote, expiresAt: '2026-05-01T10:00:00Z' } },
    false,
  ],
  ['a total that is not final', { pricing: { ...answer.pricing, pricingComplete: false } }, false],
  ['a total that is no number', { pricing: { pricingComplete: true, total: 'soon' } }, false],
  ['a store that has closed', { checkoutAvailable: 'true' }, false],
])('whether an order may be placed: %s', (_, changes, isCurrent) => {
  expect(hasCurrentCustomerCheckoutQuote(quoteWith(changes), NOW)).toBe(isCurrent);
});

// The wallet has to cover the quote's total exactly, in the same currency: an offer of 10,000
// fails against 10,100. A method that does not say it is configured counts as not configured.
test.each([
  ['the offer as it stands', {}, true],
  ['a total that the offer does not cover', { pricing: { ...answer.pricing, totalMinor: 10_100 } }, false],
  ['another currency', { pricing: { ...answer.pricing, currency: 'USD' } }, false],
  ['no wallet for this order', { paymentMethods: { methods: [{ methodId: 'SHAM_CASH', available: true }] } }, false],
  ['parts that do not make the total', { shamCash: { ...offer, cashMinor: 1 } }, false],
  ['an offer that leaves something out', { shamCash: { ...offer, quoteToken: undefined } }, false],
  ['an offer that is withdrawn', { shamCash: { ...offer, available: false } }, false],
])('payment by wallet, %s', (_, changes, isReady) => {
  expect(originalShamCashReady(quoteWith(changes), NOW)).toBe(isReady);
  // At the very moment of expiry even the complete offer is no longer good.
  expect(originalShamCashReady(quoteWith(changes), Date.parse(later))).toBe(false);
});

test('the first price to run out ends the quote', () => {
  const sooner = '2026-05-01T10:01:00Z';
  expect(checkoutQuoteDeadline(quoteWith({ shamCash: { ...offer, quoteExpiresAt: sooner } }))).toBe(Date.parse(sooner));
  expect(checkoutQuoteDeadline(quoteWith({ shamCash: null }))).toBe(Date.parse(later));
  // With neither price there is no deadline, and so no timer for a renewal.
  expect(checkoutQuoteDeadline(quoteWith({ shamCash: null, deliveryRouteQuote: null }))).toBeUndefined();
});

test('an answer that leaves out most of it still shows what it says', () => {
  const quote = normalizeCheckoutQuote({
    confirmAvailable: true,
    items: [{ product_id: 'p1', qty: '3', unit_price: 2, freeQuantity: 4, paidQuantity: '2.000' }, null],
    paymentMethods: { online: { available: true } },
  });
  // The count of 4 is the 3 of the first line plus 1 for the empty one. Payment on delivery
  // follows confirmAvailable when the server does not mention it, while online payment stays off
  // even though the answer offers it.
  expect(quote).toMatchObject({
    success: true,
    cart: { itemCount: 4 },
    pricing: { subtotal: undefined, deliveryFee: undefined, total: undefined, pricingComplete: false },
    deliveryAddress: null,
    paymentMethods: { cod: { available: true }, online: { available: false } },
  });
  // The line total is worked out as 2 times 3. Four free pieces out of three cannot be right, so
  // that number is dropped.
  expect(quote.items[0]).toMatchObject({
    cartItemId: 'p1',
    lineTotal: pounds(6),
    freeQuantity: undefined,
    paidQuantity: 2,
  });
  expect(quote.items[1]).toMatchObject({ productId: 'quote_item_1', productName: 'Item 2', quantity: 1 });
});

// A fee or tax of zero is a known amount; only undefined counts as missing.
test.each([
  [undefined, undefined, /^Delivery fees and tax/],
  [pounds(0), undefined, /^Tax/],
  [undefined, pounds(0), /^Delivery pricing/],
  [pounds(0), pounds(0), /^The final order total/],
])('with a delivery fee of %p and a tax of %p the person reads what is missing', (deliveryFee, tax, sentence) => {
  expect(incompleteCustomerPricingMessage({ pricingComplete: false, deliveryFee, tax }, 'en')).toMatch(sentence);
  expect(incompleteCustomerPricingMessage({ pricingComplete: true, deliveryFee, tax }, 'en')).toBeNull();
});
