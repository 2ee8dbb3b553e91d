import type { UseInfiniteQueryResult } from '@tanstack/react-query';
import type { RatingsPage } from '../reviews';
import type { RatingsListScreenProps } from './RatingsListScreen';

type ReadState = Pick<RatingsListScreenProps, 'read' | 'hasMore' | 'loadingMore' | 'loadMoreFailed' | 'onLoadMore'>;

/** The props of `RatingsListScreen` that come from its query. */
export function ratingsReadState(query: UseInfiniteQueryResult<RatingsPage | undefined>): ReadState {
  const { data, errorUpdateCount, refetch, isRefetchError } = query;
  return {
    // A failed further page does not count as a failure of the list: the reviews on view stay.
    read: { data, errorUpdateCount, refetch, isError: isRefetchError },
    hasMore: query.hasNextPage,
    loadingMore: query.isFetchingNextPage,
    loadMoreFailed: query.isFetchNextPageError,
    onLoadMore: () => query.fetchNextPage(),
  };
}
