/*
 * Shows the rating components in filled, loading, empty and failed states. Data reaches them in
 * two ways: OrderRatingPanel is given only an order id, whose state is put into the query cache
 * here at module load, while the preview, summary and list screen get theirs as props. The theme's
 * surface decides whether the order panels appear and which flags the list receives.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { View } from 'react-native';
import { DriverRatingSummary } from '@/catalogue/ratings/DriverRatingSummary';
import { OrderRatingPanel } from '@/catalogue/ratings/OrderRatingPanel';
import { PublicRatingPreview } from '@/catalogue/ratings/PublicRatingPreview';
import { RatingsListScreen } from '@/catalogue/ratings/RatingsListScreen';
import { driverReviewsCopy } from '@/catalogue/ratings/ratings.copy';
import type { OrderReviewState, RatingsPage } from '@/catalogue/reviews';
import { reviewKeys } from '@/catalogue/reviews.queries';
import { AuthProvider } from '@/core/auth/AuthProvider';
import type { Language } from '@/core/market';
import { useTheme } from '@/ui/theme/useTheme';
import { Sample } from '../Sample';

/**
 * One store is already rated, while the other store and the driver are not, so a single panel
 * covers both cases. The review belongs to its store through targetId 'store-1'.
 */
const delivered: OrderReviewState = {
  eligible: true,
  stores: [
    { id: 'store-1', name: 'مطعم ياسمين الشام' },
    { id: 'store-2', name: 'حلويات ومعجنات الجدة أم سليم للمناسبات السعيدة' },
  ],
  driver: { id: 'driver-1' },
  reviews: [{ targetType: 'MERCHANT', targetId: 'store-1', rating: 4 }],
};

/**
 * Has gaps a component must cope with: no entry for two stars, a review without a comment, and one
 * with an empty name and date. The distribution adds up to the count: 6 + 4 + 1 + 1 = 12.
 */
const page: RatingsPage = {
  summary: { average: 4.25, count: 12, distribution: { 5: 6, 4: 4, 3: 1, 1: 1 } },
  reviews: [
    { id: '1', rating: 5, reviewerName: 'مازن', comment: 'طازج ووصل ساخنًا، شكرًا.', createdAt: '2026-05-02T10:00Z' },
    { id: '2', rating: 3, reviewerName: 'Sarah', createdAt: '2026-04-20T18:30Z', orderReference: 'SY-8812' },
    { id: '3', rating: 1, reviewerName: '', comment: 'It was cold when it came.', createdAt: '' },
  ],
  pagination: { page: 1, hasMore: true },
};

/** A query cache filled with ratings, so that no server is asked. */
const reads = new QueryClient({ defaultOptions: { queries: { staleTime: Number.POSITIVE_INFINITY } } });
// The id must equal the orderId given to the panel below, or the panel finds no entry.
reads.setQueryData(reviewKeys.order('delivered'), delivered);
// setQueryData can only record a success, so the failed entry is built in the cache by hand and
// its status set to error, with data left undefined.
reads
  .getQueryCache()
  .build(reads, { queryKey: reviewKeys.order('unread') })
  .setState({ status: 'error', error: new Error('No answer') });

export function RatingParts({ language }: { language: Language }) {
  const { theme, customerSurface, driverSurface, merchantSurface } = useTheme();
  const nothing = () => undefined;
  const answered = { isError: false, errorUpdateCount: 0, refetch: nothing };
  const failed = { data: undefined, isError: true, errorUpdateCount: 1, refetch: nothing };
  // The pagination copied from page still says hasMore is true; the screen's own hasMore prop is
  // set to false where this is used.
  const noReviews = { ...page, summary: { count: 0, distribution: {} }, reviews: [] };
  // A driver surface sets both driver and commerce, a merchant surface commerce. hasMore together
  // with loadMoreFailed gives the filled list a failed next page; the empty and failed samples
  // turn hasMore off, which works only because they name it after the spread.
  const list = {
    ...driverReviewsCopy[language],
    language,
    theme,
    driver: driverSurface,
    commerce: driverSurface || merchantSurface,
    hasMore: true,
    loadingMore: false,
    loadMoreFailed: true,
    onLoadMore: nothing,
  };

  return (
    <QueryClientProvider client={reads}>
      {customerSurface && (
        <AuthProvider language={language} isLanguageLoaded>
          <Sample name="OrderRatingPanel">
            <OrderRatingPanel orderId="delivered" />
          </Sample>
          <Sample name="OrderRatingPanel, failed">
            <OrderRatingPanel orderId="unread" />
          </Sample>
        </AuthProvider>
      )}
      <Sample name="PublicRatingPreview">
        <PublicRatingPreview language={language} theme={theme} data={page} loading={false} onPress={nothing} />
        <PublicRatingPreview language={language} theme={theme} data={undefined} loading onPress={nothing} />
      </Sample>
      <Sample name="DriverRatingSummary">
        <DriverRatingSummary summary={page.summary} />
        <DriverRatingSummary summary={undefined} />
      </Sample>
      <Sample name="RatingsListScreen">
        <View style={{ height: 900 }}>
          <RatingsListScreen {...list} read={{ ...answered, data: page }} />
        </View>
      </Sample>
      <Sample name="RatingsListScreen, empty">
        <View style={{ height: 720 }}>
          <RatingsListScreen {...list} read={{ ...answered, data: noReviews }} hasMore={false} />
        </View>
      </Sample>
      <Sample name="RatingsListScreen, failed">
        <View style={{ height: 360 }}>
          <RatingsListScreen {...list} read={failed} hasMore={false} />
        </View>
      </Sample>
    </QueryClientProvider>
  );
}
