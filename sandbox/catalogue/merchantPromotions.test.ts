/** @jest-environment node */

import { priceGoods } from '../checkout/checkout.ts';
import { lineAtPresentPrice } from '../checkout/lines.ts';
import { type Json, person } from '../server/inTests.ts';
import { createSandbox } from '../server/sandbox.ts';
import { offersOf } from './offers.ts';

/**
 * The body shared by the tests, for the whole store and without a minimum or time limits. Its
 * couponCode of null does no harm to other benefit types, whose schemas drop the key; the coupon
 * case overrides it.
 */
const campaign = {
  name: 'Weekend',
  description: '',
  appliesTo: 'STORE_WIDE',
  productIds: [],
  categoryIds: [],
  minSubtotal: '0.00',
  startAt: null,
  endAt: null,
  stackingRule: 'DISALLOW',
  couponCode: null,
  isActive: true,
};

/**
 * Prepares a store with round numbers: one dish at 100, a cheaper one at 40 in the same category,
 * no extras and no markup. Offers are created through the merchant's route, but prices are
 * computed directly with the checkout functions.
 */
async function openShop() {
  const sandbox = createSandbox();
  const { world } = sandbox;
  // Offers that the sandbox starts with would change the expected sums.
  world.offers = [];
  const store = world.stores.find(({ id }) => id === 'store-yasmin');
  const [product, cheaper] = store?.products.filter(({ isActive }) => isActive) ?? [];
  if (!store || !product || !cheaper) throw new Error('The store sells too little.');
  Object.assign(product, { priceMinor: 100_00, extras: {} });
  Object.assign(cheaper, { priceMinor: 40_00, extras: {}, categoryId: product.categoryId });
  store.markup = { type: 'FIXED', value: 0 };
  const merchant = await person(sandbox, 'merchant', 'MERCHANT');
  const create = async (terms: Json) => {
    // The version is read anew for each call because every creation renews it; this is what lets a
    // test create several offers in a row.
    const expectedPromotionVersion = store.promotionVersion;
    const answer = await merchant('POST /api/merchant/promotions', { ...campaign, ...terms, expectedPromotionVersion });
    expect(answer.status).toBe(200);
    return answer.body.promotion;
  };
  // Lines are built anew on each call, since an offer on a product can already lower the price in
  // the line. Lines kept from before a create would miss it.
  const price = (pieces: number, cheaperPieces = 0) => {
    const wanted = [
      { productId: product.id, quantity: pieces },
      { productId: cheaper.id, quantity: cheaperPieces },
    ];
    const lines = wanted
      .filter(({ quantity }) => quantity > 0)
      .map((line) => lineAtPresentPrice(store, line, world, 'en'));
    return { ...priceGoods(store, lines, { feeMinor: 50_00 }, world), lines };
  };
  // Gives whole currency units, delivery included: without offers, six pieces cost 6 * 100 + 50 =
  // 650.
  const pays = (pieces = 6, cheaperPieces = 0) => {
    const { goodsMinor, deliveryFeeMinor, discountMinor } = price(pieces, cheaperPieces);
    return (goodsMinor + deliveryFeeMinor - discountMinor) / 100;
  };
  return { world, store, product, merchant, create, price, pays };
}

