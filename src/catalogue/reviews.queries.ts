import { skipToken, useInfiniteQuery, useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { isAnswerMissing } from '@/core/apiError';
import { useAuth } from '@/core/auth/AuthProvider';
import { requireUser } from '@/core/session/oneCommand';
import type { MobileSession } from '@/core/session/record';
import { mergeRatingsPages, type RatingsPage, type ReviewSubmission, reviewOf } from './reviews';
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
    mutationFn: async (submission: ReviewSubmission) => submitOnce(requireUser(user), orderId, submission),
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

/** An answer that was lost leaves it open whether the review has arrived; the reviews of the order tell. */
async function submitOnce(session: MobileSession, orderId: string, submission: ReviewSubmission): Promise<void> {
  try {
    await submitOrderReview(session, orderId, submission);
  } catch (failure) {
    if (!isAnswerMissing(failure)) throw failure;
    const state = await getOrderReviewState(session, orderId).catch(() => undefined);
    if (!state || !reviewOf(state, submission)) throw failure;
  }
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
