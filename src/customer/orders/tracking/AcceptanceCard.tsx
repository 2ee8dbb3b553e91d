/*
 * Turns the order and a clock reading into a timer with a line of text below it. On each render
 * the countdown function derives afresh whether the card shows, what the timer reads and whether
 * the time is urgent or finalizing; the component keeps no state of its own and only maps these
 * answers to colours and wording.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet } from 'react-native';
import { deriveMerchantAcceptanceCountdown, monotonicNow } from '@/business/orders/acceptanceCountdown';
import { customerCheckoutLabel } from '@/checkout/orderLabels';
import { useClock } from '@/core/useClock';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { font } from '@/ui/theme/fonts';
import type { TrackedOrder } from './trackedOrder';

/**
 * Countdown of the time that the store has left to accept the order. It renders every second, so it stands in a
 * component of its own.
 */
export function AcceptanceCard({ order }: { order: TrackedOrder }) {
  const { language, palette } = useV2Look();
  // Without a deadline, or with one marked legacy, the clock gets null instead of an interval of
  // 1000 ms.
  const hasWindow = Boolean(order.storeDecisionDeadlineAt) && !order.storeDecisionLegacy;
  const now = useClock(monotonicNow, hasWindow ? 1000 : null);
  const { visible, formatted, urgent, finalizing } = deriveMerchantAcceptanceCountdown(order, now);
  // This return stands below the hooks, because React needs them called in the same order on every
  // render.
  if (!visible) return null;

  return (
    <V2Section
      title={customerCheckoutLabel(language, 'storeConfirmationHold')}
      action={<Ionicons name="timer-outline" size={24} color={urgent ? palette.amber : palette.blue} />}
      style={urgent && { borderColor: palette.amber }}
    >
      <Text role="timer" style={[styles.time, { color: urgent ? palette.amber : palette.text }]}>
        {formatted}
      </Text>
      <Text accessibilityLiveRegion="polite" style={[styles.note, { color: palette.muted }]}>
        {customerCheckoutLabel(language, finalizing ? 'storeConfirmationFinalizing' : 'storeConfirmationRemaining')}
      </Text>
    </V2Section>
  );
}

/**
 * Digits of equal width keep the centred time from shifting as it counts.
 */
const styles = StyleSheet.create({
  time: { ...font.bold, fontSize: 38, lineHeight: 50, textAlign: 'center', fontVariant: ['tabular-nums'] },
  note: { ...font.regular, fontSize: 14, lineHeight: 23, textAlign: 'center' },
});
