import { FlashList } from '@shopify/flash-list';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { type Read, ReadNotice, ReadPlaceholder } from '@/ui/reads/ReadView';
import { useScreenEnd } from '@/ui/screenEnd';
import type { ColorScheme } from '@/ui/theme/palettes';
import { DriverPageHeading } from '@/ui/widgets/DriverPageHeading';
import { merchantPresentation } from '@/ui/widgets/pagePresentation';
import { useMerchantContentTopInset } from '@/ui/workspace/headerInsets';
import type { RatingsPage } from '../reviews';
import { DriverRatingSummary } from './DriverRatingSummary';
import { RatingFilters } from './RatingFilters';
import { RatingSummaryCard } from './RatingSummaryCard';
import { RatingsHeading } from './RatingsHeading';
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
  read: Read<RatingsPage | undefined>;
  refreshing: boolean;
  hasMore: boolean;
  loadingMore: boolean;
  loadMoreFailed: boolean;
  onLoadMore: () => unknown;
  /** The look of the driver's workspace. */
  driver?: boolean;
  /** The shapes of the merchant's workspace. */
  commerce?: boolean;
};

/** The page on which everybody reads what customers have said. It draws what it is given and reads nothing itself. */
export function RatingsListScreen(props: RatingsListScreenProps) {
  const { title, subtitle, language, theme, read, driver = false, commerce = false } = props;
  const { data } = read;
  const top = useMerchantContentTopInset();
  const end = useScreenEnd();
  const [stars, setStars] = useState<number>();
  const [order, setOrder] = useState<ReviewOrder>('newest');

  const frame = {
    borderWidth: 1,
    borderRadius: 22,
    backgroundColor: theme.card,
    borderColor: theme.cardBorder,
    ...(commerce && merchantPresentation.card),
  };
  const look = { language, theme, frame };
  const failure = { title: ratingsCopy[language].failed };

  const head = (
    <View style={styles.head}>
      {driver ? (
        <DriverPageHeading title={title} subtitle={subtitle} icon="star-outline" />
      ) : (
        <RatingsHeading {...{ title, subtitle, language, theme, commerce }} />
      )}
      <ReadNotice read={read} failure={failure} />
      {data && driver && <DriverRatingSummary summary={data.summary} />}
      {data && !driver && <RatingSummaryCard {...look} summary={data.summary} />}
      {data && (
        <RatingFilters {...{ language, theme, driver, commerce, stars, order }} onStars={setStars} onOrder={setOrder} />
      )}
    </View>
  );

  return (
    <FlashList
      renderScrollComponent={SteadyScroll}
      data={visibleReviews(data?.reviews ?? [], stars, order)}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => <ReviewCard {...look} review={item} />}
      ItemSeparatorComponent={Gap}
      ListHeaderComponent={head}
      ListEmptyComponent={
        <ReadPlaceholder
          read={read}
          failure={failure}
          empty={<NoRatings {...look} driver={driver} title={props.emptyTitle} body={props.emptyBody} />}
        />
      }
      ListFooterComponent={
        props.hasMore ? (
          <LoadMoreRatings
            {...look}
            busy={props.loadingMore}
            failed={props.loadMoreFailed}
            onPress={props.onLoadMore}
          />
        ) : null
      }
      refreshing={props.refreshing}
      onRefresh={() => void read.refetch()}
      style={{ backgroundColor: theme.background }}
      contentContainerStyle={{ ...styles.content, paddingTop: top + 16, paddingBottom: end }}
    />
  );
}

const Gap = () => <View style={styles.gap} />;

const styles = StyleSheet.create({
  content: { width: '100%', maxWidth: 760, alignSelf: 'center', paddingHorizontal: 20 },
  head: { gap: 16, paddingBottom: 16 },
  gap: { height: 12 },
});
