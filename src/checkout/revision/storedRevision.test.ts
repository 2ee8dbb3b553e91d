/*
 * Exercises the storage of an order that is being edited: the draft, the product chosen in the
 * store and the request that still waits for an outcome. The cases write through the save
 * functions, or put raw JSON under the storage key, then read back and look at the key itself. A
 * refused draft has to vanish from storage, while a refused request has to stay. The clock is
 * faked, so each age is exact to the millisecond.
 */
import { storage } from '@/platform/storage';
import { readPendingCustomerOrderRevision, savePendingCustomerOrderRevision } from './pendingRevision';
import type { OrderRevisionDraftItem } from './revisionDraft';
import {
  acknowledgeCustomerOrderRevisionProduct,
  clearCustomerOrderRevisionDraft,
  persistCustomerOrderRevisionProduct,
  readCustomerOrderRevisionDraft,
  saveCustomerOrderRevisionDraft,
  saveCustomerOrderRevisionProduct,
} from './storedRevision';

const START = Date.parse('2026-05-01T12:00:00Z');
const owner = { orderId: 'o', userId: 'u', storeId: 's', expectedUpdatedAt: 'v1' };
const item = (key: string): OrderRevisionDraftItem => ({
  key,
  productId: 'p',
  productName: 'Shawarma',
  quantity: 2,
  variantId: null,
  options: [{ groupId: 'g', id: 'a' }],
  addOns: [],
});
const address = {
  address: 'Hamra',
  addressHouseNumber: '14',
  addressLine2: '',
  addressCity: 'Damascus',
  addressRegion: '',
  addressZip: '',
  addressCountry: 'SY',
  addressNotes: '',
};
const draft = { ...owner, items: [item('first')], address };
/**
 * Both keys are spelled out because the module keeps its key functions to itself. A change of the
 * key format there has to be repeated here.
 */
const DRAFT_KEY = 'nolto:customer-order-revision-draft:v1:o';
const PRODUCT_KEY = 'nolto:customer-order-revision-product:v1:o';

beforeEach(async () => {
  jest.useFakeTimers({ now: START });
  // Removes the draft and the chosen product of order `o`, but not the pending request, which lies
  // under a key of its own.
  await clearCustomerOrderRevisionDraft('o');
});
afterEach(() => jest.useRealTimers());

const read = (orderId = 'o', userId = 'u', version = 'v1') => readCustomerOrderRevisionDraft(orderId, userId, version);

test('a draft lasts ten minutes', async () => {
  const saved = await saveCustomerOrderRevisionDraft(draft);
  // The limit is inclusive: an age of 600,000 ms still counts, one more millisecond does not.
  jest.setSystemTime(START + 600_000);
  expect(await read()).toEqual(saved);
  jest.setSystemTime(START + 600_001);
  expect(await read()).toBeNull();
  expect(await storage.read(DRAFT_KEY)).toBeNull();
});

// The reads are wrapped in functions because the table is built before any test runs; each must
// start only after its draft is saved.
test.each([
  ['of another customer', () => read('o', 'other')],
  ['of an older version of the order', () => read('o', 'u', 'v2')],
])('a draft %s is dropped', async (_, readIt) => {
  await saveCustomerOrderRevisionDraft(draft);
  expect(await readIt()).toBeNull();
  expect(await storage.read(DRAFT_KEY)).toBeNull();
});

test('a damaged line is left out, and a draft without lines counts for nothing', async () => {
  const savedAt = new Date(START).toISOString();
  // A blank name is empty once trimmed, and a required text that is empty costs the whole line.
  const damaged = { ...item('damaged'), productName: ' ' };
  // These faults are mended instead: `many` becomes quantity 1, both incomplete options are
  // dropped, `none` becomes an empty list and the numeric variant becomes null.
  const odd = { ...item('odd'), quantity: 'many', options: [null, { groupId: 'g' }], addOns: 'none', variantId: 7 };
  await storage.write(DRAFT_KEY, JSON.stringify({ ...draft, savedAt, items: [damaged, odd, 'x'] }));
  expect((await read())?.items).toEqual([{ ...item('odd'), quantity: 1, options: [] }]);

  // In turn: a list left empty once its only line is dropped, JSON that is no object, and text
  // that is no JSON.
  for (const text of [JSON.stringify({ ...draft, savedAt, items: [damaged] }), '[]', '{']) {
    await storage.write(DRAFT_KEY, text);
    expect(await read()).toBeNull();
    expect(await storage.read(DRAFT_KEY)).toBeNull();
  }
});

test('the product chosen in the store joins the draft once, also when the app ended in between', async () => {
  expect(await persistCustomerOrderRevisionProduct(draft)).toBeNull();
  await saveCustomerOrderRevisionProduct({ ...owner, item: item('chosen') });
  const first = await persistCustomerOrderRevisionProduct(draft);
  expect(first?.draft.items.map(({ key }) => key)).toEqual(['first', 'chosen']);

  // Plays the restart: the draft already holds `chosen`, but the product was never acknowledged.
  // Its key is found among the items, so nothing is appended.
  const again = await persistCustomerOrderRevisionProduct({ ...draft, items: first?.draft.items ?? [] });
  expect(again?.draft.items).toEqual(first?.draft.items);
  if (again) await acknowledgeCustomerOrderRevisionProduct(again.handoff);
  expect(await storage.read(PRODUCT_KEY)).toBeNull();
});

// The clock stands still, so for `v1` both products carry the same `savedAt` and only the item key
// tells them apart. For `v2` the stored record does not match the handoff's version, and
// acknowledging leaves it alone.
test.each(['v1', 'v2'])('a product that was chosen meanwhile for %s of the order is not lost', async (version) => {
  await saveCustomerOrderRevisionProduct({ ...owner, item: item('chosen') });
  const taken = await persistCustomerOrderRevisionProduct(draft);
  const next = { ...owner, expectedUpdatedAt: version };
  await saveCustomerOrderRevisionProduct({ ...next, item: item('next') });
  if (taken) await acknowledgeCustomerOrderRevisionProduct(taken.handoff);
  expect((await persistCustomerOrderRevisionProduct({ ...draft, ...next }))?.handoff.item.key).toBe('next');
});

test('a request without an outcome is read back as it was sent, however old', async () => {
  // The spaces around the address must survive, unlike those in a draft, whose address is trimmed.
  const input = { expectedUpdatedAt: 'v1', items: [], address: ' Hamra ' };
  await savePendingCustomerOrderRevision({ orderId: 'o', idempotencyKey: 'key-0001', input });
  jest.setSystemTime(START + 7 * 24 * 3_600_000);
  expect(await readPendingCustomerOrderRevision('o')).toMatchObject({ idempotencyKey: 'key-0001', input });
});

// Each record has one fault: the key, the order, the blank version or the items.
test.each([
  { orderId: 'o', idempotencyKey: 'short', input: { expectedUpdatedAt: 'v1', items: [] } },
  { orderId: 'other', idempotencyKey: 'key-0001', input: { expectedUpdatedAt: 'v1', items: [] } },
  { orderId: 'o', idempotencyKey: 'key-0001', input: { expectedUpdatedAt: ' ', items: [] } },
  { orderId: 'o', idempotencyKey: 'key-0001', input: { expectedUpdatedAt: 'v1', items: 'two' } },
])('%j is no request, but stays on the device', async (record) => {
  const key = 'nolto:customer-order-revision:v1:o';
  await storage.write(key, JSON.stringify(record));
  expect(await readPendingCustomerOrderRevision('o')).toBeNull();
  expect(await storage.read(key)).not.toBeNull();
});
