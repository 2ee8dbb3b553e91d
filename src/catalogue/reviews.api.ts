/*
 * Sends the requests for ratings: the review state of an order, a new review, and pages of ratings
 * for drivers, merchants and customers. The page reads differ only in their path and its values,
 * and share the rest through `pageOf`.
 */
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import {
  type OrderReviewState,
  orderReviewStateSchema,
  type RatingsPage,
  type ReviewSubmission,
  ratingsPageSchema,
} from './reviews';

/**
 * Has to be the same for all pages of a list, since a page number only marks a fixed place if the
 * size does not change.
 */
const PAGE_SIZE = 20;

export async function getOrderReviewState(session: MobileSession, orderId: string): Promise<OrderReviewState> {
  return http({
    path: '/api/customer/orders/{orderId}/review',
    values: { orderId },
    ...call(session),
    answer: orderReviewStateSchema,
  });
}

/**
 * Resolves without a value, so a caller that needs the new state has to read it with
 * `getOrderReviewState`.
 */
export async function submitOrderReview(
  session: MobileSession,
  orderId: string,
  submission: ReviewSubmission,
): Promise<void> {
  await http({
    method: 'POST',
    path: '/api/customer/orders/{orderId}/review',
    values: { orderId },
    ...call(session),
    body: submission,
  });
}

export async function getDriverRatings(session: MobileSession, page = 1): Promise<RatingsPage> {
  return http({ path: '/api/driver/ratings', ...pageOf(session, page) });
}

export async function getMerchantRatings(session: MobileSession, page = 1): Promise<RatingsPage> {
  return http({ path: '/api/merchant/ratings', ...pageOf(session, page) });
}

export async function getPublicMerchantRatings(
  session: MobileSession,
  storeId: string,
  page = 1,
): Promise<RatingsPage> {
  return http({ path: '/api/customer/merchants/{storeId}/reviews', values: { storeId }, ...pageOf(session, page) });
}

export async function getPublicDriverRatings(session: MobileSession, driverId: string, page = 1): Promise<RatingsPage> {
  return http({ path: '/api/customer/drivers/{driverId}/reviews', values: { driverId }, ...pageOf(session, page) });
}

/**
 * Pages count from 1, the default of the functions above. The schema for the answer is included,
 * so each page read gets the same one.
 */
function pageOf(session: MobileSession, page: number) {
  return {
    query: { page, pageSize: PAGE_SIZE },
    ...call(session),
    answer: ratingsPageSchema,
  };
}
