/*
 * Runs the customer's marketplace requests against the sandbox server. Some tests compare the
 * answers with each other or with the sandbox's own world; others plan a single made-up answer to
 * see how a malformed or unusual one is read. The planned answers live in the shared world, so
 * they are cleared after each test.
 */
import { signIn } from '@/testing/signIn';
import { planFault } from '../../sandbox/server/faults';
import { connectSandbox } from '../../sandbox/server/inTests';
import {
  getCustomerStoreDetails,
  listCustomerDeals,
  listCustomerMarketplaceCategories,
  listCustomerProductPage,
  listCustomerProducts,
  listCustomerStores,
} from './marketplace.api';

const { world } = connectSandbox();

const signInAs = (account = 'customer') => signIn('customer', { account, locale: 'en' });

/**
 * The fault is of the kind that refuses, but with status 200 the body arrives as a successful
 * answer. It serves one request; the next one to the same path reaches the sandbox again.
 */
const answerOnce = (path: string, body: unknown) => planFault(world, { path, kind: 'refuse', status: 200, body });

// Empties the array in place, since the world keeps using the same one. A plan that a failed test
// did not use up would otherwise answer a request of the next test.
afterEach(() => world.faults.splice(0));

test('stores are found by what the customer looks for', async () => {
  const customer = await signInAs();
  const all = await listCustomerStores(customer);
  expect(all.length).toBeGreaterThan(30);
  expect(await listCustomerStores(customer, { search: ' yasmin ' })).toMatchObject([{ id: 'store-yasmin' }]);

  const featured = await listCustomerStores(customer, { featured: true, availableOnly: true });
  expect(featured.length).toBeGreaterThan(0);
  expect(featured.every(({ isFeatured, outOfRangeReason }) => isFeatured && outOfRangeReason === null)).toBe(true);

  // Empty categories come along in this list, so the first one that has stores is taken. Its count
  // is compared with a list of available stores, because the categories were asked for with the
  // same restriction.
  const [category] = (await listCustomerMarketplaceCategories(customer, true)).filter(({ count }) => count > 0);
  const stores = await listCustomerStores(customer, { availableOnly: true, categoryId: category?.id });
  expect(stores).toHaveLength(category?.count ?? 0);
  // The filter takes the category's id, while the stores carry its key.
  expect(new Set(stores.map(({ storeCategoryId }) => storeCategoryId))).toEqual(new Set([category?.key]));
});

// An empty text means that the answer was read as no stores, "no answer" that it was refused. Null
// counts as no stores, but a record with neither `stores` nor `merchants` is refused. Entries
// without an id are dropped, and the repeated s3 stays once, at its first place.
test.each([
  [{ stores: null, merchants: [{ id: 's1' }] }, 's1'],
  [{ stores: [{ id: 's2' }], merchants: [{ id: 's1' }] }, 's2'],
  [[null, { name: 'without an id' }, { id: 's3' }, { id: 's4' }, { id: 's3' }], 's3,s4'],
  [[], ''],
  [null, ''],
  [{ merchants: null }, ''],
  [{}, 'no answer'],
  [{ stores: {} }, 'no answer'],
  ['oops', 'no answer'],
])('a list of stores sent as %j', async (answer, expected) => {
  const customer = await signInAs();
  answerOnce('/api/customer/stores', answer);
  const read = listCustomerStores(customer).then((stores) => stores.map(({ id }) => id).join());
  expect(await read.catch(() => 'no answer')).toBe(expected);
});

// The planned empty list is used up by the first request, so the store can only come from the
// second. For store-gone both lists are read in vain.
test('a store that the plain list leaves out is looked for in the wider one', async () => {
  const customer = await signInAs();
  answerOnce('/api/customer/stores', []);
  expect(await getCustomerStoreDetails(customer, 'store-yasmin')).toMatchObject({ id: 'store-yasmin' });
  await expect(getCustomerStoreDetails(customer, 'store-gone')).rejects.toThrow('Store not found');
});

