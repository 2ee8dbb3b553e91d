/*
 * Draws the page on which a customer follows an order. Two reads feed it, the order's details and
 * its tracking, and trackOrder joins them into the one order that the cards get. The page waits
 * with its sections until the details are there and the tracking has answered or failed. Sections
 * then picks the cards and their places by the status, so an order that moves on changes the page
 * without navigation. Payment state is read once there and handed to the notice and the actions
 * alike.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { localizedOrderAddress } from '@/business/orders/addressNames';
import { isGivenBack } from '@/business/orders/orderPayment';
import { hasReached, isFinished, isLost, isMerchantAcceptanceTimedOut } from '@/business/orders/orderStatus';
import { OrderRatingPanel } from '@/catalogue/ratings/OrderRatingPanel';
import { useCheckoutAttempt } from '@/checkout/attempt/useCheckoutAttempt';
import {
  customerCheckoutLabel,
  describeCustomerOrderStatus,
  describeCustomerPaymentStatus,
} from '@/checkout/orderLabels';
import { hasFailed } from '@/core/queryCache';
import { paymentCopy } from '@/payments/payment.copy';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Page } from '@/ui/kits/v2/V2Page';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { ProofOfDelivery } from '@/ui/proof/ProofOfDelivery';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { useCustomerOrderTracking, useOrderDetails } from '../orders.queries';
import { AcceptanceCard } from './AcceptanceCard';
import { DriverCard } from './DriverCard';
import { OrderActions } from './OrderActions';
import { CustomerOrderGroupDecision } from './OrderGroupDecision';
import { OrderHeadCard } from './OrderHeadCard';
import { OrderSummaryCard } from './OrderSummaryCard';
import { OutcomeCard } from './OutcomeCard';
import { RefundProgressCard } from './RefundProgressCard';
import { SeveralOrdersNotice } from './SeveralOrdersNotice';
import { TrackingMapCard } from './TrackingMapCard';
import { TrackingTimelineCard } from './TrackingTimelineCard';
import { hasDriver, type TrackedOrder, trackOrder } from './trackedOrder';
import { screenCopy } from './tracking.copy';
import { UnpaidNotice } from './UnpaidNotice';
import { useSentMoney } from './useSentMoney';

/** Follows one order from the moment it is placed until it has been delivered and rated. */
export function OrderTrackingScreen() {
  const { language, palette } = useV2Look();
  const { t } = useI18n();
  // Without the parameter the id is an empty string, so the hooks below still get a string.
  const { orderId = '' } = useLocalSearchParams<{ orderId: string }>();

  const details = useOrderDetails(orderId);
  const tracking = useCustomerOrderTracking(orderId);
  // A failed tracking counts as followed: the page then shows the order from its details alone.
  // While the tracking is still open, the details are held back, so the page does not show a
  // status that changes a moment later.
  const isFollowed = tracking.data !== undefined || hasFailed(tracking);
  const { data: lastOrdered } = useCheckoutAttempt().read;
  // Whoever has just ordered must not read only that something failed, and order again.
  const isPlaced = details.data === undefined && lastOrdered?.orderId === orderId;
  // Falls back to the general text when there is no error text, and also when that text is empty.
  // For an order that was just placed it becomes the body under 'order placed', otherwise it is
  // the title.
  const reason = errorText(details.error, language) || customerCheckoutLabel(language, 'emptyTracking');
  // Starts both reads at once but hands back the promise of the details alone, so a slow tracking
  // does not hold up whoever waits for it. The header button and the retry of the failed page
  // share it.
  const refresh = () => {
    void tracking.refetch();
    return details.refetch();
  };

  return (
    <V2Page
      title={t('customer.trackOrder')}
      right={
        <ActionPressable label={screenCopy[language].refresh} onPress={refresh} style={styles.refresh}>
          {details.isRefetching || tracking.isRefetching ? (
            <ActivityIndicator size="small" color={palette.blue} />
          ) : (
            <Ionicons name="refresh" size={22} color={palette.text} />
          )}
        </ActionPressable>
      }
      footer={<Footer />}
    >
      <ReadView
        read={{ ...details, data: isFollowed || hasFailed(details) ? details.data : undefined, refetch: refresh }}
        failure={isPlaced ? { title: t('customer.orderPlaced'), body: reason } : { title: reason }}
      >
        {(order) => (
          <Sections order={trackOrder({ ...details, data: order }, tracking)} details={details} tracking={tracking} />
        )}
      </ReadView>
    </V2Page>
  );
}

/**
 * The order is the joined one and decides what is shown. The two reads come along because the map
 * needs their state and the driver's card needs the driver, who is in the tracking.
 */
type SectionsProps = {
  order: TrackedOrder;
  details: ReturnType<typeof useOrderDetails>;
  tracking: ReturnType<typeof useCustomerOrderTracking>;
};

/**
 * Two cards have two possible places each: the actions near the top or at the end, the driver's
 * card under the map or after the payment. The conditions exclude each other, so a card is not
 * drawn twice. React mounts a card anew when its place changes, so state kept inside it is lost
 * then.
 */
