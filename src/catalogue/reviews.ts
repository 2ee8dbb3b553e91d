import { z } from 'zod';
import { optionalNumber } from '@/core/coercion';
import { figure, optionalText, textId } from '@/core/fields';
import { optionalList } from '@/core/listOf';

export const orderReviewStateSchema = z.object({
  /** Whether the order has been delivered and can still be rated. */
  eligible: z.boolean(),
  stores: optionalList(z.object({ id: z.string(), name: z.string().catch('') })),
  driver: z.object({ id: z.string() }).nullish(),
  /** The customer's ratings for this order so far, also of what is rated elsewhere, such as a dish. */
  reviews: optionalList(
    z.object({ targetType: z.string(), targetId: z.string(), rating: z.number(), comment: z.string().nullish() }),
  ),
});
export type OrderReviewState = z.infer<typeof orderReviewStateSchema>;

export type ReviewSubmission = {
  targetType: 'DRIVER' | 'MERCHANT';
  targetId: string;
  /** One to five stars. */
  rating: number;
  comment?: string;
};

/** The customer's rating of a store or driver, if the server has one. */
export function reviewOf({ reviews }: OrderReviewState, target: Pick<ReviewSubmission, 'targetType' | 'targetId'>) {
  return reviews.find(({ targetType, targetId }) => targetType === target.targetType && targetId === target.targetId);
}

const ratingSummarySchema = z.object({
  average: z.unknown().transform(optionalNumber).optional(),
  count: figure,
  /** Number of reviews by their number of stars. */
  distribution: z.record(z.string(), figure).catch({}),
});
export type RatingSummary = z.infer<typeof ratingSummarySchema>;

const ratingReviewSchema = z.object({
  id: textId,
  rating: z.number(),
  reviewerName: z.string().catch(''),
  comment: z.string().nullish(),
  /** Empty for a review whose date the server does not know. */
  createdAt: z.string().catch(''),
  orderReference: optionalText.optional(),
});
export type RatingReview = z.infer<typeof ratingReviewSchema>;

export const ratingsPageSchema = z.object({
  summary: ratingSummarySchema.catch({ count: 0, distribution: {} }),
  reviews: optionalList(ratingReviewSchema),
  pagination: z.object({ page: z.number(), hasMore: z.boolean() }),
  driver: z.object({ name: z.string().catch('') }).nullish(),
});
export type RatingsPage = z.infer<typeof ratingsPageSchema>;

/** Joins the pages read so far: the summary of the first, the reviews of all. */
export function mergeRatingsPages(pages: RatingsPage[]): RatingsPage | undefined {
  const [first] = pages;
  const last = pages.at(-1);
  if (!first || !last) return undefined;
  return { ...first, reviews: pages.flatMap(({ reviews }) => reviews), pagination: last.pagination };
}
