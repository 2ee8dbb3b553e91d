import type { Language } from '@/core/market';
import type { OrderReviewState, ReviewSubmission } from '../reviews';
import { copyFor } from './orderRating.copy';

/** A store or driver that the customer may rate for an order. */
export type RatingTarget = Pick<ReviewSubmission, 'targetType' | 'targetId'> & {
  key: string;
  title: string;
  question: string;
};

function targetKey(type: ReviewSubmission['targetType'], id: string): string {
  return `${type}:${id}`;
}

/** Everything that can be rated for an order: the stores, then the driver. */
export function ratingTargets({ stores, driver }: OrderReviewState, language: Language): RatingTarget[] {
  const text = copyFor(language);
  const targets: RatingTarget[] = stores.map(({ id, name }) => ({
    key: targetKey('MERCHANT', id),
    targetType: 'MERCHANT',
    targetId: id,
    title: `${text.store}: ${name}`,
    question: text.storeBody,
  }));
  if (driver) {
    targets.push({
      key: targetKey('DRIVER', driver.id),
      targetType: 'DRIVER',
      targetId: driver.id,
      title: text.driver,
      question: text.driverBody,
    });
  }
  return targets;
}
