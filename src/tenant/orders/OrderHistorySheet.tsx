/*
 * Puts the history of the given orders on a full-screen sheet, as one scrolling list with a card
 * for each event. The sheet asks timelineFor for the events of an order in the current language
 * and joins the results; the list then hands each event to EventCard together with its place. No
 * state is kept here: the caller decides which orders are covered and whether the sheet is open,
 * and onClose tells it to close.
 */
import { FlashList } from '@shopify/flash-list';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { Badge } from '@/ui/widgets/Badge';
import { EmptyState } from '@/ui/widgets/CommerceEmptyState';
import { FullScreenSheet } from '../kit/FullScreenSheet';
import { localizeTenantStatusLabel } from '../kit/tenantStatus.copy';
import { type TenantOrderEvent, timelineFor } from './orderHistory';
import { orderReference, statusVariant } from './orderList';
import { copyFor } from './orderList.copy';
import type { TenantOrderRow } from './tenantOrders';

type OrderHistorySheetProps = { orders: TenantOrderRow[]; visible: boolean; onClose: () => void };

/** The history of the orders in the list, order by order. */
export function OrderHistorySheet({ orders, visible, onClose }: OrderHistorySheetProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { bottom } = useSafeAreaInsets();
  const copy = copyFor(language);
  // Timelines are built only while the sheet is open, so a closed one does no work even for
  // thousands of orders. flatMap keeps the orders in the sequence given: if the first has 3 events
  // and the second 2, entries 1 to 3 belong to the first and 4 to 5 to the second. Nothing sorts
  // by time across orders.
  const events = visible ? orders.flatMap((order) => timelineFor(order, language)) : [];

  // The event ids are the list keys, so they have to be unique across all orders, not just within
  // one. The safe-area inset is added to the padding: an inset of 34 leaves 58 below the last
  // card.
  return (
    <FullScreenSheet visible={visible} title={copy.feedTitle} onClose={onClose}>
      <FlashList
        renderScrollComponent={SteadyScroll}
        data={events}
        keyExtractor={({ id }) => id}
        renderItem={({ item, index }) => <EventCard event={item} position={index + 1} />}
        ListHeaderComponent={<Text style={[styles.subtitle, { color: theme.textSecondary }]}>{copy.feedSubtitle}</Text>}
        ListEmptyComponent={<EmptyState icon="git-compare-outline" title={copy.noFeed} />}
        contentContainerStyle={{ padding: 16, paddingBottom: bottom + 24 }}
      />
    </FullScreenSheet>
  );
}

/**
 * The position counts through the whole list and does not start again with each order.
 */
function EventCard({ event, position }: { event: TenantOrderEvent; position: number }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const quiet = [styles.note, { color: theme.textSecondary }];
  // Appending 18 to the tint gives an eight-digit hex colour with about 9% opacity (24 of 255),
  // which works only while theme.tint is a six-digit hex colour. Merchant and customer pass
  // through inOwnDirection separately, since one name may be Arabic and the other Latin.
  return (
    <Card small style={styles.event}>
      <View style={[styles.position, { backgroundColor: `${theme.tint}18` }]}>
        <Text style={[styles.number, { color: theme.tint }]}>{formatCount(position, language)}</Text>
      </View>
      <View style={styles.texts}>
        <View style={styles.head}>
          <Text style={[styles.title, { color: theme.text }]}>{event.title}</Text>
          <Badge label={localizeTenantStatusLabel(event.status, language)} variant={statusVariant(event.status)} />
        </View>
        <Text style={[styles.note, { color: theme.text }]}>{event.description}</Text>
        <Text style={quiet}>{formatDate(event.at, 'dateAndTime', language)}</Text>
        <Text style={quiet}>{inOwnDirection(orderReference({ id: event.orderId }))}</Text>
        <Text style={quiet}>{`${inOwnDirection(event.merchantName)} · ${inOwnDirection(event.customerName)}`}</Text>
        <Text style={quiet}>{event.destination}</Text>
      </View>
    </Card>
  );
}

/**
 * A minimum width of 30 with a radius of 15 draws a circle around a short number; a number wider
 * than the 18 points left between the paddings stretches it into a pill.
 */
const styles = StyleSheet.create({
  subtitle: { ...font.regular, paddingBottom: 12, fontSize: 13, lineHeight: 22 },
  event: { flexDirection: 'row', gap: 12, marginBottom: 10 },
  position: {
    minWidth: 30,
    height: 30,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 6,
    borderRadius: 15,
  },
  number: { ...font.bold, fontSize: 12, lineHeight: 18 },
  texts: { flex: 1 },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  title: { ...font.semibold, flexGrow: 1, flexShrink: 1, fontSize: 14, lineHeight: 23 },
  note: { ...font.regular, fontSize: 12, lineHeight: 20 },
});
