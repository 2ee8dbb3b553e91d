import { QueryClient } from '@tanstack/react-query';
import { ApiError } from '@/core/apiError';
import type { MobileSession } from '@/core/session/record';
import { advanceMobileSessionRevision } from '@/core/session/revision';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { api } from '../adapter';
import { storeCategoriesObserver, storeCategoriesQueryOptions } from './storeCategoriesQuery';

const { world } = connectSandbox();
const { categories } = api();
const refusal = 'Refresh the catalog and try again.';

let merchant: MobileSession;
let storeId: string;
beforeAll(async () => {
  merchant = await signIn('merchant', { locale: 'en' });
  storeId = merchant.storeId ?? '';
});
beforeEach(() => {
  advanceMobileSessionRevision();
  world.faults.splice(0);
});

const list = () => categories.list(merchant, storeId);
const create = (name: string) => categories.create(merchant, storeId, { name });

test('a category is added, renamed, archived and brought back, each time on a list just read', async () => {
  await expect(create('Salads')).rejects.toThrow(refusal);
  await list();
  const { id } = await create('Salads');
  await expect(create('Soups')).rejects.toThrow(refusal);

  expect(await list()).toContainEqual({ id, name: 'Salads' });
  expect(await categories.update(merchant, id, { name: 'Cold salads' })).toEqual({ id, name: 'Cold salads' });
  await list();
  await categories.update(merchant, id, { status: 'ARCHIVED' });
  expect(await list()).not.toContainEqual({ id, name: 'Cold salads' });
  await categories.update(merchant, id, { status: 'ACTIVE' });
  expect(await list()).toContainEqual({ id, name: 'Cold salads' });
});

test('a colleague’s change, or another session, makes the list that was read worthless', async () => {
  const [first] = await list();
  if (!first) throw new Error('The store has no categories.');
  const store = world.stores.find(({ id }) => id === storeId);
  if (store) store.catalogVersion = crypto.randomUUID();
  await expect(categories.update(merchant, first.id, { name: 'Mine' })).rejects.toMatchObject({ status: 409 });
  expect(await list()).toContainEqual(first);

  advanceMobileSessionRevision();
  await expect(create('Late')).rejects.toThrow(refusal);
});

test('one write runs at a time, and a list that it overtook is not taken', async () => {
  await list();
  const overtaken = list();
  const written = create('Breakfast');
  await expect(create('Breakfast')).rejects.toThrow(refusal);
  await expect(list()).rejects.toThrow(refusal);
  await expect(overtaken).rejects.toThrow(refusal);
  expect(await written).toMatchObject({ name: 'Breakfast' });
  await expect(create('Lunch')).rejects.toThrow(refusal);
});

const category = { id: 'c1', name: 'Salads', status: 'ACTIVE', updatedAt: '2026-01-05T10:00:00Z' };

test.each([
  [{ catalogVersion: 7, categories: [] }],
  [{ catalogVersion: null, categories: [category, { ...category, status: 'GONE' }] }],
  [{ catalogVersion: null, categories: [{ ...category, updatedAt: 'yesterday' }] }],
])('%j is no list', async (body) => {
  planFault(world, { path: '/api/merchant/catalog', kind: 'refuse', status: 200, body });
  await expect(list()).rejects.toThrow(refusal);
});

test('only the store’s own merchant gets this far', async () => {
  const before = world.received.length;
  await expect(categories.list(merchant, 'another')).rejects.toThrow(refusal);
  await expect(categories.list({ ...merchant, role: 'customer' }, storeId)).rejects.toThrow(refusal);
  expect(world.received).toHaveLength(before);
  expect(storeCategoriesObserver({ ...merchant, role: 'customer' }, 'another')).toContain('"another"');
});

test.each([
  [404, 1],
  [500, 2],
])('a read that fails with %i is tried %i times', async (status, tries) => {
  const read = jest.fn().mockRejectedValue(new ApiError('', 'UNKNOWN', status));
  const scope = { observer: 'me', storeId, enabled: true, epoch: 1 };
  const options = { ...storeCategoriesQueryOptions(scope, read), retryDelay: 0 };
  await expect(new QueryClient().fetchQuery(options)).rejects.toMatchObject({ status });
  expect(read).toHaveBeenCalledTimes(tries);
});
