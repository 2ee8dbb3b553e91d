/*
 * Draws one order as a card: who ordered and its status, then the driver, the known times, and the
 * proof of delivery beside a button that opens the order. Two facts worked out first steer the
 * rest, namely whether the order is lost and whether it has a proof. Words about something that is
 * still to come are kept for orders that are not lost, while a known driver or an existing proof
 * is shown in either case. The times come from `trackingTimes`, which leaves out unknown ones, so
 * a new order may have none.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import type { Order } from '@/business/orders/order';
import { isLost } from '@/business/orders/orderStatus';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { localeValue } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { Button } from '@/ui/widgets/Button';
import { localizeMerchantOrderStatus } from '../orders/merchantOrders.copy';
import { displayOrderReference } from '../orders/orderInbox';
import { hasProof } from '../reports/performance';
import { MerchantPanel } from '../workspace/MerchantPanel';
import { merchantSuccess } from '../workspace/merchantColors';
import { trackingTimes } from './tracking';
import { trackingCopy, trackingTimeCopy } from './tracking.copy';

export function TrackedOrderCard({ order }: { order: Order }) {
  const { language } = useI18n();
  const { theme, isDark } = useTheme('merchant');
  const copy = trackingCopy[language];
  // The status chip and the driver block share this background.
  const ground = { backgroundColor: theme.surfaceSecondary };
  // Asked separately from the status, so that a lost order which does have a proof still shows it.
  const isProved = hasProof(order);
  /** Whether a driver and a proof of delivery may still follow. */
  const goesOn = !isLost(order.status);
  // The success colour is used for an existing proof in the light theme. In the dark theme both
  // cases have the same ink, and the icon and the words alone tell them apart.
  const proofInk = isProved && !isDark ? merchantSuccess : theme.textSecondary;

  // A lost order without a driver gets no driver block, because 'No driver assigned yet' would
  // promise one. If it has no proof either, the view around the proof is still drawn, but empty:
  // it grows to fill the row and so keeps the button at the end.
  return (
    <MerchantPanel style={styles.card}>
      <View style={styles.wrappingRow}>
        <View style={styles.who}>
          <Text style={[styles.strong, { color: theme.text }]}>{displayOrderReference(order.id)}</Text>
          <Text style={[styles.line, { color: theme.textSecondary }]}>{order.customerName ?? copy.customer}</Text>
        </View>
        <View style={[styles.chip, ground]}>
          <Text style={[styles.small, { color: theme.text }]}>
            {localizeMerchantOrderStatus(order.status, language)}
          </Text>
        </View>
      </View>
      {(goesOn || order.driverName) && (
        <View style={[styles.driver, ground]}>
          <Text style={[styles.small, { color: theme.textSecondary }]}>{copy.driver}</Text>
          <Text style={[styles.strong, { color: theme.text }]}>{order.driverName ?? copy.noDriver}</Text>
          {order.driverPhone && (
            <Text style={[styles.line, { color: theme.textSecondary }]}>
              {localeValue(order.driverPhone, language)}
            </Text>
          )}
        </View>
      )}
      <View style={styles.times}>
        {trackingTimes(order).map(({ key, at }) => (
          <View key={key} style={[styles.time, { borderColor: theme.border }]}>
            <Text style={[styles.small, { color: theme.textSecondary }]}>{trackingTimeCopy[language][key]}</Text>
            <Text style={[styles.small, { color: theme.text }]}>{formatDate(at, 'dayAndTime', language)}</Text>
          </View>
        ))}
      </View>
      <View style={styles.wrappingRow}>
        <View style={styles.proof}>
          {(goesOn || isProved) && (
            <>
              <Ionicons name={isProved ? 'checkmark-circle' : 'alert-circle-outline'} size={18} color={proofInk} />
              <Text style={[styles.small, styles.proofText, { color: proofInk }]}>
                {isProved ? copy.proofReady : copy.proofMissing}
              </Text>
            </>
          )}
        </View>
        <Button
          size="sm"
          label={copy.viewOrder}
          onPress={() => openScreen({ pathname: '/(merchant)/orders/[id]', params: { id: order.id } })}
        />
      </View>
    </MerchantPanel>
  );
}

/**
 * The card has `flex: 1` so that two cards in a row of the list get equal widths. The bases of 150
 * and 120 decide where a line wraps: three time boxes need 360 plus two gaps, and on a narrower
 * card the last one moves to the next line, where `flexGrow` lets it fill the width.
 */
const styles = StyleSheet.create({
  card: { flex: 1, gap: spacing.md },
  // Items that do not fit side by side wrap onto a new line.
  wrappingRow: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
  who: { flexGrow: 1, flexBasis: 150 },
  strong: { ...font.bold, fontSize: 14, lineHeight: 23 },
  line: { ...font.regular, fontSize: 13, lineHeight: 21 },
  small: { ...font.medium, fontSize: 12, lineHeight: 19 },
  chip: { paddingHorizontal: spacing.md, paddingVertical: spacing.xs, borderRadius: borderRadius.full },
  driver: { padding: spacing.md, borderRadius: borderRadius.md },
  times: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  time: { flexGrow: 1, flexBasis: 120, padding: spacing.sm, borderWidth: 1, borderRadius: borderRadius.sm },
  proof: { flexGrow: 1, flexShrink: 1, flexBasis: 150, flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
  proofText: { flexShrink: 1 },
});
