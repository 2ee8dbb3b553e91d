/*
 * Translates an infinite query into the reading and paging props of the ratings list, so that the
 * screen needs to know nothing of the query library.
 */
import type { UseInfiniteQueryResult } from '@tanstack/react-query';
import type { RatingsPage } from '../reviews';
import type { RatingsListScreenProps } from './RatingsListScreen';

type ReadState = Pick<RatingsListScreenProps, 'read' | 'hasMore' | 'loadingMore' | 'loadMoreFailed' | 'onLoadMore'>;

/** The props of `RatingsListScreen` that come from its query. */
export function ratingsReadState(query: UseInfiniteQueryResult<RatingsPage | undefined>): ReadState {
  return {
    read: query,
    hasMore: query.hasNextPage,
    loadingMore: query.isFetchingNextPage,
    loadMoreFailed: query.isFetchNextPageError,
    // The wrapper drops any argument of the press, which `fetchNextPage` would otherwise take as
    // its options.
    onLoadMore: () => query.fetchNextPage(),
  };
}