function Sections({ order, details, tracking }: SectionsProps) {
  const { language, palette } = useV2Look();
  const { status, paymentStatus } = order;
  // Read once for both the notice and the actions, so they cannot disagree about whether money was
  // sent.
  const payment = useSentMoney(order);
  // The buttons stand near the top, where they are seen without scrolling, from when the delivery has to be confirmed, and
  // for an order that has timed out: money may have been sent for it since.
  const isUrgent = hasReached(status, 'DELIVERED') || status === 'EXPIRED';
  // While the driver is on the way, the card stands right under the map. Otherwise it moves down
  // behind the payment, and for a lost order it is left out there.
  const isDriverComing = hasDriver(order) && !isFinished(status);
  // A lost order gets the outcome card in place of the timeline. One that the store did not answer
  // in time gets both.
  const hasTimeline = !isLost(status) || isMerchantAcceptanceTimedOut(order);
  // The rating form stays once it was shown: the order may become completed while the customer is writing in it.
  const [canRate, setCanRate] = useState(false);
  // Sets state while rendering, which React allows for a component's own state and follows with a
  // new render at once. The check of canRate is needed: without it, a delivered order would render
  // without end. Nothing sets it back to false.
  if (status === 'DELIVERED' && !canRate) setCanRate(true);
  // The driver is undefined until the tracking has brought data, so the card has to do without
  // one.
  const driverCard = <DriverCard order={order} driver={tracking.data?.driver} />;

  return (
    <>
      {/* A new card for each status reads anew how much comes back. */}
      {isGivenBack(paymentStatus) && <RefundProgressCard key={paymentStatus} order={order} />}
      <CustomerOrderGroupDecision order={order} />
      <UnpaidNotice order={order} payment={payment} />
      <OrderHeadCard order={order} />
      {isUrgent && <OrderActions order={order} payment={payment} />}
      {canRate && <OrderRatingPanel orderId={order.id} />}
      <SeveralOrdersNotice order={order} />
      <AcceptanceCard order={order} />
      <TrackingMapCard order={order} details={details} tracking={tracking} />
      {isDriverComing && driverCard}
      {isLost(status) && <OutcomeCard order={order} />}
      {hasTimeline && <TrackingTimelineCard order={order} />}
      <V2Section title={customerCheckoutLabel(language, 'deliveryAddress')}>
        <Text style={[styles.text, { color: palette.text }]}>{localizedOrderAddress(order, language) || '-'}</Text>
      </V2Section>
      <OrderSummaryCard order={order} />
      <PaymentCard order={order} />
      {!isLost(status) && !isDriverComing && driverCard}
      <ProofOfDelivery order={order} />
      {!isUrgent && <OrderActions order={order} payment={payment} />}
    </>
  );
}

/**
 * States the status of the order and of its payment in words. The link to the payment appears for
 * SHAM_CASH alone, so an order paid with COD shows the two facts without it.
 */
function PaymentCard({ order }: { order: TrackedOrder }) {
  const { language, palette } = useV2Look();
  const { id: orderId, status, paymentStatus, paymentMethod } = order;
  // The labels serve as keys of the rows, so they have to differ in every language. A payment
  // without a description shows a dash, so that its row does not look empty.
  const facts = [
    { label: customerCheckoutLabel(language, 'status'), value: describeCustomerOrderStatus(status, language) },
    {
      label: customerCheckoutLabel(language, 'payment'),
      value: describeCustomerPaymentStatus(paymentStatus, language, paymentMethod) || '-',
    },
  ];
  return (
    <V2Section style={styles.facts}>
      {facts.map(({ label, value }) => (
        <View key={label}>
          <Text style={[styles.text, { color: palette.muted }]}>{label}</Text>
          <Text style={[styles.text, font.semibold, { color: palette.text }]}>{value}</Text>
        </View>
      ))}
      {paymentMethod === 'SHAM_CASH' && (
        <ActionPressable
          label={paymentCopy('viewPayment', language)}
          onPress={() => openScreen({ pathname: '/(customer)/sham-cash', params: { orderId } })}
          style={styles.link}
        >
          <Text style={[styles.text, font.semibold, { color: palette.blue }]}>
            {paymentCopy('viewPayment', language)}
          </Text>
        </ActionPressable>
      )}
    </V2Section>
  );
}

/** Footer with links to the list of orders and to the home screen. */
function Footer() {
  const { palette } = useV2Look();
  const { t } = useI18n();
  return (
    <View style={[styles.bar, { backgroundColor: palette.card, borderColor: palette.border }]}>
      <BarButton icon="list-outline" label={t('customer.orders')} onPress={() => openScreen('/(customer)/orders')} />
      <BarButton icon="home-outline" label={t('customer.home')} onPress={() => openScreen('/(customer)')} />
    </View>
  );
}

/**
 * Each button takes an equal share of the bar. The label is both the visible text and the name
 * that the pressable gets, so the two cannot drift apart.
 */
function BarButton({ icon, label, onPress }: { icon: IconName; label: string; onPress: () => void }) {
  const { palette } = useV2Look();
  return (
    <ActionPressable label={label} onPress={onPress} style={styles.barButton}>
      <Ionicons name={icon} size={20} color={palette.blue} />
      <Text style={[styles.text, { color: palette.text }]}>{label}</Text>
    </ActionPressable>
  );
}

/**
 * The text style has the regular font, so font.semibold has to come after it in a style list to
 * win.
 */
const styles = StyleSheet.create({
  refresh: { alignItems: 'center', justifyContent: 'center' },
  text: { ...font.regular, fontSize: 14, lineHeight: 23 },
  facts: { gap: 10 },
  link: { alignSelf: 'flex-start', justifyContent: 'center' },
  bar: { flexDirection: 'row', borderWidth: 1, borderRadius: 20 },
  barButton: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8, minHeight: 48 },
});