test('the pages of a store together hold its products, by category too', async () => {
  const customer = await signInAs();
  const products = await listCustomerProducts(customer, 'store-yasmin');
  const own = world.stores.find(({ id }) => id === 'store-yasmin');
  const first = await listCustomerProductPage(customer, 'store-yasmin', { page: 1, pageSize: 9 });
  expect(first).toMatchObject({ page: 1, pageSize: 9, totalItems: products.length });
  expect(first.items).toEqual(products.slice(0, 9));
  expect(first.categories.map(({ id }) => id)).toEqual(own?.categories.map(({ id }) => id));

  // A page of 100 is large enough to hold the whole category, so it can be compared with the
  // filtered full list.
  const request = { page: 1, pageSize: 100, categoryId: first.categories[0]?.id };
  const { items } = await listCustomerProductPage(customer, 'store-yasmin', request);
  expect(items).toEqual(products.filter(({ categoryId }) => categoryId === request.categoryId));
  expect(items.length).toBeGreaterThan(0);
});

const page = { items: [{ id: 'p1' }], categories: [], page: 1, pageSize: 9, totalItems: 1, totalPages: 1 };

// Each row spoils one thing in a page that would otherwise be accepted. The page of 12 is well
// formed and fails only because 9 were asked for.
test.each([
  ['no page', null],
  ['another size', { ...page, pageSize: 12 }],
  ['a page behind the last', { ...page, page: 3, totalPages: 2 }],
  ['no last page', { ...page, totalPages: 0 }],
  ['no products', { ...page, items: undefined }],
])('a product page with %s is refused in the language of the screen', async (_, answer) => {
  const customer = await signInAs();
  answerOnce('/api/customer/merchants', answer);
  await expect(listCustomerProductPage({ ...customer, locale: 'ar' }, 's1', { page: 1, pageSize: 9 })).rejects.toThrow(
    'تعذر تحميل صفحة المنتجات.',
  );
});

test('a product page may write its numbers as text, and null where there are no categories', async () => {
  const answer = { items: [{ id: 7 }], categories: null, page: '1', pageSize: '9', totalItems: '1', totalPages: '1' };
  answerOnce('/api/customer/merchants', answer);
  const request = { page: 1, pageSize: 9 };
  expect(await listCustomerProductPage(await signInAs(), 's1', request)).toMatchObject({
    ...page,
    items: [{ id: '7' }],
  });
});

// The entry c1 has an id but no name, and is dropped like those without an id. From the name in
// two languages the English half is taken, as the session is in English.
test('only categories with a name can be chosen', async () => {
  const customer = await signInAs();
  const categories = [null, { name: 'no id' }, { id: 'c1' }, { id: 'c2', name: 'خبز / Bread' }];
  answerOnce('/api/customer/merchants', { ...page, categories });
  const answer = await listCustomerProductPage(customer, 's1', { page: 1, pageSize: 9 });
  expect(answer.categories).toEqual([{ id: 'c2', name: 'Bread' }]);
});

test('without an address there are offers to look at, but none that would be delivered', async () => {
  const newcomer = await signInAs('customer-new');
  const [everywhere, here] = await Promise.all([listCustomerDeals(newcomer), listCustomerDeals(newcomer, true)]);
  expect(everywhere.deals.length).toBeGreaterThan(0);
  expect(here.deals).toEqual([]);
  // A customer who has an address gets offers with the same restriction, so the empty list above
  // is due to the missing address.
  expect((await listCustomerDeals(await signInAs(), true)).deals.length).toBeGreaterThan(0);
});

// Put into the path as it is, this id would climb out of the merchants' part and start a query.
// The last request received shows that it did not.
test('an id from a link stays one id', async () => {
  const customer = await signInAs();
  await expect(listCustomerProducts(customer, '../orders?')).rejects.toMatchObject({ code: 'NOT_FOUND' });
  expect(world.received.at(-1)?.path).toContain('/api/customer/merchants/');
});
