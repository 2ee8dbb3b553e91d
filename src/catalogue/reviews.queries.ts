import { skipToken, useInfiniteQuery, useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { useAuth } from '@/core/auth/AuthProvider';
import { requireUser } from '@/core/session/oneCommand';
import type { MobileSession } from '@/core/session/record';
import { settle } from '@/core/settle';
import { mergeRatingsPages, type OrderReviewState, type RatingsPage, type ReviewSubmission, reviewOf } from './reviews';
import {
  getDriverRatings,
  getMerchantRatings,
  getOrderReviewState,
  getPublicDriverRatings,
  getPublicMerchantRatings,
  submitOrderReview,
} from './reviews.api';

export const reviewKeys = {
  order: (orderId: string) => ['reviews', 'order', orderId],
  driver: ['reviews', 'driver', 'me'],
  merchant: ['reviews', 'merchant', 'me'],
  publicDriver: (driverId: string) => ['reviews', 'driver', driverId],
  publicMerchant: (storeId: string) => ['reviews', 'merchant', storeId],
};

export function useOrderReviewState(orderId: string) {
  const { user } = useAuth();
  return useQuery({
    queryKey: reviewKeys.order(orderId),
    queryFn: user && orderId ? () => getOrderReviewState(user, orderId) : skipToken,
  });
}

/** Ends when everything that shows the review has been read again. */
export function useSubmitOrderReview(orderId: string) {
  const { user } = useAuth();
  const cache = useQueryClient();
  return useMutation({
    mutationFn: async (submission: ReviewSubmission) => {
      const session = requireUser(user);
      const { targetType, targetId, rating } = submission;
      return settle({
        record: `review ${orderId} ${targetType} ${targetId}`,
        wish: submission,
        before: cache.getQueryData<OrderReviewState>(reviewKeys.order(orderId)),
        send: async (before) => {
          await submitOrderReview(session, orderId, submission);
          return before;
        },
        read: () => getOrderReviewState(session, orderId),
        isDone: (now, before) =>
          now !== undefined &&
          reviewOf(now, submission)?.rating === rating &&
          !(before && reviewOf(before, submission)),
      });
    },
    onSuccess: (_, { targetType, targetId }) => {
      const targetKeys =
        targetType === 'DRIVER'
          ? [reviewKeys.publicDriver(targetId), reviewKeys.driver]
          : [reviewKeys.publicMerchant(targetId), reviewKeys.merchant];
      const changed = [reviewKeys.order(orderId), ...targetKeys, ['orders']];
      return Promise.all(changed.map((queryKey) => cache.invalidateQueries({ queryKey })));
    },
    // It may have been refused because the person has rated on another phone.
    onError: () => void cache.invalidateQueries({ queryKey: reviewKeys.order(orderId) }),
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

function usePagedRatings(
  queryKey: string[],
  readPage: (session: MobileSession, page: number) => Promise<RatingsPage>,
  enabled = true,
) {
  const { user } = useAuth();
  return useInfiniteQuery({
    queryKey,
    queryFn: user && enabled ? ({ pageParam }) => readPage(user, pageParam) : skipToken,
    initialPageParam: 1,
    getNextPageParam: ({ pagination }) => (pagination.hasMore ? pagination.page + 1 : undefined),
    select: ({ pages }) => mergeRatingsPages(pages),
  });
}
