/*
 * Runs the merchant's product and store calls through the API adapter against a sandbox server.
 * One merchant session serves nearly all tests, and what a test writes stays in the sandbox world
 * for the next. Several tests compare the length of `world.received` before and after a call, to
 * prove which requests were sent or that none were. Planned faults replace single server answers
 * and are cleared after each test.
 */
import { isAnswerMissing } from '@/core/apiError';
import type { MobileSession } from '@/core/session/record';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, person } from '../../../sandbox/server/inTests';
import { api } from '../adapter';

const sandbox = connectSandbox();
const { world } = sandbox;
const { products, stores } = api();

let merchant: MobileSession;
beforeAll(async () => {
  merchant = await signIn('merchant', { locale: 'en' });
});
afterEach(() => {
  world.faults.splice(0);
  jest.restoreAllMocks();
});

const input = { name: 'Fattoush', price: 12.5, categoryId: '', imageUrl: '', isActive: true };
const refusal = 'Refresh the catalog, review the product, and try again.';
const find = async (id: string) => (await products.list(merchant)).find((product) => product.id === id);

test('a product is added, changed and removed with its exact price', async () => {
  const added = await products.create(merchant, input);
  expect(await find(added.id)).toEqual(added);
  expect(added).toMatchObject({ name: 'Fattoush', price: 12.5, priceCents: 1250, storeId: merchant.storeId });

  // Zero is a valid price: the check before sending refuses only negative and non-finite numbers.
  const free = await products.update(merchant, added.id, { ...input, price: 0, expectedUpdatedAt: added.updatedAt });
  expect(free).toMatchObject({ id: added.id, price: 0 });

  // The update renewed the product's time, so the deletion has to name that of `free`; the one in
  // `added` would be refused.
  await products.delete(merchant, added.id, free.updatedAt);
  expect(await find(added.id)).toBeUndefined();
});

test('what a colleague has changed since is neither written over nor deleted', async () => {
  const [seen] = await products.list(merchant);
  if (!seen) throw new Error('The store has no products.');
  const change = (price: number) =>
    products.update(merchant, seen.id, { ...input, price, expectedUpdatedAt: seen.updatedAt });
  await change(80);

  const before = world.received.length;
  await expect(change(99)).rejects.toThrow(refusal);
  await expect(products.delete(merchant, seen.id, seen.updatedAt)).rejects.toThrow(refusal);
  // Each refused write reads the catalogue and stops there, because isAsSeen finds another
  // `updatedAt`. No PATCH or DELETE leaves the app.
  expect(world.received.slice(before).map(({ method }) => method)).toEqual(['GET', 'GET']);
  expect(await find(seen.id)).toMatchObject({ price: 80 });
});

test('a product that the server knows by a number is changed like any other', async () => {
  const catalog = (await (await person(sandbox, 'merchant', 'MERCHANT'))('GET /api/merchant/products')).body;
  const [product] = catalog.products;
  // isAsSeen compares ids strictly with the text '7', so the number must have become text by the
  // time the catalogue is read.
  product.id = 7;
  const answerWith = (method: string, body: object) =>
    planFault(world, { path: '/api/merchant/products', method, kind: 'refuse', status: 200, body });
  answerWith('GET', catalog);
  answerWith('PATCH', { ok: true, catalogVersion: catalog.catalogVersion, product });
  const change = { ...input, expectedUpdatedAt: product.updatedAt };
  expect(await products.update(merchant, '7', change)).toMatchObject({ id: '7', name: product.name });
});

// A creation names no seen product, so only the catalogue version can tell the two apart:
// whichever is stored first makes the other's version outdated. The outcomes are sorted because
// either may win.
test('of two writes at the same moment one wins', async () => {
  const outcomes = await Promise.allSettled([products.create(merchant, input), products.create(merchant, input)]);
  expect(outcomes.map(({ status }) => status).sort()).toEqual(['fulfilled', 'rejected']);
});

test.each([-1, Number.NaN, Number.POSITIVE_INFINITY])('a price of %d is not sent', async (price) => {
  const before = world.received.length;
  await expect(products.create(merchant, { ...input, price })).rejects.toThrow(refusal);
  // The price is checked before the catalogue is fetched, so not even the GET is sent.
  expect(world.received).toHaveLength(before);
});

// `ok: 1` fails the strict comparison with true. The second body passes that check, but its
// product cannot be read. Both errors lack a status, which marks the outcome as unknown rather
// than refused.
test.each([{ ok: 1 }, { ok: true, product: {} }])('%j leaves open whether the product was stored', async (body) => {
  planFault(world, { path: '/api/merchant/products', method: 'POST', kind: 'refuse', status: 200, body });
  const failure = await products.create(merchant, input).catch((error: Error) => error);
  expect(failure).toHaveProperty('message', refusal);
  expect(isAnswerMissing(failure)).toBe(true);
});

test('the store keeps the preparation time that the merchant chose', async () => {
  const time = { defaultPrepMinMinutes: 15, defaultPrepMaxMinutes: 25 };
  expect(await stores.update(merchant, time)).toMatchObject({ id: merchant.storeId, ...time });
  expect(await stores.details(merchant)).toMatchObject({ id: merchant.storeId, isOpen: true, ...time });

  // Unusable values fall away instead of failing the call: a null `isOpen` reads as closed, a
  // preparation time sent as text is left out, and the id is the one asked for.
  const merchantRecord = { isOpen: null, defaultPrepMinMinutes: '15' };
  planFault(world, { path: '/api/merchant/store', kind: 'refuse', status: 200, body: { merchant: merchantRecord } });
  expect(await stores.details(merchant, 's9')).toEqual({ id: 's9', name: 'Store', isOpen: false });
});

test('other roles have no catalogue, and nothing is sent', async () => {
  const customer = await signIn('customer', { locale: 'en' });
  // Counted after the sign-in, whose own requests would otherwise spoil the comparison.
  const before = world.received.length;
  await expect(products.list(customer)).rejects.toThrow('realAdapter.products.list not implemented for this role');
  // Creating is refused by the role check in mutateMerchantProduct, hence the merchant's sentence
  // instead of the adapter's.
  await expect(products.create(customer, input)).rejects.toThrow(refusal);
  await expect(stores.details(customer)).rejects.toThrow('realAdapter.stores.details not implemented for this role');
  expect(world.received).toHaveLength(before);
});
