/*
 * Gathers the picture addresses that the sandbox's stores, products and offers refer to and
 * requests each one from the app, expecting a single address to fail.
 */
import { createSandbox } from '../../server/sandbox';
import { imageOf } from '../offers';

// What the icons are called is in question here, and rendering some hundred pictures takes seconds.
jest.mock('@resvg/resvg-js', () => ({ renderAsync: async () => ({ asPng: () => [] }) }));

test('every product, offer and store has a picture, but for the two products without one', async () => {
  const { app, world } = createSandbox();
  const addresses = world.stores.flatMap((store) => [
    `/media/store/${store.id}.png`,
    `/media/logo/${store.id}.png`,
    ...store.products.flatMap(({ images }) => images),
    ...world.offers.filter(({ storeId }) => storeId === store.id).map((offer) => imageOf(offer, store)),
  ]);
  // Products with the same goods share an address, so the Set requests it once and one missing
  // entry can stand for several products.
  const answers = [...new Set(addresses)].map(async (address) => [address, (await app.request(address)).status]);

  const missing = (await Promise.all(answers)).filter(([, status]) => status !== 200);
  expect(missing).toEqual([['/media/goods/grill/cooked-rice+gone.png', 404]]);
});
