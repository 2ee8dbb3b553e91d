import type { UseInfiniteQueryResult } from '@tanstack/react-query';
import type { RatingsPage } from '../reviews';
import type { RatingsListScreenProps } from './RatingsListScreen';

type ReadState = Pick<RatingsListScreenProps, 'read' | 'hasMore' | 'loadingMore' | 'loadMoreFailed' | 'onLoadMore'>;

/** What the page of ratings wants to know of the query behind it. */
export function ratingsReadState(query: UseInfiniteQueryResult<RatingsPage | undefined>): ReadState {
  const { data, errorUpdateCount, refetch, isRefetchError } = query;
  return {
    // A further page that did not come takes nothing from those on view.
    read: { data, errorUpdateCount, refetch, isError: isRefetchError },
    hasMore: query.hasNextPage,
    loadingMore: query.isFetchingNextPage,
    loadMoreFailed: query.isFetchNextPageError,
    onLoadMore: () => query.fetchNextPage(),
  };
}
