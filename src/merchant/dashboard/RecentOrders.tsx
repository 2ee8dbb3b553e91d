/*
 * Shows the few orders with the latest `updatedAt` as rows that open the order, below a heading
 * with a link to the full list. `RecentOrders` picks the orders from the read it is given and
 * leaves the waiting and empty states to `ReadView`. `RecentOrder` turns one order into its texts,
 * which serve both the visible row and its label.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import type { Order } from '@/business/orders/order';
import { hasFailed } from '@/core/queryCache';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection, localeArrow } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { type Read, ReadView } from '@/ui/reads/ReadView';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { localizeMerchantOrderStatus, merchantOrdersCopy } from '../orders/merchantOrders.copy';
import { MerchantPanel } from '../workspace/MerchantPanel';
import { recentOrders } from './dashboard';
import { dashboardCopy } from './dashboard.copy';

/** The orders that changed last. A failed read is reported by `OrderActivity` above, not here. */
export function RecentOrders({ read }: { read: Read<Order[]> }) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const copy = dashboardCopy[language];

  // Without data this is an empty list, which is harmless: the rows below are built in a function
  // that is handed to `ReadView`.
  const recent = recentOrders(read.data ?? []);
  // Only a failure with nothing to show removes the section, heading included. If an earlier
  // answer is still there, its orders stay on view, and `failure={false}` keeps `ReadView` from
  // reporting the failure a second time.
  if (!read.data && hasFailed(read)) return null;

  return (
    <View style={styles.section}>
      <View style={styles.heading}>
        <Text role="heading" style={[styles.title, { color: theme.text }]}>
          {copy.recentOrders}
        </Text>
        <ActionPressable
          role="link"
          label={copy.viewAll}
          onPress={() => openScreen('/(merchant)/orders')}
          style={styles.all}
        >
          <Text style={[styles.allText, { color: theme.tint }]}>{copy.viewAll}</Text>
        </ActionPressable>
      </View>
      <ReadView
        read={read}
        failure={false}
        empty={
          <MerchantPanel>
            <Text style={[styles.customer, { color: theme.textSecondary }]}>{copy.empty}</Text>
          </MerchantPanel>
        }
      >
        {() => (
          <MerchantPanel style={styles.panel}>
            {recent.map((order, index) => (
              <RecentOrder key={order.id} order={order} isFirst={index === 0} />
            ))}
          </MerchantPanel>
        )}
      </ReadView>
    </View>
  );
}

/**
 * The last eight characters are enough to recognise an order: "order-12345678" becomes
 * "#12345678". A shorter id is shown whole. This is for display only; navigation uses the full id.
 */
const shortOrderId = (id: string) => `#${id.slice(-8)}`;

/**
 * One row of the list. `isFirst` leaves out the top border, so lines appear between rows but not
 * along the edge of the panel.
 */
function RecentOrder({ order, isFirst }: { order: Order; isFirst: boolean }) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const { id } = order;
  // Only a missing name (null or undefined) is replaced by the general word for a customer. An
  // empty text would be shown as it is.
  const customer = order.customerName ?? dashboardCopy[language].customer;
  const amount = formatMoney(order.total, language);
  // Its bag is still on the counter, but the number of ready orders above does not count it.
  const isFetched = order.status === 'ASSIGNED';
  // An assigned order gets the text for waiting on a driver instead of the usual name of its
  // status, because it has not left the store yet. The other statuses keep their usual names.
  const status = isFetched
    ? merchantOrdersCopy(language).awaitingDriver
    : localizeMerchantOrderStatus(order.status, language);

  // The label joins number, customer, amount and status in the order in which the row shows them,
  // so it says the same as the row. A text added to the row should be added to the label too.
  return (
    <ActionPressable
      label={[shortOrderId(id), customer, amount, status].join(', ')}
      onPress={() => openScreen({ pathname: '/(merchant)/orders/[id]', params: { id } })}
      style={[styles.order, !isFirst && { borderTopWidth: 1, borderTopColor: theme.border }]}
    >
      <View style={styles.who}>
        <Text style={[styles.id, { color: theme.textSecondary }]}>{inOwnDirection(shortOrderId(id))}</Text>
        <Text numberOfLines={1} style={[styles.customer, { color: theme.text }]}>
          {customer}
        </Text>
      </View>
      <View style={styles.state}>
        <Text style={[styles.amount, { color: theme.text }]}>{amount}</Text>
        <View style={[styles.pill, { backgroundColor: theme.surfaceSecondary }]}>
          <Text style={[styles.status, { color: theme.textSecondary }]}>{status}</Text>
        </View>
      </View>
      <Ionicons name={localeArrow(language)} size={17} color={theme.textTertiary} />
    </ActionPressable>
  );
}

/**
 * In a row, `who` takes the width that the amount, status and arrow leave over, so a long name is
 * cut to one line there and does not push them out. `customer` also styles the text of the empty
 * panel, so a change to it shows in both places.
 */
const styles = StyleSheet.create({
  section: { gap: spacing.md },
  heading: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  title: { ...font.bold, flex: 1, fontSize: 18, lineHeight: 28 },
  all: { justifyContent: 'center' },
  allText: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  panel: { paddingVertical: spacing.xs },
  order: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, paddingVertical: spacing.md },
  who: { flex: 1 },
  id: { ...font.medium, fontSize: 12, lineHeight: 19 },
  customer: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  state: { alignItems: 'flex-end', gap: spacing.xs },
  amount: { ...font.bold, fontSize: 14, lineHeight: 23 },
  pill: { paddingHorizontal: spacing.sm, paddingVertical: 2, borderRadius: borderRadius.full },
  status: { ...font.medium, fontSize: 11, lineHeight: 17 },
});