// Worked sums for the groups: buying two to get one makes two of six pieces free, so 650 - 200 =
// 450; three pairs with half off the second give 650 - 150 = 500; two bundles of three at 250 give
// 500 + 50 = 550. The minimum of 600.01 is just missed by goods worth 600.
test.each([
  [650, 'nothing that has not begun', { type: 'PERCENT', percentOff: 50, startAt: '2999-01-01T00:00:00Z' }],
  [650, 'nothing below the minimum', { type: 'PERCENT', percentOff: 50, minSubtotal: '600.01' }],
  [590, 'a percentage', { type: 'PERCENT', percentOff: 10 }],
  [590, 'a percentage with a code', { type: 'COUPON', percentOff: 10, couponCode: 'A1' }],
  [600, 'an amount', { type: 'FIXED', amountOff: '50.00' }],
  [600, 'the delivery', { type: 'FREE_DELIVERY' }],
  [450, 'the third piece', { type: 'BUY_X_GET_Y', buyQty: 2, getQty: 1 }],
  [500, 'half of the second piece', { type: 'SECOND_ITEM_PERCENT', secondItemPercentOff: 50 }],
  [550, 'a bundle', { type: 'BUNDLE_N_FOR_PRICE', bundleQty: 3, bundlePrice: '250.00' }],
])('six pieces at 100 with a delivery at 50 cost %d after %s, also for their category alone', async (sum, _, terms) => {
  const { create, pays, product, merchant, store } = await openShop();
  const { id, updatedAt } = await create(terms);
  expect(pays()).toBe(sum);

  // The version comes from the store after the creation, as the one sent with it is already
  // outdated.
  const expected = { expectedPromotionVersion: store.promotionVersion, expectedUpdatedAt: updatedAt };
  await merchant(`DELETE /api/merchant/promotions/${id}`, expected);
  expect(pays()).toBe(650);
  // Free delivery ends here; the remaining cases are created again for the category alone and must
  // give the same sum.
  if (terms.type === 'FREE_DELIVERY') return;
  await create({ ...terms, appliesTo: 'CATEGORY', categoryIds: [product.categoryId] });
  expect(pays()).toBe(sum);
});

test('a bundle has its price for plain products, and a larger size costs its difference on top', async () => {
  const { create, product, store, world } = await openShop();
  product.extras = { variants: [{ id: 'large', name: { ar: 'كبير', en: 'Large' }, factor: 3 }] };
  await create({ type: 'BUNDLE_N_FOR_PRICE', bundleQty: 2, bundlePrice: '150.00' });
  const line = lineAtPresentPrice(store, { productId: product.id, quantity: 2, variantId: 'large' }, world, 'en');
  // Two large boxes cost 2 * 300 = 600. The bundle saves only what it saves on plain ones, 200 -
  // 150 = 50, so the customer pays 150 plus twice the difference of 200.
  expect(priceGoods(store, [line], { feeMinor: 0 }, world)).toMatchObject({ goodsMinor: 600_00, discountMinor: 50_00 });
  // A fifth off both boxes is more than the bundle saves on their full price.
  await create({ type: 'PERCENT', percentOff: 20, appliesTo: 'PRODUCT', productIds: [product.id] });
  const reduced = lineAtPresentPrice(store, { productId: product.id, quantity: 2, variantId: 'large' }, world, 'en');
  // The line had to be rebuilt, because the fifth is already inside its price: goodsMinor is 480
  // instead of 600, and discountMinor stays 0.
  expect(priceGoods(store, [reduced], { feeMinor: 0 }, world)).toMatchObject({ goodsMinor: 480_00, discountMinor: 0 });
});

// The two combinable offers take off 20 + 10 = 30. An offer of 25 that stands alone loses against
// them, and one of 80 wins and replaces them: 650 - 80 = 570. Free delivery then takes off another
// 50, although it is marked DISALLOW like the rest of the campaign.
test('only what may be combined is taken off together, and free delivery always', async () => {
  const { create, pays } = await openShop();
  await create({ type: 'FIXED', amountOff: '20.00', stackingRule: 'ALLOW' });
  await create({ type: 'FIXED', amountOff: '10.00', stackingRule: 'ALLOW' });
  expect(pays()).toBe(620);
  await create({ type: 'FIXED', amountOff: '25.00' });
  expect(pays()).toBe(620);
  await create({ type: 'FIXED', amountOff: '80.00' });
  expect(pays()).toBe(570);
  await create({ type: 'FREE_DELIVERY' });
  expect(pays()).toBe(520);
});

