/*
 * Runs the customer's query hooks against a sandbox server and checks both what they return and
 * which requests arrive there. Before each test a sandbox is connected, English is stored as the
 * language and a customer signs in; afterwards the shared query cache is cleared, so that no
 * answer carries over into the next test. The hooks learn who is signed in from the mocked
 * useAuth, so signInAs can change the role in the middle of a test. The tests use world in two
 * ways: they edit its data to change later answers, and they read its log of received requests.
 */
import { act, waitFor } from '@testing-library/react-native';
import { useStores } from '@/catalogue/stores.queries';
import { useCustomerSavedLocation } from '@/checkout/addresses.queries';
import { useCustomerBackendCart } from '@/checkout/cart.queries';
import type { AuthContextValue } from '@/core/auth/AuthProvider';
import { queryClient } from '@/core/queryCache';
import type { MobileRole } from '@/core/session/record';
import { storage } from '@/platform/storage';
import { renderReads } from '@/testing/renderReads';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../sandbox/server/faults';
import { connectSandbox } from '../../sandbox/server/inTests';
import type { World } from '../../sandbox/server/world';
import { useCustomerMarketplaceCategories } from './categories/categories.queries';
import {
  useCustomerDeals,
  useCustomerNotifications,
  useMarkAllCustomerNotificationsRead,
  useMarkCustomerNotificationRead,
} from './home.queries';

/**
 * Jest lifts the mock below above the imports, and accepts this outside variable only because its
 * name begins with "mock". It is read when useAuth is called, so a later assignment takes effect.
 */
let mockAuth: Partial<AuthContextValue>;
let world: World;

jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => mockAuth }));

async function signInAs(role: MobileRole) {
  mockAuth = { user: await signIn(role) };
}

beforeEach(async () => {
  ({ world } = connectSandbox());
  await storage.write('@nolto_sy_language', 'en');
  await signInAs('customer');
});

afterEach(() => {
  // Undone here rather than at the end of the test that fakes the timers, so that a failing test
  // does not leave them faked for the next one.
  jest.useRealTimers();
  queryClient.clear();
});

test('the unread count follows what the customer has read', async () => {
  const { result } = await renderReads(() => ({
    unread: useCustomerNotifications().data?.filter(({ readAt }) => readAt === null),
    markRead: useMarkCustomerNotificationRead().mutateAsync,
    markAllRead: useMarkAllCustomerNotificationsRead().mutateAsync,
  }));
  // At least two unread entries are needed. With one, marking the first would already empty the
  // list and the last step would prove nothing.
  await waitFor(() => expect(result.current.unread?.length).toBeGreaterThan(1));
  const [first, ...others] = result.current.unread ?? [];

  await act(() => result.current.markRead(first?.id ?? ''));
  // No waitFor is needed: the mutation ends only after its onSuccess has read the notifications
  // again.
  expect(result.current.unread).toEqual(others);
  await act(() => result.current.markAllRead());
  expect(result.current.unread).toEqual([]);
});

test('a poll redraws only what has changed', async () => {
  const { result } = await renderReads(() => {
    const { data: stores } = useStores();
    const { data: offers } = useCustomerDeals();
    const { data: categories } = useCustomerMarketplaceCategories();
    return { stores, offers, isComplete: [stores, offers, categories].every(Boolean) };
  });
  await waitFor(() => expect(result.current.isComplete).toBe(true));
  const { stores = [], offers } = result.current;

  await act(() => queryClient.refetchQueries());
  // Compared by identity, because an equal but new object would still cause a redraw. The query
  // library keeps the old object when a new answer has the same content.
  expect([result.current.stores === stores, result.current.offers === offers]).toEqual([true, true]);

  // A store without offers, so that its name appears in the list of stores only.
  const store = world.stores.find(({ id }) => !offers?.deals.some(({ merchantId }) => merchantId === id));
  if (store) store.name = { ar: 'اسم جديد', en: 'A new name' };
  await act(() => queryClient.refetchQueries());

  await waitFor(() => expect(result.current.stores).not.toBe(stores));
  // Unchanged records keep their identity inside a changed list, so includes filters them out and
  // only the renamed store is left.
  const changed = result.current.stores?.filter((record) => !stores.includes(record));
  expect(changed).toMatchObject([{ id: store?.id, name: 'A new name' }]);
  expect(result.current.offers).toBe(offers);
});

test('an id from outside leads to no other call', async () => {
  const { result } = await renderReads(() => useMarkCustomerNotificationRead().mutateAsync);
  // Put into the path as it is, this id would turn
  // /api/customer/notifications/../orders/7/cancel?/read into a call to
  // /api/customer/orders/7/cancel.
  await act(() => expect(result.current('../orders/7/cancel?')).rejects.toMatchObject({ status: 404 }));
  // The pattern allows a single path segment for the id, so its slashes must have arrived escaped.
  expect(world.received.at(-1)?.path).toMatch(/^\/api\/customer\/notifications\/[^/]+\/read$/);
});

test.each([
  ['basket', '/api/customer/cart', useCustomerBackendCart],
  ['address', '/api/customer/location', useCustomerSavedLocation],
  ['categories', '/api/customer/categories', () => useCustomerMarketplaceCategories(true)],
  ['notifications', '/api/customer/notifications', () => useCustomerNotifications()],
])('after a failure the %s request is made once more, and after an answer never again', async (_, path, read) => {
  await storage.write('@nolto_sy_language', 'ar');
  // Faked before the first render, so that the timers the queries set can be advanced below.
  jest.useFakeTimers();
  planFault(world, { path, kind: 'drop' });
  const { result } = await renderReads<{ isError: boolean; isSuccess: boolean }>(read);
  await waitFor(() => expect(result.current.isError).toBe(true));
  const requests = () => world.received.filter((request) => request.path === path).length;

  await act(() => jest.advanceTimersByTimeAsync(30_000));
  await waitFor(() => expect(result.current.isSuccess).toBe(true));
  // One dropped request and one repeat make two. The further 120 seconds must add neither a retry
  // nor a poll.
  expect(requests()).toBe(2);
  await act(() => jest.advanceTimersByTimeAsync(120_000));
  expect(requests()).toBe(2);
});

test('offers are there for customers only', async () => {
  const read = () => ({
    nearby: useCustomerDeals({ serviceableOnly: true }).data,
    all: useCustomerDeals().data,
  });
  const customer = await renderReads(read);
  // An empty object matches any object but not undefined, so this waits until both reads have an
  // answer.
  await waitFor(() => expect(customer.result.current).toMatchObject({ nearby: {}, all: {} }));
  const { nearby, all } = customer.result.current;
  expect(nearby?.deals.length).toBeLessThan(all?.deals.length ?? 0);

  await signInAs('merchant');
  // Counted after the merchant has signed in, so that only requests made by the hooks could raise
  // the number.
  const sent = world.received.length;
  await renderReads(read);
  expect(world.received).toHaveLength(sent);
});
