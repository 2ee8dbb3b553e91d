/*
 * Tests for the schema that reads the server's promotion snapshot, and for the step from a read
 * promotion to the form. One complete answer serves as the base, and small builders swap single
 * fields of its only promotion or only product. The first two tests follow an accepted answer
 * through `parse` and `toForm`. The table then breaks one rule per row and expects the whole
 * answer to be refused.
 */
import type { JsonRecord } from '@/core/coercion';
import { type MerchantPromotionSnapshotRecord, merchantPromotionSnapshotSchema } from './promotion';
import { toForm } from './promotionForm';

// A server may write the time of its own place.
const at = '2026-05-01T13:00:00+03:00';
/**
 * Must itself be valid, since a broken row proves something only if its one change causes the
 * refusal. The product is priced in USD although the answer is in SYP, which the schema accepts.
 */
const answer: MerchantPromotionSnapshotRecord = {
  generatedAt: at,
  promotionVersion: null,
  currencyCode: 'SYP',
  promotions: [
    {
      id: 'p1',
      name: 'Basket',
      description: '',
      type: 'FIXED',
      appliesTo: 'STORE_WIDE',
      currencyCode: 'SYP',
      amountOffMinor: 300,
      amountOffDecimal: '3.00',
      minSubtotalMinor: 0,
      minSubtotalDecimal: '0.00',
      productIds: [],
      categoryIds: [],
      startAt: null,
      endAt: at,
      stackingRule: 'ALLOW',
      couponCode: null,
      isActive: true,
      createdAt: at,
      updatedAt: at,
      imageUrl: '/media/1.png',
    },
  ],
  catalog: {
    products: [
      {
        id: 'a',
        name: 'Tea',
        categoryId: null,
        categoryName: '',
        isActive: true,
        updatedAt: at,
        priceMinor: 150,
        priceDecimal: '1.50',
        currencyCode: 'USD',
      },
    ],
    categories: [],
  },
};

/**
 * Replaces the whole list with one changed copy, so `answer` stays untouched for the other tests.
 */
const withPromotion = (changes: JsonRecord) => ({ ...answer, promotions: [{ ...answer.promotions[0], ...changes }] });
const withProduct = (changes: JsonRecord) => ({
  ...answer,
  catalog: { ...answer.catalog, products: [{ ...answer.catalog.products[0], ...changes }] },
});

test('an amount that comes twice is read once, and a picture is saved back as it came', () => {
  const [promotion] = merchantPromotionSnapshotSchema.parse(answer).promotions;
  expect(promotion).toMatchObject({ amountOff: { minor: 300n, currency: 'SYP' }, minSubtotal: { minor: 0n } });
  expect(toForm(promotion, undefined).imageUrl).toBe('/media/1.png');
});

test('an offer without a picture is read, also if the server writes null for all that it lacks', () => {
  const missing = { imageUrl: null, percentOff: null, buyQty: null, bundlePriceMinor: null, bundlePriceDecimal: null };
  const [promotion] = merchantPromotionSnapshotSchema.parse(withPromotion(missing)).promotions;
  // The amount '3.00' loses its zero decimals on the way into the form and becomes '3'.
  expect(toForm(promotion, undefined)).toMatchObject({ imageUrl: '', percentOff: '', amountOff: '3' });
});

// In the row about the end, `at` is 10:00:00 UTC, so the start lies one millisecond after it.
test.each<[string, object]>([
  ['an amount that says two things', withPromotion({ amountOffDecimal: '30.00' })],
  ['an amount that only comes once', withPromotion({ amountOffDecimal: undefined })],
  ['a value of another type', withPromotion({ percentOff: 10 })],
  ['a type without its value', withPromotion({ type: 'PERCENT' })],
  ['a coupon without a code', withPromotion({ type: 'COUPON', percentOff: 10 })],
  ['products of a promotion for the whole store', withPromotion({ productIds: ['a'] })],
  ['an end before the beginning', withPromotion({ startAt: '2026-05-01T10:00:00.001Z' })],
  ['the same promotion twice', { ...answer, promotions: [...answer.promotions, ...answer.promotions] }],
  ['a price in a currency that the market does not use', withProduct({ currencyCode: 'EUR' })],
])('%s makes the answer none', (_, broken) => {
  expect(merchantPromotionSnapshotSchema.safeParse(broken).success).toBe(false);
});
