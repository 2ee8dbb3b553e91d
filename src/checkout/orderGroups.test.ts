/*
 * Checks which group is read back for an order, first with sound storage and then with a damaged
 * record, for which the test writes JSON that is cut short straight into storage.
 */
import { storage } from '@/platform/storage';
import { testSession } from '@/testing/testSession';
import { readOrderGroupReceipt, rememberOrderGroupReceipt } from './orderGroups';

const session = testSession();

test('each order of a basket knows its group, and the oldest are forgotten first', async () => {
  await rememberOrderGroupReceipt(session, { id: 'g1', orderIds: ['o1', 'o2', 3] });
  expect(await readOrderGroupReceipt(session, '3')).toBe('g1');
  expect(await readOrderGroupReceipt(testSession({ id: 'user-2' }), 'o2')).toBeNull();

  // The record would now hold 502 orders: 3, o1, o2 and 499 later ones. Only the last 500 are
  // kept, so 3 and o1 drop out, while o2 keeps its old place and takes the new group.
  const many = Array.from({ length: 499 }, (_, index) => `later-${index}`);
  await rememberOrderGroupReceipt(session, { id: 'g2', orderIds: ['o2', ...many] });
  expect(await readOrderGroupReceipt(session, 'o1')).toBeNull();
  expect(await readOrderGroupReceipt(session, 'o2')).toBe('g2');
  expect(await readOrderGroupReceipt(session, 'later-498')).toBe('g2');
});

test('a damaged record is told of once, and new groups are remembered again', async () => {
  const damage = () => storage.write('@nolto_sy_order_groups::user-3', '{"o1":');
  const other = testSession({ id: 'user-3' });
  await damage();
  await expect(readOrderGroupReceipt(other, 'o1')).rejects.toThrow();
  expect(await readOrderGroupReceipt(other, 'o1')).toBeNull();
  // Remembering a group starts from an empty record when the stored one is damaged, and overwrites
  // it.
  await damage();
  await rememberOrderGroupReceipt(other, { id: 'g3', orderIds: ['o3'] });
  expect(await readOrderGroupReceipt(other, 'o3')).toBe('g3');
});
