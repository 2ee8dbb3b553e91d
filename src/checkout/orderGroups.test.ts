import { testSession } from '@/testing/testSession';
import { readOrderGroupReceipt, rememberOrderGroupReceipt } from './orderGroups';

const session = testSession();

test('each order of a basket knows its group, and the oldest are forgotten first', async () => {
  await rememberOrderGroupReceipt(session, { id: 'g1', orderIds: ['o1', 'o2', 3] });
  expect(await readOrderGroupReceipt(session, 'o2')).toBe('g1');
  expect(await readOrderGroupReceipt(testSession({ id: 'user-2' }), 'o2')).toBeNull();

  const many = Array.from({ length: 499 }, (_, index) => `later-${index}`);
  await rememberOrderGroupReceipt(session, { id: 'g2', orderIds: ['o2', ...many] });
  expect(await readOrderGroupReceipt(session, 'o1')).toBeNull();
  expect(await readOrderGroupReceipt(session, 'o2')).toBe('g2');
  expect(await readOrderGroupReceipt(session, 'later-498')).toBe('g2');
});
