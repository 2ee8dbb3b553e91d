import {
  MutationCache,
  type Query,
  QueryCache,
  QueryClient,
  type QueryClientConfig,
  type UseQueryResult,
} from '@tanstack/react-query';
import { forgetAnswers } from './answers';
import { timed, withPace } from './polling';

/** Nothing is read again by itself: a screen polls, or makes stale what its command has changed. */
const settings = {
  queryCache: new QueryCache(),
  mutationCache: new MutationCache(),
  defaultOptions: {
    queries: {
      persister: timed,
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
} satisfies QueryClientConfig;

export const queryClient = withPace(new QueryClient(settings), true);

/** The same records, for a screen that nobody sees. It shows them as they are, but does not poll. */
export const unseenQueryClient = withPace(new QueryClient(settings), false);

/** Somebody else is signed in, or nobody: nothing of the last person may stay. */
export function resetSessionQueryCache(): void {
  void queryClient.cancelQueries().catch(() => undefined);
  queryClient.clear();
  forgetAnswers();
}

/**
 * The same person has a new token: every read is done again, and what is on view stays until its answer arrives. A read
 * under way goes on, as it may have been waiting for that token.
 */
export function resetSessionQueries(): void {
  void queryClient.invalidateQueries({}, { cancelRefetch: false });
}

/**
 * A `refetchInterval` for what is read only once: after a failure it is read again until the first answer since. Otherwise
 * one lost request would show a full basket as empty for as long as the screen lives.
 */
export function untilFirstAnswer({ state }: Pick<Query, 'state'>): number | false {
  return state.status === 'error' && 30_000;
}

/**
 * Nothing is known, and a first try has failed. It stays so while the read is tried again, or a card would change its
 * face with every poll of a server that is down.
 */
export function hasFailed({ data, errorUpdateCount }: Pick<UseQueryResult, 'data' | 'errorUpdateCount'>): boolean {
  return data === undefined && errorUpdateCount > 0;
}
