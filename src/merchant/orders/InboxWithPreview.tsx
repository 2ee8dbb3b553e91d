import { type ReactNode, useState } from 'react';
import { RefreshControl, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, { useAnimatedRef, useAnimatedStyle, useScrollOffset } from 'react-native-reanimated';
import type { Order } from '@/business/orders/order';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { spacing } from '@/ui/theme/commerceTokens';
import { LargeOrderPreview } from './LargeOrderPreview';
import { type CardProps, MerchantOrderCard } from './MerchantOrderCard';

type InboxWithPreviewProps = {
  orders: Order[];
  header: ReactNode;
  /** In the place of the cards when there are none. */
  empty: ReactNode;
  card: Pick<CardProps, 'isCompact' | 'onStep'>;
  onOpen: (order: Order) => void;
  refreshing: boolean;
  onRefresh: () => void;
  contentStyle: ViewStyle;
};

const CARDS_AT_ONCE = 6;

/** The list with one of its orders beside it, on a window that has room for both. */
export function InboxWithPreview({
  orders,
  header,
  empty,
  card,
  onOpen,
  contentStyle,
  ...pull
}: InboxWithPreviewProps) {
  const [previewedId, setPreviewedId] = useState<string>();
  const [drawn, setDrawn] = useState(CARDS_AT_ONCE);
  const [headerHeight, setHeaderHeight] = useState(0);
  const page = useAnimatedRef<Animated.ScrollView>();
  const scrolled = useScrollOffset(page);
  const previewed = orders.find(({ id }) => id === previewedId) ?? orders[0];
  // Who reads the first order goes on reading it when a newer one comes.
  if (previewed?.id !== previewedId) setPreviewedId(previewed?.id);

  // The preview goes along, so that whoever presses the last card sees it too.
  const alongside = useAnimatedStyle(() => ({
    transform: [{ translateY: Math.max(0, scrolled.value - headerHeight) }],
  }));

  return (
    <SteadyScroll
      as={Animated.ScrollView}
      ref={page}
      refreshControl={<RefreshControl {...pull} />}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={contentStyle}
      scrollEventThrottle={100}
      onScroll={({ nativeEvent: { contentOffset, contentSize, layoutMeasurement } }) => {
        const below = contentSize.height - contentOffset.y - layoutMeasurement.height;
        if (below < layoutMeasurement.height && drawn < orders.length) setDrawn(drawn + CARDS_AT_ONCE);
      }}
    >
      <View onLayout={({ nativeEvent }) => setHeaderHeight(nativeEvent.layout.height)}>{header}</View>
      <View style={styles.columns}>
        <View style={styles.list}>
          {orders.length === 0 && empty}
          {orders.slice(0, drawn).map((order) => (
            <MerchantOrderCard
              key={order.id}
              order={order}
              isShown={order === previewed}
              onOpen={() => setPreviewedId(order.id)}
              {...card}
            />
          ))}
        </View>
        <Animated.View style={[styles.preview, alongside]}>
          <LargeOrderPreview order={previewed} onOpen={onOpen} />
        </Animated.View>
      </View>
    </SteadyScroll>
  );
}

const styles = StyleSheet.create({
  columns: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.lg },
  list: { width: '48%', gap: spacing.md },
  preview: { flex: 1 },
});
