/*
 * Runs the hooks for orders, eligible drivers and assignment against the sandbox server, and
 * checks both what the server stored and what the app shows. openDispatch prepares the tests that
 * assign a driver: it signs in, picks a ready order and loads its drivers. These tests cover a
 * lost answer and a faster colleague. The table at the end checks on its own which texts pass as
 * an order's version.
 */
import { act, waitFor } from '@testing-library/react-native';
import type { AuthContextValue } from '@/core/auth/AuthProvider';
import { queryClient } from '@/core/queryCache';
import { forgetUnansweredCommands } from '@/core/runCommand';
import { renderReads } from '@/testing/renderReads';
import { signIn } from '@/testing/signIn';
import { statusOf } from '../../../sandbox/orders/orders';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { useTenantOrders } from '../orders/tenantOrders.queries';
import { isTenantDispatchVersion } from './dispatch';
import { useConfirmTenantDispatch, useTenantDispatchSuggestion } from './dispatch.queries';

/**
 * Jest moves jest.mock above the imports and lets its factory use outer variables only if their
 * names start with "mock". The value is read when useAuth is called, so each test can set it after
 * signing in.
 */
let mockAuth: Partial<AuthContextValue>;
jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => mockAuth }));

// Fake timers keep delayed reads from running after the test.
beforeEach(() => jest.useFakeTimers());

// The query cache is shared by the whole module. Left alone, the orders and unanswered commands of
// one test would reach the next.
afterEach(() => {
  jest.useRealTimers();
  queryClient.clear();
  forgetUnansweredCommands();
});

/**
 * The order's id and version are captured once. Each later assign therefore sends the version
 * first seen, even after the order has changed, which the test with the colleague depends on.
 */
async function openDispatch() {
  const { world } = connectSandbox();
  mockAuth = { user: await signIn('tenant') };
  const { result } = await renderReads(() => ({
    ready: useTenantOrders().data?.find(({ status }) => status === 'READY'),
    orders: useTenantOrders().data,
    find: useTenantDispatchSuggestion().mutateAsync,
    assign: useConfirmTenantDispatch().mutateAsync,
  }));
  await waitFor(() => expect(result.current.ready).toBeTruthy());
  // The empty defaults only satisfy the types, because the wait above has already made sure that
  // there is a ready order.
  const { id: orderId = '', updatedAt: expectedUpdatedAt = '' } = result.current.ready ?? {};
  const { candidates } = await act(() => result.current.find({ orderId }));
  const assign = (driverId = '') => result.current.assign({ orderId, driverId, expectedUpdatedAt });
  // Searches by the captured id. After an assignment, result.current.ready would be a different
  // order or none.
  const shown = () => result.current.orders?.find(({ id }) => id === orderId);
  return { world, orderId, drivers: candidates.map(({ id }) => id), assign, shown };
}

test('a driver is sent once when the answer and the look after it are lost', async () => {
  const { world, orderId, drivers, assign, shown } = await openDispatch();
  // The first fault loses the answer to the assignment, the second the read of the order that
  // follows. The app then cannot know the outcome and reports NETWORK.
  planFault(world, { path: `/api/tenant/orders/${orderId}/assign-driver`, kind: 'dropAnswer' });
  planFault(world, { path: `/api/tenant/orders/${orderId}`, method: 'GET', kind: 'drop' });
  await act(() => expect(assign(drivers[0])).rejects.toMatchObject({ code: 'NETWORK' }));
  await act(() => assign(drivers[0]));
  const order = world.orders.find(({ id }) => id === orderId);
  // Counts the steps stored by the server, because the final status alone would look the same
  // after a second assignment.
  expect(order?.steps.filter(({ status }) => status === 'ASSIGNED')).toHaveLength(1);
  await waitFor(() => expect(shown()).toMatchObject({ status: 'ASSIGNED', driverId: drivers[0] }));
});

test('whoever was slower than a colleague hears it, and sees the driver of the colleague', async () => {
  const { world, orderId, drivers, assign, shown } = await openDispatch();
  const [mine, theirs] = drivers;
  await act(() => assign(theirs));
  // Both calls carry the same expectedUpdatedAt. The first one changes the order, so the second is
  // refused with 409.
  await act(() => expect(assign(mine)).rejects.toMatchObject({ status: 409 }));
  await waitFor(() => expect(shown()).toMatchObject({ driverId: theirs }));
  const order = world.orders.find(({ id }) => id === orderId);
  expect(order && [statusOf(order), order.driverId]).toEqual(['ASSIGNED', theirs]);
});

// An offset, a space or missing seconds already fail the pattern. February 30, hour 24 and second
// 60 match it, and are caught only by turning the text into a date and comparing. February 29
// passes because 2024 is a leap year.
test.each([
  ['2024-05-01T10:00:00Z', true],
  ['2024-05-01T10:00:00.123Z', true],
  ['2024-02-29T23:59:59.123456Z', true],
  ['2024-05-01T10:00:00+00:00', false],
  ['2024-05-01 10:00:00Z', false],
  ['2024-05-01T10:00Z', false],
  ['2024-02-30T10:00:00Z', false],
  ['2024-05-01T24:00:00Z', false],
  ['2024-05-01T10:00:60Z', false],
  ['', false],
  [undefined, false],
])('%s names the version of an order: %s', (value, names) => {
  expect(isTenantDispatchVersion(value)).toBe(names);
});
