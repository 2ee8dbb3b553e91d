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

/** Nothing is read again by itself: screens poll, and commands invalidate what they change. */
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
      // The phone's own idea of being online is often wrong, so requests are always tried.
      networkMode: 'always',
    },
    mutations: { retry: false, networkMode: 'always' },
  },
} satisfies QueryClientConfig;

export const queryClient = withPace(new QueryClient(settings), true);

/** The client of hidden screens: it shares all records with `queryClient`, but does not poll. */
export const unseenQueryClient = withPace(new QueryClient(settings), false);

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
  void queryClient.invalidateQueries({}, { cancelRefetch: false });
}

/**
 * A `refetchInterval` for reads without polling: after a failure they are repeated until one succeeds. Otherwise one
 * lost request would show a full basket as empty for as long as the screen exists.
 */
export function untilFirstAnswer({ state }: Pick<Query, 'state'>): number | false {
  return state.status === 'error' && 30_000;
}

/**
 * Whether a read has failed and never succeeded. It stays true while the read is repeated, so that the failure notice
 * does not flicker with every poll.
 */
export function hasFailed({ data, errorUpdateCount }: Pick<UseQueryResult, 'data' | 'errorUpdateCount'>): boolean {
  return data === undefined && errorUpdateCount > 0;
}
