import { skipToken, useQuery } from '@tanstack/react-query';
import { call } from '@/core/call';
import { http } from '@/core/http';
import { qk } from '@/core/queryKeys';
import type { MobileSession } from '@/core/session/record';
import { useSession } from '@/ui/reads/useSession';
import {
  type FinancialOverviewFilters,
  financialOverviewSchema,
  financialPayoutMethodsSchema,
  financialReportsSchema,
} from './financialOverview';

/** The server adds up a whole account for these. */
const TIMEOUT_MS = 45_000;
const TAKE = 100;

/** The account of the signed-in person: what they have in each currency, and the transactions that were asked for. */
export function useFinancialV2Overview({ take = TAKE, ...filters }: FinancialOverviewFilters = {}) {
  const { currency, status, from, to, search, page } = filters;
  const query = { currency, status, from, to, search, page, take };
  return useAccountRead(['overview', query], (user) =>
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
  return useAccountRead(['reports'], (user) =>
    http({
      path: '/api/finance/v2/reports',
      ...call(user),
      timeoutMs: TIMEOUT_MS,
      answer: financialReportsSchema,
    }),
  );
}

/** Where the signed-in person could have money paid out to. */
export function useFinancialPayoutMethods() {
  return useAccountRead(['payout-methods'], (user) =>
    http({ path: '/api/finance/v2/payout-methods', ...call(user), answer: financialPayoutMethodsSchema }),
  );
}

function useAccountRead<Answer>(key: unknown[], read: (owner: MobileSession) => Promise<Answer>) {
  const owner = useSession(['driver', 'merchant', 'tenant']);
  return useQuery({
    queryKey: [...qk.finance.account(), ...key, owner?.role, owner?.tenantId, owner?.id],
    queryFn: owner ? () => read(owner) : skipToken,
  });
}
