/** @jest-environment node */
import { type Json, person } from '../server/inTests.ts';
import { createSandbox } from '../server/sandbox.ts';
import { discountOf, priceOf } from './offers.ts';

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

async function openShop() {
  const sandbox = createSandbox();
  const { world } = sandbox;
  world.offers = [];
  const store = world.stores.find(({ id }) => id === 'store-yasmin');
  const product = store?.products.find(({ isActive }) => isActive);
  if (!store || !product) throw new Error('The store sells nothing.');
  product.priceMinor = 100_00;
  store.markup = { type: 'FIXED', value: 0 };
  const merchant = await person(sandbox, 'merchant', 'MERCHANT');
  const create = async (terms: Json) => {
    const expectedPromotionVersion = store.promotionVersion;
    const answer = await merchant('POST /api/merchant/promotions', { ...campaign, ...terms, expectedPromotionVersion });
    expect(answer.status).toBe(200);
    return answer.body.promotion;
  };
  const pays = () => {
    const { priceMinor } = priceOf(product, store, world);
    const lines = [{ productId: product.id, quantity: 6, unitMinor: priceMinor }];
    return (priceMinor * 6 + 50_00 - discountOf(lines, 50_00, store, world).discountMinor) / 100;
  };
  return { store, product, merchant, create, pays };
}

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

  const expected = { expectedPromotionVersion: store.promotionVersion, expectedUpdatedAt: updatedAt };
  await merchant(`DELETE /api/merchant/promotions/${id}`, expected);
  expect(pays()).toBe(650);
  if (terms.type === 'FREE_DELIVERY') return;
  await create({ ...terms, appliesTo: 'CATEGORY', categoryIds: [product.categoryId] });
  expect(pays()).toBe(sum);
});

test('only what may be combined is taken off together', async () => {
  const { create, pays } = await openShop();
  await create({ type: 'FIXED', amountOff: '20.00', stackingRule: 'ALLOW' });
  await create({ type: 'FREE_DELIVERY', stackingRule: 'ALLOW' });
  expect(pays()).toBe(580);
  await create({ type: 'FIXED', amountOff: '60.00' });
  expect(pays()).toBe(580);
  await create({ type: 'FIXED', amountOff: '80.00' });
  expect(pays()).toBe(570);
});
