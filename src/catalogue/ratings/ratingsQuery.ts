import type { UseInfiniteQueryResult } from '@tanstack/react-query';
import type { RatingsPage } from '../reviews';
import type { RatingsListScreenProps } from './RatingsListScreen';

type ReadState = Pick<
  RatingsListScreenProps,
  'data' | 'loading' | 'refreshing' | 'error' | 'onRefresh' | 'hasMore' | 'loadingMore' | 'onLoadMore'
>;

/** What the page of ratings wants to know of the query behind it. */
export function ratingsReadState(query: UseInfiniteQueryResult<RatingsPage | undefined>): ReadState {
  return {
    data: query.data,
    loading: query.isLoading,
    refreshing: query.isRefetching,
    error: query.error,
    onRefresh: query.refetch,
    hasMore: query.hasNextPage,
    loadingMore: query.isFetchingNextPage,
    onLoadMore: () => query.fetchNextPage(),
  };
}
