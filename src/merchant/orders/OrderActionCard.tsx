/*
 * Turns an order's status and the state of its acceptance window into buttons, a ready notice or a
 * muted line of text. The card only sets OrderActions in a titled section, so the buttons can also
 * be drawn without that frame. The status first passes through statusAtCounter, and the reject
 * flag, the reason and the ready notice all read that result. A press gives the order and its
 * target status to the function from useOrderStep, while useIsChangingStatus, asked by order id,
 * disables one button and puts the other in its loading state.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { LiveRegion } from '@/ui/controls/LiveRegion';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { lightTint } from '@/ui/kits/v2/palette';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { font } from '@/ui/theme/fonts';
import { finalButtonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { useStoreDecision } from './AcceptanceBand';
import { ChangedContents } from './ChangedContents';
import { actionReason } from './merchantOrderDetail.copy';
import { canMerchantReject, type MerchantStep, nextMerchantStep, statusAfter, statusAtCounter } from './merchantOrders';
import { merchantOrdersCopy } from './merchantOrders.copy';
import { useIsChangingStatus } from './orderStatus.queries';
import { contentsKey, type StoreOrder } from './storeOrder';
import { useOrderStep } from './useOrderStep';

/**
 * A new MerchantStep does not compile until it has an icon here. It also needs a label of the same
 * key in merchantOrdersCopy and a target in statusAfter, as the button looks up all three by step.
 */
const icons: Record<MerchantStep, IconName> = {
  accept: 'checkmark-circle-outline',
  startPreparing: 'restaurant-outline',
  markReady: 'bag-check-outline',
};

/** Card of an order for which the store has nothing to do. It says why. */
export function OrderActionCard({ order, style }: { order: StoreOrder; style: StyleProp<ViewStyle> }) {
  const { language, palette } = useV2Look();
  return (
    <V2Section
      title={merchantOrdersCopy(language).refreshDetail}
      action={<Ionicons name="flash-outline" size={22} color={palette.blue} />}
      style={style}
    >
      <OrderActions order={order} />
    </V2Section>
  );
}

/** Buttons for what the store can do about the order now, or the reason why there are none. */
export function OrderActions({ order }: { order: StoreOrder }) {
  const { language, palette } = useV2Look();
  const copy = merchantOrdersCopy(language);
  const decision = useStoreDecision(order);
  const takeStep = useOrderStep();
  const isBusy = useIsChangingStatus(order.id);

  // The id keeps two orders with equal dishes apart, and the key changes when this order gets
  // other contents. Dishes listed in another sequence give the same key.
  const contents = `${order.id} ${contentsKey(order)}`;

  // The decision matters only while the order can still be rejected. With 'open', Reject is
  // offered and the reason comes from actionReason; with 'closing', Reject goes and the finalizing
  // text appears; with another value, the expired text does. Two buttons share the row, so the
  // width is asked for 2, otherwise for 1.
  const status = statusAtCounter(order.status);
  const isNew = canMerchantReject(status);
  const canReject = isNew && decision === 'open';
  const next = nextMerchantStep(order, decision === 'open');
  const width = inButtonRow(canReject && next ? 2 : 1);
  const lateReason = decision === 'closing' ? copy.acceptanceFinalizing : copy.acceptanceExpired;
  const reason = isNew && decision !== 'open' ? lateReason : actionReason(status, language);

  return (
    <>
      <ChangedContents order={order} />
      <View style={finalButtonRow}>
        {canReject && (
          <V2Button
            kind="secondary"
            icon="close-circle-outline"
            label={copy.reject}
            disabled={isBusy}
            // The button may appear under a finger that has just opened the order.
            agreesTo={contents}
            style={[width, { backgroundColor: lightTint(palette.red), borderColor: palette.red }]}
            onPress={() => takeStep(order, 'REJECTED')}
          />
        )}
        {next && (
          <V2Button
            icon={icons[next]}
            label={copy[next]}
            loading={isBusy}
            // The next step's button takes the same place, so a double press on "accept" must not start the preparation
            // too.
            agreesTo={`${next} ${contents}`}
            style={width}
            onPress={() => takeStep(order, statusAfter[next])}
          />
        )}
        {status === 'READY' && (
          <LiveRegion style={styles.rest}>
            <Text style={[styles.ready, { color: palette.green }]}>{copy.readyConfirmed}</Text>
            <Text style={[styles.text, { color: palette.muted }]}>{copy.awaitingDriver}</Text>
          </LiveRegion>
        )}
      </View>
      {reason && <Text style={[styles.text, { color: palette.muted }]}>{reason}</Text>}
    </>
  );
}

/**
 * Colours are added where the texts are drawn, since they come from the palette of the current
 * look.
 */
const styles = StyleSheet.create({
  rest: { flex: 1 },
  ready: { ...font.bold, fontSize: 16, lineHeight: 26 },
  text: { ...font.regular, fontSize: 13, lineHeight: 21 },
});
