/*
 * Makes up past reviews for stores and drivers, and summarises any list of reviews, made up or
 * submitted. Each target has its own random source, named after its id, so adding a target leaves
 * the reviews of the others alone.
 */
import { otherCustomers } from '../accounts/people.ts';
import { DAY, timeText } from '../server/clock.ts';
import { createRandom } from '../server/random.ts';

export type Review = {
  id: string;
  targetType: 'MERCHANT' | 'DRIVER';
  targetId: string;
  /**
   * Null for made-up reviews, so they never count as the rating of a real order.
   */
  orderId: string | null;
  orderReference: string | null;
  reviewerName: string;
  rating: number;
  comment: string | null;
  createdAt: string;
};

const comments: Record<Review['targetType'], [good: string[], bad: string[]]> = {
  MERCHANT: [
    [
      'طازج ووصل ساخنًا، شكرًا.',
      'Always fresh, and packed with care.',
      'أطيب ما طلبت هذا الشهر.',
      'الكميات كبيرة والسعر مناسب، وسأطلب مرة أخرى بالتأكيد في نهاية الأسبوع.',
      'Great value.',
    ],
    ['تأخر التحضير قليلًا.', 'نقص صنف من الطلب، لكن المتجر اتصل واعتذر.', 'It was cold when it came.'],
  ],
  DRIVER: [
    ['لطيف وسريع.', 'Friendly and on time.', 'اتصل قبل الوصول، ممتاز.'],
    ['لم يجد العنوان بسهولة.', 'Took a long way round.'],
  ],
};

export function createReviews(targetType: Review['targetType'], targetIds: string[], now: number): Review[] {
  return targetIds.flatMap((targetId) => {
    const random = createRandom(`reviews ${targetId}`);
    // The share of good reviews: a draw of 80 gives 0.8, so about four in five get 4 or 5 stars
    // and a good comment, if any.
    const goodwill = random.between(55, 95) / 100;
    const [good, bad] = comments[targetType];
    // Every seventh store or driver has no reviews yet.
    const count = random.chance(1 / 7) ? 0 : random.between(3, 48);
    // Reviews run from newest to oldest without overlap: index 0 lies within the last day, index 3
    // between six and seven days back.
    return Array.from({ length: count }, (_, index) => {
      const isGood = random.chance(goodwill);
      return {
        id: `review-${targetId}-${index + 1}`,
        targetType,
        targetId,
        orderId: null,
        orderReference: `ORD-${random.between(26_008_000, 26_009_999)}`,
        reviewerName: random.pick(otherCustomers).name.split(' ')[0] ?? '',
        rating: isGood ? random.between(4, 5) : random.between(1, 3),
        comment: random.chance(0.7) ? random.pick(isGood ? good : bad) : null,
        createdAt: timeText(now - index * 2 * DAY - random.between(0, DAY)),
      };
    });
  });
}

/** Average with one decimal, number of reviews and their distribution. The average is null without reviews. */
export function summarise(reviews: Review[]) {
  const stars = reviews.map(({ rating }) => rating);
  const sum = stars.reduce((total, rating) => total + rating, 0);
  const countOf = (rating: number) => stars.filter((given) => given === rating).length;
  // Ratings of 4, 4 and 5 make 13 / 3 = 4.33, times ten rounds to 43, so 4.3. Without the length
  // check an empty list would give NaN.
  return {
    average: stars.length > 0 ? Math.round((sum / stars.length) * 10) / 10 : null,
    count: stars.length,
    distribution: { 1: countOf(1), 2: countOf(2), 3: countOf(3), 4: countOf(4), 5: countOf(5) },
  };
}