// When both may be combined, the second percentage applies to what the first leaves: 100 less 20
// percent is 80, less 10 percent is 72. If either refuses, only the better one counts, which gives
// 80 in both other rows.
test.each([
  ['ALLOW', 'ALLOW', 20, 10, 72],
  ['ALLOW', 'DISALLOW', 20, 10, 80],
  ['DISALLOW', 'ALLOW', 10, 20, 80],
])(
  'a dish whose price is reduced (%s) and an offer on the basket (%s): %d and %d percent',
  async (one, other, inPrice, onBasket, sum) => {
    const { create, product, price, pays } = await openShop();
    const ofDish = { appliesTo: 'PRODUCT', productIds: [product.id] };
    await create({ type: 'PERCENT', percentOff: inPrice, stackingRule: one, ...ofDish });
    await create({ type: 'PERCENT', percentOff: onBasket, stackingRule: other });
    expect(pays(1)).toBe(sum + 50);
    // What is not reduced has the offer on the basket in any case.
    expect(pays(1, 1) - pays(1)).toBe(40 - (40 * onBasket) / 100);
    // However the saving is split, the goods and the reduction in their prices must add up to the
    // full 100 + 40.
    const { goodsMinor, reductionMinor } = price(1, 1);
    expect(goodsMinor + reductionMinor).toBe(140_00);
  },
);

// Two pieces at 100 and one at 40 make 240. The free third piece is the cheapest and saves 40, the
// pair of dear pieces saves half of 100, and the bundle saves 240 - 200 = 40.
test.each([
  [{ type: 'BUY_X_GET_Y', buyQty: 2, getQty: 1 }, 40],
  [{ type: 'SECOND_ITEM_PERCENT', secondItemPercentOff: 50 }, 50],
  [{ type: 'BUNDLE_N_FOR_PRICE', bundleQty: 3, bundlePrice: '200.00' }, 40],
])(
  'pieces of different dishes count together, and one more never costs more than its price: %j',
  async (terms, saved) => {
    const { create, pays } = await openShop();
    await create(terms);
    expect(pays(2, 1)).toBe(240 + 50 - saved);
    for (const [pieces, more] of [
      [3, 0],
      [3, 1],
      [4, 2],
    ] as const) {
      // Guards the grouping of pieces. With three at 100 and one of them free, the goods cost 200;
      // if an added piece at 40 became the free one instead, they would cost 300.
      expect(pays(pieces, more + 1) - pays(pieces, more)).toBeLessThanOrEqual(40);
    }
  },
);

test.each(['PRODUCT', 'STORE_WIDE'])(
  'a store earns with an offer what it would earn without the operator’s markup: %s',
  async (appliesTo) => {
    const { create, store, product, price, pays } = await openShop();
    await create({
      type: 'PERCENT',
      percentOff: 25,
      appliesTo,
      productIds: appliesTo === 'PRODUCT' ? [product.id] : [],
    });
    const earned = () => {
      const { goodsMinor, discountMinor, markupMinor } = price(2);
      return (goodsMinor - discountMinor - markupMinor) / 100;
    };
    // Two pieces at 100 less a quarter leave 150. With a markup of 20 percent they sell at 240, or
    // 180 after the offer, so the markup must count as 30, a fifth of the reduced 150. Counting it
    // on the full price would give 40 and leave the store only 140.
    expect(earned()).toBe(150);
    store.markup = { type: 'PERCENTAGE', value: 20 };
    expect(pays(2)).toBe(180 + 50);
    expect(earned()).toBe(150);
  },
);

test('an offer whose products have all been deleted is not shown to customers', async () => {
  const { world, create, store, product } = await openShop();
  await create({ type: 'BUY_X_GET_Y', buyQty: 2, getQty: 1, appliesTo: 'PRODUCT', productIds: [product.id] });
  expect(offersOf(world, store)).toHaveLength(1);
  // Only the product is removed; the offer stays in world.offers with an id that no longer
  // matches, and offersOf has to leave it out.
  store.products = store.products.filter((other) => other !== product);
  expect(offersOf(world, store)).toEqual([]);
});
