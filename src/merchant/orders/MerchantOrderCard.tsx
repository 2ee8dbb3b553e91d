import Ionicons from '@expo/vector-icons/Ionicons';
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { Pressable, StyleSheet, type TextInstance, View } from 'react-native';
import type { OrderStatus } from '@/business/orders/orderStatus';
import { screenReader } from '@/platform/screenReader';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { formatMoney } from '@/ui/money/formatMoney';
import { useGuardedControl } from '@/ui/page/pressGuard';
import { borderRadius, shadows, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Badge } from '@/ui/widgets/Badge';
import { commerceColors } from '@/ui/widgets/commercePresentation';
import { merchantAccent, merchantAccentContrast, merchantDanger, merchantSuccess } from '../workspace/merchantColors';
import { AcceptanceBand, useStoreDecision } from './AcceptanceBand';
import { ChangedContents } from './ChangedContents';
import {
  canMerchantReject,
  classifyMerchantOrderQueue,
  type MerchantOrderQueue,
  nextMerchantStep,
  statusAfter,
  statusAtCounter,
} from './merchantOrders';
import {
  localizeMerchantOrderQueue,
  localizeMerchantOrderStatus,
  localizeMerchantPaymentMethod,
  merchantOrdersCopy,
} from './merchantOrders.copy';
import { OrderBadges } from './OrderBadges';
import { OrderContents } from './OrderContents';
import { customerLabel, displayOrderReference, shortAddress } from './orderInbox';
import { useIsChangingStatus } from './orderStatus.queries';
import { contentsKey, type StoreOrder } from './storeOrder';
import type { InboxRow } from './useSteadyInbox';

export type CardProps = InboxRow & {
  /** Whether the card is narrow: parts that are otherwise side by side then have a line each. */
  isCompact: boolean;
  /** Whether the preview beside the list shows this order. */
  isShown: boolean;
  /**
   * Position in the list. It is part of what a press agrees to: once an order leaves the list, the next one moves up
   * under the finger.
   */
  position: number;
  /** Whether the order above has just been decided. The focus of a screen reader then moves to this card. */
  isNext: boolean;
  /** Called once the focus of a screen reader has moved to this card. */
  onReached: () => void;
  onOpen: (order: StoreOrder) => void;
  /** Called by a press on the card outside of its buttons, if that does not open the order. */
  onShow?: (order: StoreOrder) => void;
  onStep: (order: StoreOrder, status: OrderStatus) => unknown;
};

