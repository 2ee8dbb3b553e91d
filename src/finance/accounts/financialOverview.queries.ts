import { type QueryKey, queryOptions, skipToken, useQueryClient } from '@tanstack/react-query';
import { call } from '@/core/call';
import { http } from '@/core/http';
import { qk } from '@/core/queryKeys';
import type { MobileRole, MobileSession } from '@/core/session/record';
import { useLastAnswer } from '@/ui/reads/useLastAnswer';
import { useRead } from '@/ui/reads/useRead';
import { useSession } from '@/ui/reads/useSession';
import {
  type FinancialOverviewFilters,
  type FinancialTransaction,
  financialOverviewSchema,
  financialPayoutMethodsSchema,
  financialReportsSchema,
} from './financialOverview';

/** These requests make the server add up a whole account, which takes longer than the usual timeout. */
const TIMEOUT_MS = 45_000;
const TAKE = 100;

/** Roles that have a financial account. */
const accountRoles: MobileRole[] = ['driver', 'merchant', 'tenant'];
export const useAccountOwner = () => useSession(accountRoles);

/** Refreshes every read of the account at once, so that all figures on a page are of the same time. */
export function useReadAccountAgain() {
  const cache = useQueryClient();
  return () => cache.invalidateQueries({ queryKey: qk.finance.account() });
}

/** The signed-in user's account: balances in each currency, and the transactions that match the filters. */
export function useFinancialV2Overview(filters: FinancialOverviewFilters = {}) {
  return useRead(overviewRead(useAccountOwner(), filters));
}

/** The account for a list with pages. The previous page stays on view until the next one has arrived. */
export function useFinancialPage(filters: FinancialOverviewFilters) {
  return useLastAnswer(useRead(overviewRead(useAccountOwner(), filters)));
}

/** Reads the account from an event handler. An answer that came a moment ago is used again. */
export function useReadOverview() {
  const owner = useAccountOwner();
  const cache = useQueryClient();
  return (filters: FinancialOverviewFilters) => cache.fetchQuery(overviewRead(owner, filters));
}

/**
 * One transaction by its id, or null if the account has none. It is usually among the latest 100, which are read first.
 * For an older one, such as from a link, the other pages are searched one by one.
 */
export function useFinancialTransaction(id: string) {
  const overview = useFinancialV2Overview();
  const readOverview = useReadOverview();
  const latest = overview.data?.financialV2;
  const findIn = (transactions: FinancialTransaction[] = []) => transactions.find((one) => one.id === id);
  const found = findIn(latest?.transactions);
  const pages = latest?.pageInfo?.totalPages ?? 1;
  const isOlder = latest !== undefined && !found && pages > 1;

  async function findOlder(): Promise<FinancialTransaction | null> {
    for (let page = 2; page <= pages; page += 1) {
      const { financialV2 } = await readOverview({ page });
      const older = findIn(financialV2.transactions);
      if (older) return older;
    }
    return null;
  }

  const older = useRead({ ...accountRead(useAccountOwner(), ['transaction', id], findOlder), enabled: isOlder });
  if (isOlder) return older;
  return { ...overview, data: latest && (found ?? null) };
}

function overviewRead(owner: MobileSession | null, { take = TAKE, ...filters }: FinancialOverviewFilters) {
  const { currency, status, from, to, search, page } = filters;
  const query = { currency, status, from, to, search, page, take };
  return accountRead(owner, ['overview', query], (user) =>
    http({
      path: '/api/finance/v2/overview',
      query,
      ...call(user),
      timeoutMs: TIMEOUT_MS,
      answer: financialOverviewSchema,
    }),
  );
}

export function useFinancialV2Reports() {
  return useRead(
    accountRead(useAccountOwner(), ['reports'], (user) =>
      http({
        path: '/api/finance/v2/reports',
        ...call(user),
        timeoutMs: TIMEOUT_MS,
        answer: financialReportsSchema,
      }),
    ),
  );
}

/** Types of payout destinations that the signed-in user could connect. */
export function useFinancialPayoutMethods() {
  return useRead(
    accountRead(useAccountOwner(), ['payout-methods'], (user) =>
      http({ path: '/api/finance/v2/payout-methods', ...call(user), answer: financialPayoutMethodsSchema }),
    ),
  );
}

function accountRead<Answer>(
  owner: MobileSession | null,
  key: QueryKey,
  read: (owner: MobileSession) => Promise<Answer>,
) {
  return queryOptions({
    queryKey: [...qk.finance.account(), ...key, owner?.role, owner?.tenantId, owner?.id, owner?.locale],
    queryFn: owner ? () => read(owner) : skipToken,
  });
}
