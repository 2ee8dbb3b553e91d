/*
 * Shows the customer's orders under way, one pressable card for each basket, or a card saying that
 * there is none. The orders come from one polled read: `ActiveOrderCard` groups them into baskets,
 * decides whether this place on the page is the one to draw, and leaves loading, failure and
 * emptiness to `ReadView`. Each basket then goes to `OrderOnItsWay`, which gathers status, time
 * and money due into texts and gives the stepper a number for its progress.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { CustomerOrder } from '@/business/orders/customerOrders';
import {
  customerCheckoutLabel,
  describeCustomerOrderStatus,
  describeCustomerPaymentStatus,
} from '@/checkout/orderLabels';
import { waitingPaymentTexts } from '@/payments/waitingPayment.copy';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { formatDate } from '@/ui/locale/formatDate';
import { openScreen } from '@/ui/openScreen';
import { ReadView } from '@/ui/reads/ReadView';
import { spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { useCashAtDoor, usePaymentDeadline } from '../orders/orderPayments';
import { expectedTime, isUnpaid, orderReference } from '../orders/orderRules';
import { useOrders } from '../orders/orders.queries';
import { useGroupQuestion } from '../orders/tracking/useGroupQuestion';
import { CardStrip, HomeCard, PendingCard } from './HomeCard';
import { HomeFailure } from './HomeNotice';
import { useHomeLook } from './homeLook';
import { basketsUnderWay, getTrackingProgress } from './homeOrders';

/**
 * Age of the last answer from which a failed read is shown. Orders are read every few seconds, and a notice after a
 * single failure would move the page down and up again.
 */
const OUTDATED_AFTER_MS = 15_000;

type ActiveOrderCardProps = {
  /** Whether this is the place above the offers, which the card takes while an order is under way. */
  isAboveOffers?: boolean;
  style: StyleProp<ViewStyle>;
};

export function ActiveOrderCard({ isAboveOffers = false, style }: ActiveOrderCardProps) {
  const { copy } = useHomeLook();
  const { data, errorUpdateCount, refetch, isError, errorUpdatedAt, dataUpdatedAt } = useOrders();
  // Measured from the last good answer, not from the first failure: a failure 5 seconds after it
  // stays hidden, one 20 seconds after it is shown. If no answer ever came, `dataUpdatedAt` is 0,
  // so the first failure shows at once.
  const isOutdated = isError && errorUpdatedAt - dataUpdatedAt > OUTDATED_AFTER_MS;
  const baskets = basketsUnderWay(data ?? []);
  // Of two cards with opposite `isAboveOffers`, exactly one draws. Without data there are no
  // baskets, so loading, a first failure and the empty card belong to the place below the offers.
  // The return has to stay after the hooks, which must run in the same order on each render.
  if (baskets.length > 0 !== isAboveOffers) return null;
  return (
    <View style={style}>
      <ReadView
        read={{ data, errorUpdateCount, refetch, isError: isOutdated }}
        failure={{ title: copy.ordersFailed, Notice: HomeFailure }}
        loading={<PendingCard />}
        empty={<NoOrder />}
        isEmpty={() => baskets.length === 0}
      >
        {() => baskets.map(({ id, ...basket }) => <OrderOnItsWay key={id} {...basket} />)}
      </ReadView>
    </View>
  );
}

type OrderOnItsWayProps = {
  order: CustomerOrder;
  /**
   * The order and those that were placed together with it at other stores: the customer pays for all of them at the
   * door.
   */
  together: CustomerOrder[];
};

/**
 * Draws one basket through its leading `order`; of the others in `together` only the cash to pay
 * is taken into account. Pressing the card opens the tracking of `order`.
 */
