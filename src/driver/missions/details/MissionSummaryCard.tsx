/*
 * Sums up a mission at a glance: customer, reference, status badge, payment and the time of the
 * last update. Everything is derived from the order while rendering, with no state and no actions.
 * How many stops the order has decides whether payment method and total may appear, because they
 * describe a single order and not a mission over several stores.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import type { Order } from '@/business/orders/order';
import { type OrderPhase, phaseOf } from '@/business/orders/orderStatus';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { Badge, type BadgeProps } from '@/ui/widgets/Badge';
import { formatDriverDateTime, localizeDriverMissionStatus, localizeDriverPaymentMethod } from '../../driverLabels';
import { driverText } from '../../kit/driverText';
import { missionCardCopy } from '../missionCard.copy';
import { cashToCollect, missionStatus } from '../missionModel';
import { missionStopsCopy } from './missionStops.copy';

/**
 * Only the phases that stand out have an entry. The others yield undefined, and the badge falls
 * back to "info".
 */
const variants: Partial<Record<OrderPhase, BadgeProps['variant']>> = {
  handedOver: 'warning',
  delivered: 'success',
  lost: 'error',
};

/** Customer, number, status and total of a mission. The cash to collect stands at its next stop. */
export function MissionSummaryCard({ order }: { order: Order }) {
  const { language, t } = useI18n();
  const { theme } = useTheme();
  const quiet = [driverText.body, { color: theme.textSecondary }];
  const copy = missionCardCopy[language];
  const updatedAt = inOwnDirection(formatDriverDateTime(order.updatedAt, language));
  // Used for both the badge's label and its colour, so the two cannot describe different statuses.
  const status = missionStatus(order);
  // An order without navigation counts as 0 stops and thus as one order; two stops or more hide
  // the payment method and the total.
  const isOneOrder = (order.navigation?.stops.length ?? 0) <= 1;
  // Compares the formatted texts, so amounts that read the same to the driver count as equal. With
  // a total of 25 and 25 to collect, the total line is left out, as it would repeat the cash; with
  // 20 to collect it is shown. Only the first entry of `cashToCollect` is considered.
  const isTotalInCash = formatMoney(cashToCollect(order)?.[0], language) === formatMoney(order.total, language);

  // An empty customer name or order reference falls back to a general word, because `||` also
  // replaces an empty string, which `??` would keep.
  return (
    <Card>
      <View style={styles.head}>
        <View style={styles.rest}>
          <Text role="heading" style={[styles.name, { color: theme.text }]}>
            {order.customerName || copy.customer}
          </Text>
          <Text style={quiet}>{order.navigation?.orderReference || missionStopsCopy[language].mission}</Text>
        </View>
        <Badge
          size="md"
          label={localizeDriverMissionStatus(status, language)}
          variant={variants[phaseOf(status)] ?? 'info'}
        />
      </View>
      <View style={[styles.money, { backgroundColor: theme.surfaceSecondary }]}>
        {/* The orders of several stores may each be paid in another way. */}
        {isOneOrder && (
          <View style={styles.line}>
            <Ionicons name="wallet-outline" size={24} color={baseColors.info} />
            <Text style={[driverText.body, styles.rest, { color: theme.text }]}>
              {localizeDriverPaymentMethod(order.paymentMethod, language)}
            </Text>
          </View>
        )}
        {isOneOrder && !isTotalInCash && (
          <Text style={quiet}>{`${copy.orderTotal}: ${formatMoney(order.total, language)}`}</Text>
        )}
        <Text style={quiet}>{`${t('common.lastUpdated')}: ${updatedAt}`}</Text>
      </View>
    </Card>
  );
}

/**
 * `rest` claims 170 before it grows, and `head` may wrap. In a row 300 wide, with the gap of 10, a
 * badge up to 120 stays beside the name; a wider one moves to the next line instead of squeezing
 * the name.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  rest: { flexGrow: 1, flexShrink: 1, flexBasis: 170 },
  name: { ...font.bold, fontSize: 22, lineHeight: 35 },
  money: { gap: 4, padding: 14, borderRadius: 18 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
});
