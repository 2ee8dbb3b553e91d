/*
 * Checks which offers count as usable, how their benefit is worded in both languages, and where
 * they lead. Raw records first go through the catalogue's mapping functions, so the tests cover
 * mapping and model together. A fixed time and one minimal valid offer are shared, and each case
 * overrides just the fields it is about.
 */
import { mapCustomerDeals, mapCustomerPromotion } from '@/catalogue/marketplace';
import { plain } from '@/testing/plain';
import {
  activeCustomerOffers,
  customerOfferHeadline,
  customerOfferTarget,
  customerOfferValue,
  offerValueLine,
} from './offerModel';

/**
 * Passed in place of the server clock, so the results do not depend on when the tests run.
 */
const NOW = Date.parse('2026-05-01T12:00:00Z');
/**
 * Has what `isUsable` demands: an id, a title and a merchant. Removing one of them here would hide
 * the offer in nearly every case below.
 */
const offer = { id: 'o', title: 'Lunch', merchantId: 's' };

/**
 * Gives id and title of the offers that remain, in their order, so a test can tell which one
 * stands where.
 */
function shown(featured: Record<string, unknown>[], ...groups: Record<string, unknown>[]) {
  const deals = mapCustomerDeals({ featuredDeals: featured, deals: groups });
  return activeCustomerOffers(deals, NOW).map(({ id, title }) => `${id} ${title}`);
}

// The start belongs to the running time and the end does not: at 12:00:00 an offer that starts
// then is shown, while one that ends then is gone. An end that cannot be read hides the offer
// instead of leaving it open-ended.
test.each([
  ['without dates', {}, true],
  ['that begins now', { startsAt: '2026-05-01T12:00:00Z' }, true],
  ['that begins in a moment', { startsAt: '2026-05-01T12:00:01Z' }, false],
  ['that ends in a moment', { endsAt: '2026-05-01T12:00:01Z' }, true],
  ['that ends now', { endsAt: '2026-05-01T12:00:00Z' }, false],
  ['whose end cannot be read', { endsAt: 'soon' }, false],
  ['with a blank title', { title: '  ' }, false],
  ['without a store', { merchantId: '' }, false],
  ['that was switched off', { isActive: false }, false],
  ['out of range', { isInRange: false }, false],
])('an offer %s: %j', (_, fields, isShown) => {
  expect(shown([{ ...offer, ...fields }])).toHaveLength(isShown ? 1 : 0);
});

// In the first case the featured copy takes the id, so the store's copy is skipped. In the second
// the featured one fails the check and leaves the id free; the store's copy then enters after `b`,
// which changes the order.
test('an offer stands once, where it is featured, unless only the copy of its store is in use', () => {
  const group = { merchantId: 's', promotions: [{ id: 'b', title: 'of the store' }, offer] };
  expect(shown([offer], group)).toEqual(['o Lunch', 'b of the store']);
  expect(shown([{ ...offer, isActive: false }], group)).toEqual(['b of the store', 'o Lunch']);
});

// The whole group is dropped before its promotions are looked at, so their own `isInRange: true`
// cannot bring them back.
test('a store out of range hides its offers, whatever they say themselves', () => {
  expect(shown([], { merchantId: 's', isInRange: false, promotions: [{ ...offer, isInRange: true }] })).toEqual([]);
});

// Amounts are in hundredths: 500_000 reads 5,000. With the sign ل.س in place of the code SYP, the
// sum keeps two decimals and the sign, even in English.
test.each([
  [{ type: 'FREE_DELIVERY' }, 'Free delivery', 'توصيل مجاني'],
  [{ type: 'PERCENT', percentOff: 12.5 }, '12.5% OFF', 'خصم 12.5%'],
  [{ type: 'COUPON', percentOff: 10 }, '10% OFF', 'خصم 10%'],
  [{ type: 'FIXED', amountOffMinor: 500_000, currency: 'SYP' }, '5,000 SYP OFF', 'خصم 5,000 ل.س'],
  [{ type: 'FIXED', amountOffMinor: 500_000, currency: 'ل.س' }, '5,000.00 ل.س OFF', 'خصم 5,000.00 ل.س'],
  [{ type: 'SECOND_ITEM_PERCENT', secondItemPercentOff: 50 }, '50% off the second item', '50% على القطعة الثانية'],
  [{ type: 'BUY_X_GET_Y', buyQty: 2, getQty: 1 }, 'Buy 2 Get 1 Free', 'اشترِ 2 واحصل على 1 مجانًا'],
  [
    { type: 'BUNDLE_N_FOR_PRICE', bundleQty: 3, bundlePriceMinor: 900_000, currency: 'SYP' },
    '3 for 9,000 SYP',
    '3 مقابل 9,000 ل.س',
  ],
])('%j reads %j', (benefit, english, arabic) => {
  const promotion = mapCustomerPromotion({ ...offer, ...benefit });
  expect(plain(customerOfferHeadline(promotion, 'en'))).toBe(english);
  expect(plain(customerOfferHeadline(promotion, 'ar'))).toBe(arabic);
});

// A missing number, a quantity of 0 and an unknown type all yield an empty value, and the headline
// falls back to "Lunch".
test.each([
  { type: 'PERCENT', percentOff: null },
  { type: 'BUY_X_GET_Y', buyQty: 2, getQty: 0 },
  { type: 'SOMETHING_NEW' },
  {},
])('%j does not tell the benefit, so the title does', (benefit) => {
  const promotion = mapCustomerPromotion({ ...offer, ...benefit });
  expect([customerOfferValue(promotion, 'en'), customerOfferHeadline(promotion, 'en')]).toEqual(['', 'Lunch']);
});

// For "buy 2 get 1" the figure is the free part alone; the words before it go into `before`.
test.each([
  [{ type: 'PERCENT', percentOff: 20 }, '20%'],
  [{ type: 'BUY_X_GET_Y', buyQty: 2, getQty: 1 }, '1 مجانًا'],
  [{ type: 'FREE_DELIVERY' }, 'توصيل مجاني'],
])('of %j, "%s" stands out', (benefit, gain) => {
  expect(plain(offerValueLine(mapCustomerPromotion({ ...offer, ...benefit }), 'ar').figure)).toBe(gain);
});

// Without a merchant there is no store to open, hence no route at all.
test('an offer opens its store, or nothing', () => {
  expect(customerOfferTarget(mapCustomerPromotion(offer))?.params).toEqual({ storeId: 's', promotionId: 'o' });
  expect(customerOfferTarget(mapCustomerPromotion({ id: 'o', title: 'Lunch' }))).toBeUndefined();
});