function OrderOnItsWay({ order, together }: OrderOnItsWayProps) {
  const { language, copy, palette, isCompact } = useHomeLook();
  const cashAtDoor = useCashAtDoor(together);
  const { warning } = useStatusColors();
  const question = useGroupQuestion(order);
  const status = describeCustomerOrderStatus(order.status, language);
  const deadline = formatDate(usePaymentDeadline(order), 'time', language);
  const expected = expectedTime(order, language);
  // A payment deadline takes precedence over the expected time, so the two are never shown
  // together. With neither, `time` is falsy and the line below holds only the store's name, or the
  // order's id if the name is empty.
  const time =
    (deadline && `${waitingPaymentTexts.paymentDeadline[language]} ${deadline}`) ||
    (expected && `${customerCheckoutLabel(language, 'expected')} ${expected}`);
  // An unpaid order tells the state of its payment; any other tells the cash due at the door, if
  // there is some. In both cases a falsy value leaves the line out.
  const due = isUnpaid(order)
    ? describeCustomerPaymentStatus(order.paymentStatus, language, order.paymentMethod)
    : cashAtDoor && `${customerCheckoutLabel(language, 'cashAtDoor')}: ${cashAtDoor}`;
  // The label joins what the card shows into one text for screen readers. `filter(Boolean)` drops
  // the absent parts, so an order without question or money due reads "Track your order:
  // Preparing, Store 2", without stray commas.
  return (
    <HomeCard
      label={[`${copy.ordersTitle}: ${status}`, order.merchantName, question, due].filter(Boolean).join(', ')}
      onPress={() => openScreen({ pathname: '/(customer)/order-tracking/[orderId]', params: { orderId: order.id } })}
    >
      <View>
        <View style={[styles.header, isCompact && styles.compactHeader]}>
          <Text style={[styles.title, { color: palette.text }]}>{copy.ordersTitle}</Text>
          <Text style={[styles.line, { color: palette.muted }]}>{orderReference(order.id, 5)}</Text>
        </View>
        <Text style={[styles.status, { color: palette.green }]}>{status}</Text>
        {question && <Text style={[styles.status, { color: warning }]}>{question}</Text>}
        <Text style={[styles.line, { color: palette.muted }]}>
          {time ? `${order.merchantName || copy.ordersTitle} - ${time}` : order.merchantName || order.id}
        </Text>
        {due && <Text style={[styles.line, { color: palette.text }]}>{due}</Text>}
      </View>
      <TrackingStepper progress={isUnpaid(order) ? 0 : getTrackingProgress(order.status)} />
      <CardStrip text={copy.ordersAction} look="outlined" />
    </HomeCard>
  );
}

/**
 * Leads to the list of orders, since there is no single order to track.
 */
function NoOrder() {
  const { copy, palette } = useHomeLook();
  return (
    <HomeCard label={`${copy.ordersTitle}: ${copy.orderEmptyTitle}`} onPress={() => openScreen('/(customer)/orders')}>
      <View>
        <Text style={[styles.title, { color: palette.text }]}>{copy.ordersTitle}</Text>
        <Text style={[styles.status, { color: palette.green }]}>{copy.orderEmptyTitle}</Text>
        <Text numberOfLines={2} style={[styles.line, { color: palette.muted }]}>
          {copy.orderEmptyBody}
        </Text>
      </View>
    </HomeCard>
  );
}

/**
 * The order matters: the index of an icon is the progress at which its station is reached. The
 * icons also serve as keys, so none may appear twice.
 */
const stations: IconName[] = ['receipt-outline', 'restaurant-outline', 'bicycle-outline', 'home-outline'];

function TrackingStepper({ progress }: { progress: number }) {
  const { palette } = useHomeLook();
  return (
    <View style={styles.stepper}>
      {stations.map((icon, station) => {
        // Progress 1 colours the dots 0 and 1 and the track between them; the tracks to 2 and 3
        // stay grey. An unpaid order gets 0, so only its receipt is lit.
        const isReached = progress >= station;
        return (
          <View key={icon} style={[styles.step, station > 0 && styles.laterStep]}>
            {station > 0 && (
              <View style={[styles.track, { backgroundColor: isReached ? palette.cyan : palette.border }]} />
            )}
            <View style={[styles.dot, { backgroundColor: isReached ? palette.blue : palette.blueSoft }]}>
              <Ionicons name={icon} size={16} color={isReached ? '#FFFFFF' : palette.muted} />
            </View>
          </View>
        );
      })}
    </View>
  );
}

/**
 * The first step is as wide as its dot, while the later ones share the remaining width and fill it
 * with their tracks. That puts the first dot at the start of the row and the last at its end.
 */
const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: spacing.sm },
  compactHeader: { flexDirection: 'column', alignItems: 'flex-start', gap: 0 },
  title: { ...font.bold, fontSize: 16, lineHeight: 26 },
  status: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  line: { ...font.regular, fontSize: 13, lineHeight: 21 },
  stepper: { flexDirection: 'row' },
  step: { flexDirection: 'row', alignItems: 'center' },
  laterStep: { flex: 1 },
  track: { flex: 1, height: 3 },
  dot: { width: 32, height: 32, alignItems: 'center', justifyContent: 'center', borderRadius: 16 },
});
