import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { deriveMerchantAcceptanceCountdown, monotonicNow } from '@/business/orders/acceptanceCountdown';
import type { Order } from '@/business/orders/order';
import { useClock } from '@/core/useClock';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { canMerchantReject, isMerchantDecisionTimed } from './merchantOrders';
import { merchantOrdersCopy } from './merchantOrders.copy';

/**
 * Countdown of the store's time to accept an order. It redraws itself every second without redrawing the card around
 * it.
 */
export function AcceptanceBand({ order, isLarge = false }: { order: Order; isLarge?: boolean }) {
  const { language, palette } = useV2Look();
  const copy = merchantOrdersCopy(language);
  const now = useClock(monotonicNow, canMerchantReject(order.status) ? 1000 : null);
  const { visible, formatted, urgent, finalizing } = deriveMerchantAcceptanceCountdown(order, now);
  if (!visible) return null;
  const ink = urgent ? palette.amber : palette.text;

  return (
    <View
      style={[styles.band, { backgroundColor: palette.soft, borderColor: urgent ? palette.amber : palette.border }]}
    >
      <Ionicons name="timer-outline" size={isLarge ? 28 : 22} color={ink} />
      <View style={styles.texts}>
        <Text style={[styles.label, { color: palette.muted }]}>{copy.acceptanceWindow}</Text>
        {finalizing && (
          <Text accessibilityLiveRegion="polite" style={[styles.label, { color: palette.muted }]}>
            {copy.acceptanceFinalizing}
          </Text>
        )}
      </View>
      <Text role="timer" style={[styles.time, isLarge && styles.largeTime, { color: ink }]}>
        {formatted}
      </Text>
    </View>
  );
}

/**
 * Whether the store may still accept or reject the order. "closing" means that the time is up and the server is about
 * to expire the order. Redraws only when the answer changes, not every second.
 */
export function useStoreDecision(order: Order): 'open' | 'closing' | 'over' {
  const isTimed = isMerchantDecisionTimed(order);
  const decision = useClock(() => decisionOn(order), isTimed ? 1000 : null);
  return isTimed ? decision : 'open';
}

function decisionOn(order: Order) {
  const { canDecide, finalizing } = deriveMerchantAcceptanceCountdown(order);
  if (canDecide) return 'open';
  return finalizing ? 'closing' : 'over';
}

const styles = StyleSheet.create({
  band: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.xs,
    borderWidth: 1,
    borderRadius: borderRadius.md,
  },
  texts: { flex: 1 },
  label: { ...font.medium, fontSize: 13, lineHeight: 21 },
  time: { ...font.bold, fontSize: 20, lineHeight: 30, fontVariant: ['tabular-nums'] },
  largeTime: { fontSize: 34, lineHeight: 46 },
});
