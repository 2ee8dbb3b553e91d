import { type ComponentProps, useState } from 'react';
import { RefreshControl, StyleSheet, View } from 'react-native';
import Animated, { useAnimatedRef, useAnimatedStyle, useScrollOffset } from 'react-native-reanimated';
import type { Order } from '@/business/orders/order';
import type { ListPage } from '@/ui/page/ListPage';
import { usePageFrame } from '@/ui/page/pageFrame';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { ReadNotice } from '@/ui/reads/ReadView';
import { spacing } from '@/ui/theme/commerceTokens';
import { useManualRefresh } from '@/ui/widgets/useManualRefresh';
import { LargeOrderPreview } from './LargeOrderPreview';
import { type CardProps, MerchantOrderCard } from './MerchantOrderCard';

type InboxWithPreviewProps = Pick<
  ComponentProps<typeof ListPage>,
  'heading' | 'read' | 'failure' | 'head' | 'empty'
> & {
  orders: Order[];
  card: Pick<CardProps, 'isCompact' | 'onStep'>;
  onOpen: (order: Order) => void;
};

const CARDS_AT_ONCE = 6;

/** The list with one of its orders beside it, on a window that has room for both. */
export function InboxWithPreview(props: InboxWithPreviewProps) {
  const { orders, card, onOpen, heading, read, failure, head, empty } = props;
  const { screen, page: content } = usePageFrame({ width: 'wide' });
  const refresh = useManualRefresh(read.refetch);
  const [previewedId, setPreviewedId] = useState<string>();
  const [drawn, setDrawn] = useState(CARDS_AT_ONCE);
  const [headerHeight, setHeaderHeight] = useState(0);
  const scroll = useAnimatedRef<Animated.ScrollView>();
  const scrolled = useScrollOffset(scroll);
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
      ref={scroll}
      refreshControl={<RefreshControl {...refresh} />}
      style={screen}
      contentContainerStyle={content}
      scrollEventThrottle={100}
      onScroll={({ nativeEvent: { contentOffset, contentSize, layoutMeasurement } }) => {
        const below = contentSize.height - contentOffset.y - layoutMeasurement.height;
        if (below < layoutMeasurement.height && drawn < orders.length) setDrawn(drawn + CARDS_AT_ONCE);
      }}
    >
      <View style={styles.top} onLayout={({ nativeEvent }) => setHeaderHeight(nativeEvent.layout.height)}>
        {heading}
        <ReadNotice read={read} failure={failure} />
        {head}
      </View>
      <View style={styles.columns}>
        <View style={styles.list}>
          {orders.length === 0 && empty}
          {orders.slice(0, drawn).map((order, position) => (
            <MerchantOrderCard
              key={order.id}
              order={order}
              isShown={order === previewed}
              position={position}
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
  top: { gap: spacing.lg, paddingBottom: spacing.lg },
  columns: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.lg },
  list: { width: '48%', gap: spacing.md },
  preview: { flex: 1 },
});
