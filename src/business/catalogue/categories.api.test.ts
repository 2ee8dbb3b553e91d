/*
 * Runs the category calls through the adapter against the sandbox server, as one signed-in
 * merchant. The tests share that server and its records, so each works with category names of its
 * own.
 */
import type { MobileSession } from '@/core/session/record';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { api } from '../adapter';

const { world } = connectSandbox();
const { categories } = api();

let merchant: MobileSession;
beforeAll(async () => {
  merchant = await signIn('merchant', { locale: 'en' });
});

/**
 * Reads the list afresh at each call and sees active categories only, so an archived name is
 * missing from it.
 */
const names = async () => (await categories.list(merchant)).map(({ name }) => name);

test('a category is added, renamed, archived and brought back', async () => {
  // Each step passes on the record that the step before returned. Its updatedAt is the newest, and
  // an older one would be refused as a conflict.
  const added = await categories.create(merchant, 'Salads');
  const renamed = await categories.update(merchant, added, { name: 'Cold salads' });
  expect(await names()).toContain('Cold salads');
  const archived = await categories.update(merchant, renamed, { status: 'ARCHIVED' });
  expect(await names()).not.toContain('Cold salads');
  await categories.update(merchant, archived, { status: 'ACTIVE' });
  expect(await names()).toContain('Cold salads');
});

test('a category that was archived by mistake comes back when its name is added, in whichever language', async () => {
  const added = await categories.create(merchant, 'أرز / Rice');
  // Either half of the bilingual name is enough, whatever its case, but "Rice pudding" is a
  // different name. The record is read again in each round because the round before has changed
  // its updatedAt.
  for (const typed of ['أرز', 'rice', 'أرز / Rice']) {
    const [shown] = (await categories.list(merchant)).filter(({ id }) => id === added.id);
    await categories.update(merchant, shown ?? added, { status: 'ARCHIVED' });
    expect(await categories.create(merchant, 'Rice pudding')).not.toMatchObject({ id: added.id });
    expect(await categories.create(merchant, typed)).toMatchObject({ id: added.id, name: 'أرز / Rice' });
  }
});

test('what a colleague has renamed since is not written over', async () => {
  const seen = await categories.create(merchant, 'Soups');
  await categories.update(merchant, seen, { name: 'Hot soups' });
  // `seen` still carries the time from before the rename, so the second update must fail and leave
  // "Hot soups" standing.
  await expect(categories.update(merchant, seen, { name: 'Mine' })).rejects.toMatchObject({ status: 409 });
  expect(await names()).toContain('Hot soups');
});

const category = { id: 'c1', name: 'Salads', status: 'ACTIVE', updatedAt: '2026-01-05T10:00:00Z' };

// One bad record spoils the whole list. Leaving it out quietly would make a category seem to be
// gone.
test.each([
  [{ catalogVersion: null }],
  [{ catalogVersion: null, categories: [category, { ...category, status: 'GONE' }] }],
  [{ catalogVersion: null, categories: [{ ...category, updatedAt: 'yesterday' }] }],
])('%j is no list', async (body) => {
  // The status is 200, so only the check of the body can make the call fail.
  planFault(world, { path: '/api/merchant/catalog', kind: 'refuse', status: 200, body });
  await expect(categories.list(merchant)).rejects.toThrow();
});
