/*
 * Arranges a summary, filters and review cards in one list page. The chosen stars and order live
 * here and apply only to the reviews already loaded, so changing them sends no request. More
 * reviews are asked for through `onLoadMore` and arrive through `read`.
 */
import { useState } from 'react';
import type { Language } from '@/core/market';
import { ListPage } from '@/ui/page/ListPage';
import type { Read } from '@/ui/reads/ReadView';
import type { ColorScheme } from '@/ui/theme/palettes';
import { merchantPresentation } from '@/ui/widgets/pagePresentation';
import type { RatingsPage } from '../reviews';
import { DriverRatingSummary } from './DriverRatingSummary';
import { RatingFilters } from './RatingFilters';
import { RatingSummaryCard } from './RatingSummaryCard';
import { LoadMoreRatings, NoRatings } from './RatingsNotices';
import { ReviewCard } from './ReviewCard';
import { type ReviewOrder, visibleReviews } from './ratings';
import { ratingsCopy } from './ratings.copy';

export type RatingsListScreenProps = {
  title: string;
  subtitle: string;
  emptyTitle: string;
  emptyBody: string;
  language: Language;
  theme: ColorScheme;
  /**
   * While its data is undefined, neither summary nor filters are shown and there are no rows.
   */
  read: Read<RatingsPage | undefined>;
  hasMore: boolean;
  loadingMore: boolean;
  /**
   * Separate from a failure of `read`, because it is shown at the button in the foot.
   */
  loadMoreFailed: boolean;
  onLoadMore: () => unknown;
  /** Uses the look of the driver's workspace. */
  driver?: boolean;
  /** Uses the shapes of the merchant's workspace. */
  commerce?: boolean;
};

/** Page of ratings for every role. It renders what it is given and reads nothing itself. */
export function RatingsListScreen(props: RatingsListScreenProps) {
  const { title, subtitle, language, theme, read, driver = false, commerce = false } = props;
  const { data } = read;
  // Undefined stands for no filter, so reviews with any number of stars are listed.
  const [stars, setStars] = useState<number>();
  const [order, setOrder] = useState<ReviewOrder>('newest');

  // The merchant's card style is spread last to replace the defaults before it. Spreading `false`
  // adds nothing.
  const frame = {
    borderWidth: 1,
    borderRadius: 22,
    backgroundColor: theme.card,
    borderColor: theme.cardBorder,
    ...(commerce && merchantPresentation.card),
  };
  const look = { language, theme, frame };
  const reviews = data?.reviews ?? [];
  // Tells a filter without matches from a list without reviews. If 20 reviews are loaded and none
  // has 3 stars, only the title about the stars appears. If none are loaded, the caller's title
  // and body appear, whatever filter is set.
  const none =
    reviews.length > 0
      ? { title: ratingsCopy[language].noneWithStars }
      : { title: props.emptyTitle, body: props.emptyBody };

  return (
    <ListPage
      icon="star-outline"
      title={title}
      subtitle={subtitle}
      read={read}
      failure={{ title: ratingsCopy[language].failed }}
      empty={<NoRatings {...look} driver={driver} {...none} />}
      head={
        data && (
          <>
            {driver ? (
              <DriverRatingSummary summary={data.summary} />
            ) : (
              <RatingSummaryCard {...look} summary={data.summary} />
            )}
            <RatingFilters
              language={language}
              theme={theme}
              driver={driver}
              commerce={commerce}
              stars={stars}
              order={order}
              onStars={setStars}
              onOrder={setOrder}
            />
          </>
        )
      }
      rows={visibleReviews(reviews, stars, order)}
      keyOf={({ id }) => id}
      renderRow={(review) => <ReviewCard {...look} review={review} />}
      foot={
        props.hasMore && (
          <LoadMoreRatings
            {...look}
            busy={props.loadingMore}
            failed={props.loadMoreFailed}
            onPress={props.onLoadMore}
          />
        )
      }
    />
  );
}
