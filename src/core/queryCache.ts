import { type Query, QueryClient, type UseQueryResult } from '@tanstack/react-query';

/** Nothing is read again by itself: a screen polls, or makes stale what its command has changed. */
export const queryClient = new QueryClient({
  defaultOptions: {
    queries: {
      staleTime: Number.POSITIVE_INFINITY,
      refetchInterval: false,
      refetchOnWindowFocus: false,
      refetchOnReconnect: false,
      retry: false,
      // The phone's own idea of being online is often wrong; the request itself tells.
      networkMode: 'always',
    },
    mutations: { retry: false, networkMode: 'always' },
  },
});

/** Somebody else is signed in, or nobody: nothing of the last person may stay. */
export function resetSessionQueryCache(): void {
  cancelReads();
  queryClient.clear();
}

/** The same person has a new token: every read is done again, and what is on view stays until its answer arrives. */
export function resetSessionQueries(): void {
  cancelReads();
  void queryClient.invalidateQueries();
}

function cancelReads(): void {
  void queryClient.cancelQueries().catch(() => undefined);
}

/**
 * A `refetchInterval` for what is read only once: after a failure it is read again until a first answer has come.
 * Otherwise one lost request would show a full basket as empty for as long as the screen lives.
 */
export function untilFirstAnswer({ state }: Pick<Query, 'state'>): number | false {
  return state.status === 'error' && state.data === undefined && 30_000;
}

/**
 * Nothing is known, and a first try has failed. It stays so while the read is tried again, or a card would change its
 * face with every poll of a server that is down.
 */
export function hasFailed({ data, errorUpdateCount }: Pick<UseQueryResult, 'data' | 'errorUpdateCount'>): boolean {
  return data === undefined && errorUpdateCount > 0;
}
