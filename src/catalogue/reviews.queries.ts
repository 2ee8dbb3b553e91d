/*
 * Connects the rating requests to the query cache through hooks for reading an order's review
 * state, submitting a review and paging through ratings. The keys tie them together: a submission
 * names the lists it changes by the same keys under which they are read.
 */
import { skipToken, useQueryClient } from '@tanstack/react-query';
import type { MobileSession } from '@/core/session/record';
import { useCommand } from '@/ui/commands/useCommand';
import { useRead, useReadInPages } from '@/ui/reads/useRead';
import { useSession } from '@/ui/reads/useSession';
import { mergeRatingsPages, type OrderReviewState, type RatingsPage, type ReviewSubmission, reviewOf } from './reviews';
import {
  getDriverRatings,
  getMerchantRatings,
  getOrderReviewState,
  getPublicDriverRatings,
  getPublicMerchantRatings,
  submitOrderReview,
} from './reviews.api';

/**
 * All keys start with 'reviews', so that one prefix reaches every list. In the own lists 'me'
 * takes the place of the id, which keeps them apart from the public ones.
 */
export const reviewKeys = {
  order: (orderId: string) => ['reviews', 'order', orderId],
  driver: ['reviews', 'driver', 'me'],
  merchant: ['reviews', 'merchant', 'me'],
  publicDriver: (driverId: string) => ['reviews', 'driver', driverId],
  publicMerchant: (storeId: string) => ['reviews', 'merchant', storeId],
};

/**
 * Without a session or an order id, `skipToken` keeps the query from running.
 */
export function useOrderReviewState(orderId: string) {
  const user = useSession();
  return useRead({
    queryKey: reviewKeys.order(orderId),
    queryFn: user && orderId ? () => getOrderReviewState(user, orderId) : skipToken,
  });
}

export function useSubmitOrderReview(orderId: string) {
  const cache = useQueryClient();
  return useCommand<ReviewSubmission, OrderReviewState | undefined>({
    // The record names the order and the target, so rating the store and rating the driver of one
    // order are separate commands.
    plan: (session, submission) => ({
      record: `review ${orderId} ${submission.targetType} ${submission.targetId}`,
      intent: submission,
      before: cache.getQueryData<OrderReviewState>(reviewKeys.order(orderId)),
      // The request yields nothing, so the earlier state is passed on unchanged. The new rating
      // shows up only when the state is read again.
      send: async (before) => {
        await submitOrderReview(session, orderId, submission);
        return before;
      },
      // Decides from a fresh read whether the review arrived. It did if the target now has the
      // submitted stars and had no review before: none before and 4 now fits a submission of 4. If
      // a review was already there, it does not count as this one. With no earlier state in the
      // cache, the stars alone decide.
      read: () => getOrderReviewState(session, orderId),
      isDone: (now, before) =>
        now !== undefined &&
        reviewOf(now, submission)?.rating === submission.rating &&
        !(before && reviewOf(before, submission)),
    }),
    // Also read again after a refusal: the customer may have rated on another phone.
    changes: ({ targetType, targetId }) => [
      reviewKeys.order(orderId),
      ...(targetType === 'DRIVER'
        ? [reviewKeys.publicDriver(targetId), reviewKeys.driver]
        : [reviewKeys.publicMerchant(targetId), reviewKeys.merchant]),
      ['orders'],
    ],
  });
}

export function useDriverRatings() {
  return usePagedRatings(reviewKeys.driver, getDriverRatings);
}

export function useMerchantRatings() {
  return usePagedRatings(reviewKeys.merchant, getMerchantRatings);
}

export function usePublicMerchantRatings(storeId: string) {
  return usePagedRatings(
    reviewKeys.publicMerchant(storeId),
    (session, page) => getPublicMerchantRatings(session, storeId, page),
    storeId !== '',
  );
}

export function usePublicDriverRatings(driverId: string) {
  return usePagedRatings(
    reviewKeys.publicDriver(driverId),
    (session, page) => getPublicDriverRatings(session, driverId, page),
    driverId !== '',
  );
}

/**
 * Each list is cached under `queryKey`, so the key has to contain whatever id `readPage` uses.
 * Otherwise two drivers would share one list.
 */
function usePagedRatings(
  queryKey: string[],
  readPage: (session: MobileSession, page: number) => Promise<RatingsPage>,
  enabled = true,
) {
  const user = useSession();
  return useReadInPages({
    queryKey,
    queryFn: user && enabled ? ({ pageParam }) => readPage(user, pageParam) : skipToken,
    initialPageParam: 1,
    // Page 1 with more to come leads to 2. Undefined tells the query that there is no next page,
    // which also removes the "Load more" button.
    getNextPageParam: ({ pagination }) => (pagination.hasMore ? pagination.page + 1 : undefined),
    // Merges for the reader only. The cache keeps the pages separate, and the next page number is
    // taken from the last of them.
    select: ({ pages }) => mergeRatingsPages(pages),
    // One more rating hardly changes what the others say.
    staleTime: 5 * 60_000,
  });
}
