import { type Query, QueryCache, QueryClient, type UseQueryResult } from '@tanstack/react-query';
import { forgetAnswers } from './answers';
import { latestRead, noteRead, restOf } from './polling';
import { qk } from './queryKeys';

export const queryClient = new QueryClient({
  queryCache: new QueryCache({ onSettled: (_answer, _error, query) => readOnceMore(query) }),
  defaultOptions: {
    queries: {
      // The library calls a query function once for each page of a list, but a persister once for each read.
      persister: noteRead,
      staleTime: restOf,
      refetchOnWindowFocus: false,
      // Whatever has failed is read again as soon as there is a network.
      refetchOnReconnect: ({ state }: Query) => state.status === 'error' && 'always',
      retry: false,
      // The phone's own idea of being online is often wrong, so requests are always tried.
      networkMode: 'always',
    },
    mutations: { retry: false, networkMode: 'always' },
  },
});

/**
 * Keeps reads that are under way. On a slow line, a list that is asked for anew with each message would never arrive.
 * It is read once more afterwards.
 */
const goOn = { cancelRefetch: false };

/** An answer that was asked for before a change does not count as new, also when its screen has been left since. */
function readOnceMore(query: Pick<Query, 'queryKey'>): void {
  const { queryKey } = query;
  if (latestRead(query)?.isOutdated) void queryClient.invalidateQueries({ queryKey, exact: true }, goOn);
}

/** Deletes everything that was read for the last user. */
export function resetSessionQueryCache(): void {
  void queryClient.cancelQueries().catch(() => undefined);
  queryClient.clear();
  forgetAnswers();
}

/**
 * Reads everything again after the same user got a new token. Content stays on view meanwhile. Reads that are under way
 * go on, as they may be waiting for that token.
 */
export function resetSessionQueries(): void {
  void queryClient.invalidateQueries({ fetchStatus: 'idle' });
}

/**
 * Reads everything again after a message from the server, but for what is being decided: a store's switch to another
 * operator, and what a customer is about to order, as her button may wait for these reads. A basket that has been paid
 * is no longer hers to order, so `isBasketPaid` reads it again, too.
 */
export function readAgainAfterMessage(isBasketPaid: boolean): void {
  const queries = queryClient.getQueryCache();
  const isOrdering = queries.findAll({ queryKey: qk.customer.quote(), type: 'active' }).length > 0;
  const order = [qk.customer.cart(), qk.customer.quote(), qk.customer.location()];
  const decided = [qk.merchant.workspace(), ...(isOrdering && !isBasketPaid ? order : [])].flat();
  const records = { predicate: ({ queryKey }: Query) => !decided.includes(String(queryKey[0])) };

  void queryClient.invalidateQueries(records, goOn);
}

/**
 * Whether a read has failed and never succeeded. It stays true while the read is repeated, so that the failure notice
 * does not flicker with every poll.
 */
export function hasFailed({ data, errorUpdateCount }: Pick<UseQueryResult, 'data' | 'errorUpdateCount'>): boolean {
  return data === undefined && errorUpdateCount > 0;
}
