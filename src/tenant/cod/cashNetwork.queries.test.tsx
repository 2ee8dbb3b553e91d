/*
 * Runs the hooks of the cash network against the sandbox server, with the app's own query cache
 * and a tenant who signs in once for all tests. One test follows a handover PIN through the cached
 * reads and commands until no trace of it is left. The other loses an answer and checks that the
 * next change is stopped before it is sent.
 */
import { act, waitFor } from '@testing-library/react-native';
import type { AuthContextValue } from '@/core/auth/AuthProvider';
import { queryClient, resetSessionQueryCache } from '@/core/queryCache';
import { renderReads } from '@/testing/renderReads';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { useChangeCodNetwork, useCodNetwork, useCreatedBatch, useUnconfirmedChange } from './cashNetwork.queries';

/**
 * Jest moves `jest.mock` above this declaration and lets its factory use outer variables only if
 * their names begin with `mock`. The value is read at each render, after `beforeAll` has set it.
 */
let mockAuth: Partial<AuthContextValue>;

jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => mockAuth }));

const { world } = connectSandbox();

beforeAll(async () => {
  mockAuth = { user: await signIn('tenant') };
});
// Kept values never expire, so a leftover unconfirmed change would block the changes of a later
// test.
afterEach(resetSessionQueryCache);

/** The state of all cached reads and commands, as text. */
function remembered(): string {
  const reads = queryClient.getQueryCache().getAll();
  const commands = queryClient.getMutationCache().getAll();
  const states = [...reads, ...commands].map(({ state }) => state);
  // JSON has no bigint and would throw on the amounts, so 1250n is written as "1250".
  return JSON.stringify(states, (_, value) => (typeof value === 'bigint' ? String(value) : value));
}

const render = () =>
  renderReads(() => ({
    network: useCodNetwork(),
    created: useCreatedBatch(),
    unconfirmed: useUnconfirmedChange(),
    cash: useChangeCodNetwork(),
  }));

test('a handover code is remembered until it was passed on, and not after it was typed in', async () => {
  const { result } = await render();
  await waitFor(() => expect(result.current.network.data).toBeDefined());
  const driverId = result.current.network.data?.custodyOrders.find(({ held }) => held.minor > 0n)?.driverId ?? '';
  const body = { driverId, currencyCode: 'SYP', cashPointId: 'point-office' } as const;
  await act(() => result.current.cash.change({ kind: 'batch-create', body }));
  await waitFor(() => expect(result.current.created.value).not.toBeNull());
  const { batch, handoverPin: pin } = result.current.created.value ?? {};
  if (!batch || !pin) throw new Error('There is no batch.');
  // Proves that the search can find the PIN at all. Otherwise the last check could pass for the
  // wrong reason.
  expect(remembered()).toContain(pin);

  await act(() => result.current.created.keep(null));
  const actualMinor = Number(batch.expected.minor);
  await act(() => result.current.cash.change({ kind: 'receive', id: batch.id, body: { actualMinor, pin } }));
  // `reset` only lets go of the command. Its state, with the PIN, leaves the cache a little later.
  await waitFor(() => expect(remembered()).not.toContain(pin), { timeout: 3000 });
});

test('after a lost answer nothing goes out before somebody has looked', async () => {
  const { result } = await render();
  await waitFor(() => expect(result.current.network.data).toBeDefined());
  const point = result.current.network.data?.cashPoints[0];
  if (!point) throw new Error('There is no point.');
  // A function, so that the second call uses the newest render, whose `change` knows of the
  // unconfirmed one.
  const change = () =>
    result.current.cash.change({
      kind: 'point-edit',
      id: point.id,
      body: { active: false, expectedUpdatedAt: point.updatedAt },
    });
  planFault(world, { path: '/api/tenant/cod/cash-points', kind: 'dropAnswer' });
  await act(() => expect(change()).rejects.toThrow());
  await waitFor(() => expect(result.current.unconfirmed.value).not.toBeNull());
  const sent = () => world.received.filter(({ method }) => method === 'PATCH').length;
  const before = sent();
  // A rejection alone could also come from the server, so the PATCH requests that arrived there
  // are counted.
  await act(() => expect(change()).rejects.toThrow());
  expect(sent()).toBe(before);
});
