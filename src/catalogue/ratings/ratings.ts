import { eachOnce } from '@/core/listOf';
import type { RatingReview } from '../reviews';

export const STARS = [1, 2, 3, 4, 5];

export type ReviewOrder = 'newest' | 'oldest';

/** The reviews with this many stars, or all of them, sorted by date. */
export function visibleReviews(reviews: RatingReview[], stars: number | undefined, order: ReviewOrder): RatingReview[] {
  const direction = order === 'newest' ? -1 : 1;
  // A review that arrives between the reads of two pages moves the last one of the first page onto the second, where it
  // appears again.
  return eachOnce(reviews)
    .filter(({ rating }) => stars === undefined || rating === stars)
    .sort((one, other) => direction * (timeOf(one) - timeOf(other)));
}

/** A review without a date counts as the oldest. */
const timeOf = ({ createdAt }: RatingReview) => Date.parse(createdAt) || 0;

/** The average with one decimal and Latin digits in both languages. */
export function averageText(average: number | null | undefined): string {
  return average?.toFixed(1) ?? '—';
}
