/*
 * Checks how a status change made through the update hook appears in the two cached reads of an
 * order, the list and the details. Both are rendered together against the sandbox server, and
 * their two results are compared as a pair. Planned faults and held-back reads fix the moment at
 * which each answer arrives, so the states in between can be observed.
 */
import { act, waitFor } from '@testing-library/react-native';
import type { AuthContextValue } from '@/core/auth/AuthProvider';
import { queryClient } from '@/core/queryCache';
import { renderReads } from '@/testing/renderReads';
import { signIn } from '@/testing/signIn';
import { statusOf } from '../../../sandbox/orders/orders';
import { move } from '../../../sandbox/orders/steps';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import { useMerchantOrderDetails, useMerchantOrders } from './merchantOrders.queries';
import { useMerchantUpdateOrderStatus } from './orderStatus.queries';

/**
 * The mocked hook reads this variable at each call, so it must be set before anything renders.
 * Jest lets a hoisted mock factory refer to an outer variable only if its name begins with "mock".
 */
let mockAuth: Partial<AuthContextValue>;

jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => mockAuth }));

// The query client is shared by the tests of this file, so orders cached by one would otherwise
// show up in the next.
afterEach(() => queryClient.clear());

/** An order of the store with this status, as the list and the details show it. */
async function openOrder(status: string) {
  const { world } = connectSandbox();
  mockAuth = { user: await signIn('merchant') };
  const order = world.orders.find((one) => one.storeId === 'store-yasmin' && statusOf(one) === status);
  if (!order) throw new Error(`The store has no order that is ${status}.`);
  const { result } = await renderReads(() => ({
    shown: [useMerchantOrders().data?.find(({ id }) => id === order.id), useMerchantOrderDetails(order.id).data],
    update: useMerchantUpdateOrderStatus(),
  }));
  // Both reads start as undefined. A test that went on earlier could change a status that is not
  // in the cache yet.
  await waitFor(() => expect(result.current.shown).not.toContain(undefined));
  return { world, order, result };
}

test('the list and the details show a new status at once, and the old one again when it is refused', async () => {
  const { world, order, result } = await openOrder('PREPARING');
  const statuses = () => result.current.shown.map((one) => one?.status);
  expect(statuses()).toEqual(['PREPARING', 'PREPARING']);

  // The refusal is held until `letGo` is called, which leaves time to see the new status while the
  // request is still pending.
  const { promise: until, resolve: letGo } = Promise.withResolvers<void>();
  planFault(world, { path: `/api/orders/${order.id}`, method: 'POST', kind: 'refuse', status: 409, until });
  // The expectation is attached before the refusal can arrive, so the rejection never goes
  // unhandled.
  const refused = expect(result.current.update({ orderId: order.id, status: 'READY' })).rejects.toMatchObject({
    status: 409,
  });
  await waitFor(() => expect(statuses()).toEqual(['READY', 'READY']));
  letGo();
  await act(() => refused);
  await waitFor(() => expect(statuses()).toEqual(['PREPARING', 'PREPARING']));

  await act(() => result.current.update({ orderId: order.id, status: 'READY' }));
  // No waiting is needed here: the update resolves only after its success handler has written the
  // status to both caches.
  expect(statuses()).toEqual(['READY', 'READY']);
});

test('an order keeps its dishes when the answer to a step lists none, and does not read as changed by its customer', async () => {
  const { world, order, result } = await openOrder('ACCEPTED');
  const items = result.current.shown[0]?.items;

  const body = { success: true, order: { id: order.id, status: 'PREPARING', items: [] } };
  planFault(world, { path: `/api/orders/${order.id}`, method: 'POST', kind: 'refuse', status: 200, body });
  // The planned answer only claims the new status, so the sandbox order is moved as well. The
  // later read then agrees with it.
  move(world, order, 'PREPARING', 'MERCHANT');
  // With reads held back, the next check sees what the update itself wrote to the cache, not a
  // refreshed order.
  const letGo = holdBack(world, '/api/orders', 'GET');
  await act(() => result.current.update({ orderId: order.id, status: 'PREPARING' }));
  const isWhole = { status: 'PREPARING', items };
  expect(result.current.shown).toMatchObject([isWhole, isWhole]);

  letGo();
  // The time of the last step comes from the server alone, so its arrival shows that the refresh
  // has replaced the cached order.
  const latest = { ...isWhole, updatedAt: order.steps.at(-1)?.at };
  await waitFor(() => expect(result.current.shown).toMatchObject([latest, latest]));
  // This property marks contents that differ from an earlier read. Caching the empty `items` of
  // the answer would have made the refreshed dishes look like such a change.
  for (const shown of result.current.shown) expect(shown).not.toHaveProperty('contentsBefore');
});
