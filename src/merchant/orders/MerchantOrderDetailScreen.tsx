/*
 * Shows the order named in the route and lets the store act on it. The id from the route selects
 * the read, `ReadView` shows either its failure or its data, and `Cards` lays the data out. Whose
 * turn it is decides where the actions stand: in the footer while the order waits for the store,
 * otherwise as a card among the others. A pull to refresh renews the order together with its
 * settlement.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useQueryClient } from '@tanstack/react-query';
import { useLocalSearchParams } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { hasReached, isWaitingFor } from '@/business/orders/orderStatus';
import { ApiError } from '@/core/apiError';
import { Text } from '@/ui/controls/Text';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { localeBackChevron } from '@/ui/locale/locale';
import { leaveScreen } from '@/ui/openScreen';
import { Page } from '@/ui/page/Page';
import { ScopedProofOfDelivery } from '@/ui/proof/ScopedProofOfDelivery';
import { ReadView } from '@/ui/reads/ReadView';
import { spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { useAskAboutOrder } from '../support/newTicketDraft';
import { useMerchantResponsive } from '../workspace/merchantFrame';
import { AcceptanceBand } from './AcceptanceBand';
import { AddressCard, DriverCard, IdsCard, ItemsCard, MoneyCard, TimelineCard } from './DetailCards';
import { InfoCard, OrderTitle } from './DetailHead';
import { detailExtrasCopy } from './merchantOrderDetail.copy';
import { merchantOrdersCopy } from './merchantOrders.copy';
import { settlementKey, useMerchantOrderDetails } from './merchantOrders.queries';
import { OrderActionCard, OrderActions } from './OrderActionCard';
import type { StoreOrder } from './storeOrder';

/** One order of the store: its contents, money, driver and timeline, and what the store can do about it. */
export function MerchantOrderDetailScreen() {
  const { language, palette } = useV2Look();
  // The fallback keeps `id` a string, as the query hook below runs on every render and cannot be
  // skipped.
  const { id = '' } = useLocalSearchParams<{ id: string }>();
  const copy = merchantOrdersCopy(language);

  const order = useMerchantOrderDetails(id);
  const cache = useQueryClient();

  const { error } = order;
  // Only an `ApiError` brings its own text. Any other value, including no error at all, gives the
  // "not found" wording, which matters only once `ReadView` shows a failure.
  const reason = error instanceof ApiError ? errorText(error, language) : detailExtrasCopy(language).notFound;

  // The footer stays empty until there is data. Refreshing waits for both parts: the order is
  // fetched again, and the settlement is marked stale, which refetches it only where it is in use.
  return (
    <Page
      width="wide"
      background={palette.background}
      heading={
        <ActionPressable
          label={copy.returnToList}
          onPress={() => leaveScreen('/(merchant)/orders')}
          style={styles.back}
        >
          <Ionicons name={localeBackChevron(language)} size={20} color={palette.blue} />
          <Text style={[styles.backLabel, { color: palette.blue }]}>{copy.returnToList}</Text>
        </ActionPressable>
      }
      footer={order.data && isWaitingFor(order.data.status, 'store') && <OrderActions order={order.data} />}
      onRefresh={() => Promise.all([order.refetch(), cache.invalidateQueries({ queryKey: settlementKey(id) })])}
    >
      <ReadView read={order} failure={{ title: copy.loadError, body: reason, retry: copy.retry }}>
        {(shown) => <Cards order={shown} />}
      </ReadView>
    </Page>
  );
}

/**
 * Gets an order that has been read, so nothing here handles a missing one. The checks on `store`
 * for the footer above and for `OrderActionCard` here are opposites and must change together, or
 * the actions would appear twice or not at all.
 */
function Cards({ order }: { order: StoreOrder }) {
  const { isLarge } = useMerchantResponsive();
  const half = isLarge && styles.half;
  const { language } = useV2Look();
  const askAboutOrder = useAskAboutOrder();
  // From acceptance up to, but not including, pickup. An order in preparation offers the question
  // to the operator, one that has been picked up no longer does.
  const isInKitchen = hasReached(order.status, 'ACCEPTED') && !hasReached(order.status, 'PICKED_UP');
  return (
    <>
      <OrderTitle order={order} />
      <AcceptanceBand order={order} isLarge />
      <ItemsCard order={order} />
      <InfoCard order={order} />
      <View style={[styles.cards, isLarge && styles.inPairs]}>
        <AddressCard order={order} style={half} />
        <MoneyCard order={order} style={half} />
        <DriverCard order={order} style={half} />
        <TimelineCard order={order} style={half} />
        {isWaitingFor(order.status, 'customer', 'nobody') && <ScopedProofOfDelivery orderId={order.id} />}
        <IdsCard order={order} style={half} />
        {!isWaitingFor(order.status, 'store') && <OrderActionCard order={order} style={half} />}
      </View>
      {isInKitchen && (
        <V2Button
          kind="secondary"
          icon="help-buoy-outline"
          label={detailExtrasCopy(language).askOperator}
          onPress={() => askAboutOrder(order.id)}
        />
      )}
    </>
  );
}

/**
 * Two cards of 46% take 92% of a row and leave 8% for the gap of 14, while a third no longer fits
 * and wraps. `flexGrow` then fills the rest, so a card alone on its row takes the whole width.
 */
const styles = StyleSheet.create({
  back: { alignSelf: 'flex-start', flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
  backLabel: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  cards: { gap: 14 },
  inPairs: { flexDirection: 'row', flexWrap: 'wrap' },
  half: { flexGrow: 1, flexBasis: '46%' },
});
