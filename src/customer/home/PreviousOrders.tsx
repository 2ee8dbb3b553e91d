/*
 * Shows the customer's earlier orders on the home page, each with a way to follow it and a way to
 * order it again. The orders come from `useOrders` and are narrowed by `previousOrdersOf`, and
 * until there is data a placeholder stands in for the list. The list owns a single reorder action
 * and hands it down, so its cards share one pending state. A card keeps no state of its own and
 * draws from its order and the shared look of the home.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import type { CustomerOrder } from '@/business/orders/customerOrders';
import { getCustomerStoreInitials } from '@/catalogue/browse/storeBrowse';
import { describeCustomerOrderStatus } from '@/checkout/orderLabels';
import { DottedText } from '@/ui/controls/DottedText';
import { Text } from '@/ui/controls/Text';
import { formatDate } from '@/ui/locale/formatDate';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { ReadPlaceholder } from '@/ui/reads/ReadView';
import { borderRadius, shadows, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Skeleton } from '@/ui/widgets/Skeleton';
import { orderReference } from '../orders/orderRules';
import { useOrders } from '../orders/orders.queries';
import { useCustomerReorder } from '../orders/reorder';
import { HomeFailure, HomeNotice } from './HomeNotice';
import { HomeSection } from './HomeSection';
import { useHomeLook } from './homeLook';
import { previousOrdersOf } from './homeOrders';

/**
 * Data is tested before failure: once orders have been read, a later failed read leaves the list
 * standing, and `ReadPlaceholder` appears only while there is no data at all. An empty array
 * counts as data, so a customer without orders gets the notice of `OrderList` and not the
 * skeleton.
 */
export function PreviousOrders() {
  const { copy, palette } = useHomeLook();
  const orders = useOrders();
  return (
    <HomeSection
      title={copy.previousOrders}
      action={
        <ActionPressable
          label={copy.viewAllOrders}
          onPress={() => openScreen('/(customer)/orders')}
          style={styles.viewAll}
        >
          <Text style={[styles.viewAllText, { color: palette.cyan }]}>{copy.viewAllOrders}</Text>
        </ActionPressable>
      }
    >
      {orders.data ? (
        // `ActiveOrderCard` on the same page already tells when the orders could not be read again.
        <OrderList orders={previousOrdersOf(orders.data)} />
      ) : (
        <ReadPlaceholder
          read={orders}
          failure={{ title: copy.ordersFailed, Notice: HomeFailure }}
          loading={<Skeleton height={132} radius={borderRadius.lg} />}
        />
      )}
    </HomeSection>
  );
}

/**
 * Receives orders that are already filtered. The reorder hook is called here and not in each card,
 * so `pending` from one reorder switches off the button on every card until it is over.
 */
function OrderList({ orders }: { orders: CustomerOrder[] }) {
  const { copy } = useHomeLook();
  const { reorder, pending } = useCustomerReorder();
  // This return must stay below the hooks, because React needs the same hooks in the same order
  // when the list changes between empty and filled.
  if (orders.length === 0) return <HomeNotice icon="receipt-outline" title={copy.noPreviousOrders} />;
  // The order id is the key, so it must be unique within the list. The closure binds each card to
  // its own order, which lets the card call `onReorder` without arguments.
  return orders.map((order) => (
    <PreviousOrder key={order.id} order={order} isReorderOff={pending} onReorder={() => reorder(order)} />
  ));
}

type PreviousOrderProps = {
  order: CustomerOrder;
  /**
   * True while any order of the list is being reordered, not just this one.
   */
  isReorderOff: boolean;
  onReorder: () => Promise<void>;
};

/**
 * The card holds two pressables side by side, not one inside the other, so pressing reorder does
 * not also open the tracking screen. The status stands both in the visible text and in the label
 * of the first pressable, so a screen reader hears it together with the title.
 */
function PreviousOrder({ order, isReorderOff, onReorder }: PreviousOrderProps) {
  const { language, copy, palette, isDark, isCompact } = useHomeLook();
  const reference = orderReference(order.id, 6);
  // `||` also replaces an empty name, which `??` would let through. In that case the reference
  // appears twice, as the title and again in the line with the date.
  const title = order.merchantName || reference;
  // At most two items are named, and further ones are dropped without a mark. Two teas, one bread
  // and one cake give "2× tea · 1× bread". The no-break space keeps a quantity on the same line as
  // the start of its name.
  const items = order.items.slice(0, 2).map(({ quantity, name }) => `${quantity}×\u00a0${name}`);

  return (
    <View style={[styles.card, !isDark && shadows.sm, { backgroundColor: palette.card, borderColor: palette.border }]}>
      <ActionPressable
        label={`${title}, ${describeCustomerOrderStatus(order.status, language)}`}
        onPress={() => openScreen({ pathname: '/(customer)/order-tracking/[orderId]', params: { orderId: order.id } })}
        style={styles.order}
      >
        <View style={[styles.logo, { backgroundColor: palette.blueSoft }]}>
          <Text style={[styles.initials, { color: palette.cyan }]}>
            {getCustomerStoreInitials(order.merchantName || 'NOLTO Devid')}
          </Text>
        </View>
        <View style={styles.middle}>
          <Text numberOfLines={isCompact ? 2 : 1} style={[styles.title, { color: palette.text }]}>
            {title}
          </Text>
          <DottedText style={[styles.detail, { color: palette.muted }]}>
            {`${reference} · ${formatDate(order.createdAt, 'date', language)}`}
          </DottedText>
          <Text numberOfLines={1} style={[styles.detail, { color: palette.muted }]}>
            {items.join(' · ')}
          </Text>
        </View>
        <View style={styles.end}>
          <Text fits style={[styles.total, { color: palette.text }]}>
            {formatMoney(order.total, language)}
          </Text>
          <Text style={[styles.detail, { color: palette.muted }]}>
            {describeCustomerOrderStatus(order.status, language)}
          </Text>
        </View>
      </ActionPressable>
      <ActionPressable
        label={copy.reorder}
        disabled={isReorderOff}
        onPress={onReorder}
        style={[styles.reorder, { borderColor: palette.cyan }]}
        blockedStyle={styles.blocked}
      >
        <Ionicons name="refresh-outline" size={18} color={palette.cyan} />
        <Text style={[styles.reorderText, { color: palette.cyan }]}>{copy.reorder}</Text>
      </ActionPressable>
    </View>
  );
}

/**
 * `middle` takes the width that the logo and the totals leave over, so long titles are cut there
 * and do not push the price off the card.
 */
const styles = StyleSheet.create({
  viewAll: { justifyContent: 'center', paddingHorizontal: spacing.sm },
  viewAllText: { ...font.semibold, fontSize: 14, lineHeight: 22 },
  card: { gap: spacing.md, padding: spacing.md, borderWidth: 1, borderRadius: borderRadius.lg },
  order: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  logo: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center', borderRadius: borderRadius.md },
  initials: { ...font.bold, fontSize: 16, lineHeight: 26 },
  middle: { flex: 1 },
  title: { ...font.semibold, fontSize: 14, lineHeight: 24 },
  detail: { ...font.regular, fontSize: 12, lineHeight: 20 },
  end: { alignItems: 'flex-end' },
  total: { ...font.bold, fontSize: 13, lineHeight: 24 },
  reorder: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.sm,
    borderWidth: 1,
    borderRadius: borderRadius.md,
  },
  reorderText: { ...font.semibold, fontSize: 14, lineHeight: 22 },
  blocked: { opacity: 0.5 },
});
