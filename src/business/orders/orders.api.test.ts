/*
 * Runs the order requests against the sandbox server and compares the answers with the server's
 * own state in `world`. All tests share that state and the one connection. `planFault` changes how
 * a coming request is answered, which lets a test lose, delay or replace an answer. The tests
 * cover a store's steps, the reading of lists, a session renewed during a command, and the roles
 * that have no orders here.
 */
import { createAuthState } from '@/core/auth/authState';
import { pounds } from '@/testing/amounts';
import { PASSWORD } from '../../../sandbox/accounts/accounts';
import { shares } from '../../../sandbox/orders/orders';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { api } from '../adapter';

const { world } = connectSandbox();
const { orders } = api();

const signIn = (name: string, role = name) =>
  api().auth.login({ email: `${name}@devid.example`, password: PASSWORD, role, locale: 'en', deviceId: 'phone' });

// Empties the list in place, so that a fault that no request used up cannot hit the next test.
afterEach(() => world.faults.splice(0));

test('an order goes through the store, and each step counts once', async () => {
  const merchant = await signIn('merchant');
  const waiting = (await orders.list(merchant)).find(({ storeDecisionState }) => storeDecisionState === 'PENDING');
  const placed = world.orders.find(({ id }) => id === waiting?.id);
  if (!waiting || !placed) throw new Error('No order waits for the store.');
  // The sandbox counts in hundredths: a total of 1250 is expected as `pounds(12.5)`.
  expect(waiting).toMatchObject({ total: pounds(shares(placed).total / 100) });
  const move = (status: 'ACCEPTED' | 'PREPARING' | 'READY') => orders.updateStatus(merchant, waiting.id, status);

  // Both calls start before either has an answer, like a double tap. Both have to succeed, while
  // the server's order may hold only one ACCEPTED step.
  const answers = await Promise.all([move('ACCEPTED'), move('ACCEPTED')]);
  expect(answers).toMatchObject([{ status: 'ACCEPTED' }, { status: 'ACCEPTED' }]);
  expect(placed.steps.filter(({ status }) => status === 'ACCEPTED')).toHaveLength(1);
  expect(await move('PREPARING')).toMatchObject({ id: waiting.id, status: 'PREPARING', total: waiting.total });

  // The answer to the POST gets lost, so the caller cannot learn from it whether the step was
  // taken. The move must still end in READY, with a single READY step on the server.
  planFault(world, { path: '/api/orders', method: 'POST', kind: 'dropAnswer' });
  expect(await move('READY')).toMatchObject({ status: 'READY' });
  expect(placed.steps.filter(({ status }) => status === 'READY')).toHaveLength(1);
});

test('a finished order is read once, also when others move on, and a damaged one takes no other with it', async () => {
  const merchant = await signIn('merchant');
  const finished = { id: 'o1', status: 'DELIVERED', updatedAt: '2026-05-01T10:00:00Z', paymentStatus: 'PAID' };
  // With status 200, the planned fault serves `body` as a normal answer, so the list is read from
  // exactly these entries.
  const readList = (...body: unknown[]) => {
    planFault(world, { path: '/api/orders', method: 'GET', kind: 'refuse', status: 200, body });
    return orders.list(merchant);
  };
  const [first] = await readList(finished);
  const [next, ...others] = await readList(finished, null, { status: 'READY' }, { id: 'o2', status: 'READY' });
  // `toBe` asks for the same object and not an equal one: the unchanged finished order is not
  // mapped again. Of the other entries, null and the one without an id are dropped, which leaves
  // `o2`.
  expect(next).toBe(first);
  expect(others.map(({ id }) => id)).toEqual(['o2']);
  // A refund does not change the order's `updatedAt`.
  expect(await readList({ ...finished, paymentStatus: 'REFUNDED' })).toMatchObject([{ paymentStatus: 'REFUNDED' }]);
});

test('a step that the server took is not reported as failed because the session is renewed', async () => {
  const auth = createAuthState();
  const stop = auth.start();
  const merchant = await auth.login('merchant@devid.example', PASSWORD, 'merchant');
  const waiting = (await orders.list(merchant)).find(({ storeDecisionState }) => storeDecisionState === 'PENDING');
  planFault(world, { path: '/api/orders', method: 'POST', kind: 'slow', delayMs: 20 });
  planFault(world, { path: '/api/orders', method: 'GET', kind: 'slow', delayMs: 50 });
  // Deliberately not awaited: the profile has to be refreshed while the delayed step is still
  // under way.
  const accepted = orders.updateStatus(merchant, waiting?.id ?? '', 'ACCEPTED');
  await auth.refreshProfile();
  await expect(accepted).resolves.toMatchObject({ status: 'ACCEPTED' });
  stop();
});

test('an order that the store let pass is missed, not waiting', async () => {
  const merchant = await signIn('merchant');
  const body = [{ id: 'o1', status: 'CREATED', storeDecisionState: 'TIMEOUT' }];
  planFault(world, { path: '/api/orders', kind: 'refuse', status: 200, body });
  expect(await orders.list(merchant)).toMatchObject([{ id: 'o1', status: 'MISSED' }]);
});

test("another store's order is not found", async () => {
  // A merchant's details are looked up in the merchant's own list, so an id that is not in it
  // fails with this message.
  await expect(orders.details(await signIn('merchant'), 'another')).rejects.toThrow('Order not found');
});

test('other roles have no orders here, and nothing is sent', async () => {
  const tenant = await signIn('tenant');
  // Counted after the sign-in, which sends a request of its own. The three refused calls must
  // leave the number as it is.
  const before = world.received.length;
  await expect(orders.list(tenant)).rejects.toThrow('realAdapter.orders.list not implemented yet');
  await expect(orders.details(tenant, 'o1')).rejects.toThrow('realAdapter.orders.details not implemented yet');
  await expect(orders.updateStatus(tenant, 'o1', 'READY')).rejects.toThrow(
    'realAdapter.orders.updateStatus not implemented yet',
  );
  expect(world.received).toHaveLength(before);
});
