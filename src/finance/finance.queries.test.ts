/*
 * Runs the finance hooks against the sandbox server, from sign-in to parsed data. Each test first
 * puts a signed-in user into the mocked auth, then renders the hooks and waits for their queries
 * to settle. Tests of failures plan a fault in the sandbox's world before the request that should
 * meet it. The query client is shared by the module, so it is emptied after each test.
 */
import { act, waitFor } from '@testing-library/react-native';
import { sumOf } from '@/core/money';
import { queryClient } from '@/core/queryCache';
import type { MobileSession } from '@/core/session/record';
import { renderReads } from '@/testing/renderReads';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../sandbox/server/faults';
import { connectSandbox } from '../../sandbox/server/inTests';
import type { World } from '../../sandbox/server/world';
import type { FinancialOverviewFilters } from './accounts/financialOverview';
import {
  useFinancialPayoutMethods,
  useFinancialV2Overview,
  useFinancialV2Reports,
} from './accounts/financialOverview.queries';
import { useConfirmMerchantStatement, useDriverFinance, useMerchantFinance } from './statements/roleFinance.queries';

/**
 * Jest lifts jest.mock above the imports and lets its factory refer only to outside variables
 * whose names begin with "mock". The inner arrow function reads the variable at each call of
 * useAuth, so a test can change the user, but must set one before it renders.
 */
let mockAuth: { user: MobileSession | null };
jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => mockAuth }));

let world: World;
beforeEach(() => {
  ({ world } = connectSandbox());
});
// Without this, a later test could be given answers cached for an earlier one, perhaps for another
// role.
afterEach(() => queryClient.clear());

test('a driver’s balances in all states add up to the earnings from deliveries', async () => {
  mockAuth = { user: await signIn('driver') };
  const { result } = await renderReads(() => ({
    account: useFinancialV2Overview({ take: 100 }).data?.financialV2,
    summary: useDriverFinance().data,
  }));
  // The two queries finish in either order, and the expression is truthy only once both have data.
  await waitFor(() => expect(result.current.account && result.current.summary).toBeTruthy());
  const { account, summary } = result.current;
  const [balance] = account?.balances ?? [];
  const { available, pending, inTransfer, paid } = balance ?? {};
  const earned = sumOf(summary?.earnings.map(({ amount }) => amount) ?? []);
  // Rules out a trivial match: with no earnings on one side and no balances on the other, the
  // comparison below would prove nothing.
  expect(earned?.minor).toBeGreaterThan(0n);
  expect(sumOf([available, pending, inTransfer, paid])).toEqual(earned);
});

// Each case pairs filters with a condition on the number of transactions found. The page size must
// be met exactly, three filters must exclude everything, and the search must find something.
test.each<[FinancialOverviewFilters, (found: number) => boolean]>([
  [{ take: 3 }, (found) => found === 3],
  [{ currency: 'USD' }, (found) => found === 0],
  [{ status: 'FAILED' }, (found) => found === 0],
  [{ to: '2020-01-01T00:00:00.000Z' }, (found) => found === 0],
  [{ search: 'ord-26' }, (found) => found > 0],
])('the transactions asked for with %j', async (filters, isRight) => {
  mockAuth = { user: await signIn('tenant') };
  const { result } = await renderReads(() => useFinancialV2Overview(filters));
  await waitFor(() => expect(result.current.data).toBeDefined());
  // NaN fails each of the conditions, even "found === 0", so a missing list cannot pass for an
  // empty one.
  expect(isRight(result.current.data?.financialV2.transactions.length ?? Number.NaN)).toBe(true);
});

test.each([{}, { financialV2: {} }, { financialV2: { balances: [] } }])(
  'the answer %j is a failure, not an empty account',
  async (body) => {
    mockAuth = { user: await signIn('driver') };
    // The status is 200, so the request itself succeeds and the error has to come from reading the
    // body. The third body has balances but no transactions, which is still not enough.
    planFault(world, { path: '/api/finance/v2/overview', kind: 'refuse', status: 200, body });
    const { result } = await renderReads(() => useFinancialV2Overview());
    await waitFor(() => expect(result.current.isError).toBe(true));
  },
);

test('reports and payout methods are read for a store, and not asked for by support, which has no account', async () => {
  // One function for both roles, so that the same two hooks are rendered and only the user
  // differs.
  const read = () => ({ reports: useFinancialV2Reports(), methods: useFinancialPayoutMethods() });
  mockAuth = { user: await signIn('merchant') };
  const { result } = await renderReads(read);
  await waitFor(() => expect(result.current.reports.data?.reports.length).toBeGreaterThan(0));
  await waitFor(() => expect(result.current.methods.data?.destinations.length).toBeGreaterThan(0));

  mockAuth = { user: await signIn('support') };
  const support = await renderReads(read);
  // A query that is switched off stays idle, while one that is loading would be fetching. Missing
  // data alone would not tell these apart.
  expect(support.result.current.reports.fetchStatus).toBe('idle');
  expect(support.result.current.methods.fetchStatus).toBe('idle');
});

test('a store’s confirmation whose answer was lost counts once, and updates every figure on the screen', async () => {
  mockAuth = { user: await signIn('merchant') };
  // The two periods are separate reads of the same statements. Rendering them beside the account
  // shows whether one confirmation refreshes all three.
  const { result } = await renderReads(() => ({
    month: useMerchantFinance({ range: '30d' }),
    year: useMerchantFinance({ range: '1y' }),
    account: useFinancialV2Overview(),
    confirm: useConfirmMerchantStatement().mutateAsync,
  }));
  await waitFor(() => {
    const { month, year, account } = result.current;
    expect(month.data && year.data && account.data).toBeTruthy();
  });
  // Read anew at each call, since result.current changes with every render. A missing amount
  // becomes NaN, with which the last comparison fails.
  const received = () => Number(result.current.account.data?.financialV2.balances[0]?.paid?.minor);
  const before = received();
  const paid = result.current.month.data?.statements.find(({ rawStatus }) => rawStatus.startsWith('MARKED_PAID'));
  // Finds the statement by id in the current data, because the object found before the
  // confirmation keeps its old status.
  const statusIn = (period: 'month' | 'year') =>
    result.current[period].data?.statements.find(({ id }) => id === paid?.id)?.status;

  // Planned only now, after the first reads. The confirmation below must resolve despite the lost
  // answer, as a rejection would fail the test.
  planFault(world, { path: '/api/merchant/settlements', method: 'POST', kind: 'dropAnswer' });
  await act(() => result.current.confirm(paid?.id ?? ''));
  await waitFor(() => expect([statusIn('month'), statusIn('year')]).toEqual(['SETTLED', 'SETTLED']));
  await waitFor(() => expect(received()).toBeGreaterThan(before));
});
