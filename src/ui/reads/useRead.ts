import {
  type InfiniteData,
  type QueryKey,
  type UseInfiniteQueryOptions,
  type UseQueryOptions,
  useInfiniteQuery,
  useQuery,
} from '@tanstack/react-query';
import { use } from 'react';
import { IsSeenContext } from '@/core/isSeen';
import { atPace, type Pace } from '@/core/polling';

/**
 * A query for what a screen shows. It is read again by itself whenever its screen comes into view and at its
 * `refetchInterval`. Hidden screens read nothing. A read with a `staleTime` is left alone for that long.
 */
export function useRead<Answer, Shown = Answer, Key extends QueryKey = QueryKey>(
  options: UseQueryOptions<Answer, Error, Shown, Key>,
) {
  return useQuery(useWhileSeen(options));
}

/**
 * `useRead` for a list that grows by a page at a time. `isError` speaks of the list itself: when only the next page could
 * not be read, `isFetchNextPageError` says so, and the rows on view stay as they are.
 */
export function useReadInPages<Page, Shown = InfiniteData<Page>, Key extends QueryKey = QueryKey, Start = unknown>(
  options: UseInfiniteQueryOptions<Page, Error, Shown, Key, Start>,
) {
  const pages = useInfiniteQuery(useWhileSeen(options));
  // Not a copy: that would read every field, and the screen would be drawn again whenever any of them changes.
  return new Proxy(pages, {
    get: (all, field) => (field === 'isError' ? all.isLoadingError || all.isRefetchError : Reflect.get(all, field)),
  });
}

function useWhileSeen<Options extends Pace & { enabled?: unknown }>(options: Options): Options {
  const isSeen = use(IsSeenContext);
  return { ...options, enabled: isSeen && options.enabled, refetchInterval: atPace(options) };
}
