import { type ComponentProps, useEffect, useState } from 'react';
import { RefreshControl, StyleSheet, View } from 'react-native';
import Animated, { useAnimatedRef, useAnimatedStyle, useScrollOffset } from 'react-native-reanimated';
import type { ListPage } from '@/ui/page/ListPage';
import { usePageFrame } from '@/ui/page/pageFrame';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { TopOverlay, useStickyNotice } from '@/ui/page/stickyNotice';
import { spacing } from '@/ui/theme/commerceTokens';
import { useManualRefresh } from '@/ui/widgets/useManualRefresh';
import { LargeOrderPreview } from './LargeOrderPreview';
import { type CardProps, MerchantOrderCard } from './MerchantOrderCard';
import type { StoreOrder } from './storeOrder';
import type { InboxRow } from './useSteadyInbox';

type InboxWithPreviewProps = Pick<
  ComponentProps<typeof ListPage>,
  'heading' | 'read' | 'onRefresh' | 'failure' | 'head' | 'empty' | 'over'
> & {
  rows: InboxRow[];
  /** Changes whenever the list has to start again at its top. */
  revision: number;
  /** The order below the one that was decided last. A screen reader continues there. */
  nextId: string | undefined;
  card: Pick<CardProps, 'isCompact' | 'onStep' | 'onReached'>;
  onOpen: (order: StoreOrder) => void;
};

const CARDS_AT_ONCE = 6;

/** The list of orders with a preview of one of them beside it, for wide windows. */
export function InboxWithPreview(props: InboxWithPreviewProps) {
  const { rows, revision, nextId, card, onOpen, heading, read, failure, head, empty, over } = props;
  const { screen, page: content } = usePageFrame({ width: 'wide' });
  const refresh = useManualRefresh(props.onRefresh ?? read.refetch);
  const [previewedId, setPreviewedId] = useState<string>();
  const [drawn, setDrawn] = useState(CARDS_AT_ONCE);
  const [headerHeight, setHeaderHeight] = useState(0);
  /** The preview is no higher than the window, and scrolls by itself. */
  const [maxHeight, setMaxHeight] = useState<number>();
  const scroll = useAnimatedRef<Animated.ScrollView>();
  const scrolled = useScrollOffset(scroll);
  const sticky = useStickyNotice({ read, failure, heading });
  const previewed = (rows.find(({ order }) => order.id === previewedId) ?? rows[0])?.order;
  // The previewed order stays the same when a newer one arrives above it.
  if (previewed?.id !== previewedId) setPreviewedId(previewed?.id);

  // The preview follows the scroll offset, so that it is in view beside the last card too.
  const alongside = useAnimatedStyle(() => ({
    transform: [{ translateY: Math.max(0, scrolled.value - headerHeight) }],
  }));

  // Not a new key, as on a phone: the chosen order stays beside the list.
  // biome-ignore lint/correctness/useExhaustiveDependencies: only a new revision leads to the top.
  useEffect(() => scroll.current?.scrollTo({ y: 0, animated: false }), [revision]);

  return (
    <View style={screen}>
      <SteadyScroll
        as={Animated.ScrollView}
        ref={scroll}
        refreshControl={<RefreshControl {...refresh} />}
        contentContainerStyle={content}
        scrollEventThrottle={100}
        onLayout={({ nativeEvent }) => setMaxHeight(nativeEvent.layout.height - 2 * content.paddingTop)}
        onScroll={(event) => {
          const { contentOffset, contentSize, layoutMeasurement } = event.nativeEvent;
          sticky.onScroll(event);
          const below = contentSize.height - contentOffset.y - layoutMeasurement.height;
          if (below < layoutMeasurement.height && drawn < rows.length) setDrawn(drawn + CARDS_AT_ONCE);
        }}
      >
        <View style={styles.top} onLayout={({ nativeEvent }) => setHeaderHeight(nativeEvent.layout.height)}>
          {sticky.top}
          {head}
        </View>
        <View style={styles.columns}>
          <View style={styles.list}>
            {rows.length === 0 && empty}
            {rows.slice(0, drawn).map(({ order, isGone }, position) => (
              <MerchantOrderCard
                key={order.id}
                order={order}
                isGone={isGone}
                isNext={order.id === nextId}
                isShown={order === previewed}
                position={position}
                onOpen={onOpen}
                onShow={() => setPreviewedId(order.id)}
                {...card}
              />
            ))}
          </View>
          <Animated.View style={[styles.preview, { maxHeight }, alongside]}>
            <LargeOrderPreview key={previewed?.id} order={previewed} onOpen={onOpen} />
          </Animated.View>
        </View>
      </SteadyScroll>
      <TopOverlay page={content}>
        {over}
        {sticky.notice}
      </TopOverlay>
    </View>
  );
}

const styles = StyleSheet.create({
  top: { gap: spacing.lg, paddingBottom: spacing.lg },
  columns: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.lg },
  list: { width: '48%', gap: spacing.md },
  preview: { flex: 1 },
});