/** What the store has to know before it decides stands above the buttons, everything else below. */
export function MerchantOrderCard(props: CardProps) {
  const { order, isGone, isNext, onReached, isCompact, isShown, position, onOpen, onShow = onOpen, onStep } = props;
  const { language } = useI18n();
  const { theme, isDark } = useTheme();
  const copy = merchantOrdersCopy(language);
  const status = statusAtCounter(order.status);
  const queue = classifyMerchantOrderQueue(status);
  const text = { color: theme.textSecondary };
  const reference = useRef<TextInstance>(null);
  const goOnHere = useEffectEvent(() => {
    if (reference.current) screenReader.focus(reference.current);
    onReached();
  });
  useEffect(() => {
    if (isNext) goOnHere();
  }, [isNext]);
  /** The card of an order that has gone keeps its height, so that the cards below it do not move. */
  const [height, setHeight] = useState<number>();

  return (
    <View
      onLayout={isGone ? undefined : ({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
      style={[
        styles.card,
        !isDark && shadows.sm,
        isGone && [styles.gone, { minHeight: height }],
        { backgroundColor: theme.card, borderColor: isShown ? merchantAccent : theme.cardBorder },
      ]}
    >
      <View style={[styles.stripe, { backgroundColor: stripeColor(queue) }]} />
      <CardText order={order} onPress={onShow}>
        <View style={styles.head}>
          <Text ref={reference} style={[styles.reference, { color: theme.text }]}>
            {displayOrderReference(order.id)}
          </Text>
          <Badge
            label={isGone ? localizeMerchantOrderStatus(status, language) : localizeMerchantOrderQueue(queue, language)}
          />
          <Text numberOfLines={1} style={[styles.customer, { color: theme.text }]}>
            {customerLabel(order)}
          </Text>
        </View>
        <AcceptanceBand order={order} />
        <OrderContents order={order} isShort={isGone || queue !== 'preparing'} />
        <ChangedContents order={order} />
      </CardText>
      <View style={[styles.footer, isCompact && styles.actionsFirst]}>
        <ActionPressable
          label={`${copy.openDetail} ${displayOrderReference(order.id)}`}
          // This button grows over the place of those that have gone, where a second tap may follow.
          agreesTo={isGone ? 'gone' : undefined}
          onPress={() => onOpen(order)}
          style={[styles.button, { borderWidth: 1, borderColor: theme.border }]}
        >
          <Text style={[styles.caption, { color: theme.text }]}>{copy.openDetail}</Text>
        </ActionPressable>
        {!isGone && <ActionRail order={order} isCompact={isCompact} position={position} onStep={onStep} />}
      </View>
      <CardText order={order} onPress={onShow}>
        <View style={styles.panels}>
          <Panel label={copy.total} value={formatMoney(order.total, language)} />
          <Panel label={copy.payment} value={localizeMerchantPaymentMethod(order.paymentMethod, language)} />
        </View>
        <OrderBadges order={order} />
        <View style={styles.address}>
          <Ionicons name="location-outline" size={18} color={theme.textSecondary} />
          <Text numberOfLines={2} style={[styles.small, styles.rest, text]}>
            {shortAddress(order, language)}
          </Text>
        </View>
        <Text numberOfLines={1} style={[styles.small, text]}>
          {`${copy.created}: ${formatDate(order.createdAt, 'dayAndTime', language) || order.createdAt || '-'}`}
        </Text>
      </CardText>
    </View>
  );
}

type CardTextProps = { order: StoreOrder; onPress: (order: StoreOrder) => void; children: ReactNode };

/** Texts of a card that take a press. They are hidden from screen readers, which use the button to open the order. */
function CardText({ order, onPress, children }: CardTextProps) {
  const control = useGuardedControl(order.id, false);
  return (
    <Pressable ref={control} accessible={false} focusable={false} onPress={() => onPress(order)} style={styles.body}>
      {children}
    </Pressable>
  );
}

function stripeColor(queue: MerchantOrderQueue): string {
  if (queue === 'new') return merchantAccent;
  return queue === 'failed' ? merchantDanger : commerceColors.info;
}

function Panel({ label, value }: { label: string; value: string }) {
  const { theme } = useTheme();
  return (
    <View style={[styles.panel, { backgroundColor: theme.surfaceSecondary }]}>
      <Text style={[styles.small, { color: theme.textSecondary }]}>{label}</Text>
      <Text style={[styles.value, { color: theme.text }]}>{value}</Text>
    </View>
  );
}

type ActionRailProps = Pick<CardProps, 'order' | 'isCompact' | 'position' | 'onStep'>;

/** Buttons for what the store can do about the order now. */
function ActionRail({ order, isCompact, position, onStep }: ActionRailProps) {
  const { language, palette } = useV2Look();
  const copy = merchantOrdersCopy(language);
  const isBusy = useIsChangingStatus(order.id);
  const canDecide = useStoreDecision(order) === 'open';
  const canReject = canDecide && canMerchantReject(order.status);
  const next = nextMerchantStep(order, canDecide);
  const isReady = statusAtCounter(order.status) === 'READY';
  if (!canReject && !next && !isReady) return null;
  const accepts = next === 'accept';
  // The buttons block for a moment when the next step, the position or the order's contents change under the finger.
  const terms = `${order.id} ${position} ${next} ${contentsKey(order)}`;

  return (
    <View style={[styles.rail, isCompact && styles.wideRail]}>
      {canReject && (
        <ActionPressable
          label={`${copy.reject} ${displayOrderReference(order.id)}`}
          disabled={isBusy}
          agreesTo={terms}
          onPress={() => void onStep(order, 'REJECTED')}
          style={[styles.reject, { borderColor: palette.red }]}
          blockedStyle={styles.blocked}
        >
          <Ionicons name="close" size={24} color={palette.red} />
        </ActionPressable>
      )}
      {isReady && (
        <View accessibilityLiveRegion="polite" style={styles.rest}>
          <Text style={[styles.ready, { color: palette.green }]}>{copy.readyConfirmed}</Text>
          <Text style={[styles.small, { color: palette.muted }]}>{copy.awaitingDriver}</Text>
        </View>
      )}
      {next && (
        <ActionPressable
          label={`${copy[next]} ${displayOrderReference(order.id)}`}
          disabled={isBusy}
          agreesTo={terms}
          onPress={() => void onStep(order, statusAfter[next])}
          style={[styles.button, styles.primary, { backgroundColor: accepts ? merchantSuccess : merchantAccent }]}
          blockedStyle={styles.blocked}
        >
          <Ionicons name={accepts ? 'checkmark' : 'checkmark-done'} size={20} color={merchantAccentContrast} />
          <Text style={[styles.caption, { color: merchantAccentContrast }]}>{copy[next]}</Text>
        </ActionPressable>
      )}
    </View>
  );
}

/** Space between "Reject" and its neighbours: a finger that slips would lose the order for good. */
const BESIDE_REJECT = 28;

const styles = StyleSheet.create({
  card: { flex: 1, overflow: 'hidden', borderWidth: 1, borderRadius: borderRadius.xl },
  gone: { opacity: 0.6 },
  stripe: { position: 'absolute', top: 0, bottom: 0, start: 0, width: 4 },
  // Tight spacing, so that a phone shows the first new order whole, including the button that accepts it.
  body: { gap: 6, padding: 12, paddingBottom: 6 },
  head: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  reference: { ...font.bold, fontSize: 16, lineHeight: 25 },
  customer: { ...font.semibold, flex: 1, fontSize: 14, lineHeight: 23 },
  small: { ...font.regular, fontSize: 12, lineHeight: 20 },
  rest: { flex: 1 },
  panels: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  panel: {
    flexGrow: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: spacing.sm,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.xs,
    borderRadius: borderRadius.md,
  },
  value: { ...font.semibold, fontSize: 13, lineHeight: 21 },
  address: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  footer: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: BESIDE_REJECT,
    marginTop: 'auto',
    paddingHorizontal: 12,
  },
  actionsFirst: { flexWrap: 'wrap-reverse' },
  button: {
    flexGrow: 1,
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.md,
    borderRadius: borderRadius.md,
  },
  primary: { flexShrink: 1 },
  rail: { flexGrow: 2, flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: BESIDE_REJECT },
  wideRail: { width: '100%' },
  reject: { width: 52, height: 44, alignItems: 'center', justifyContent: 'center', borderWidth: 1, borderRadius: 14 },
  blocked: { opacity: 0.55 },
  ready: { ...font.semibold, fontSize: 14, lineHeight: 22 },
  caption: { ...font.semibold, flexShrink: 1, fontSize: 14, lineHeight: 22, textAlign: 'center' },
});
