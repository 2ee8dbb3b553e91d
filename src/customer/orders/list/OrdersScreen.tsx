import { useIsFocused } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { isFinished } from '@/business/orders/orderStatus';
import { useCheckoutAttempt } from '@/checkout/attempt/useCheckoutAttempt';
import { customerCheckoutLabel } from '@/checkout/orderLabels';
import { serverNow } from '@/core/serverClock';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { ListPage } from '@/ui/page/ListPage';
import { spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { useOrders } from '../orders.queries';
import { useCustomerReorder } from '../reorder';
import { OrderCard } from './OrderCard';
import { OrdersHeading } from './OrdersHeading';
import { type OrderRow, type OrderSection, orderRows, rowKey } from './orderRows';
import { ordersScreenCopy } from './ordersScreen.copy';

const TWO_COLUMNS_FROM = 760;

/** All orders of the customer: active ones first, then past ones. */
export function OrdersScreen() {
  const { language } = useI18n();
  const { width } = useWindowDimensions();
  const { errorTitle: title, errorBody: body, retry } = ordersScreenCopy(language);

  const orders = useOrders();
  const { reorder, pending } = useCustomerReorder();
  const [startedAt, startAnew] = useState(serverNow);
  const orderedAt = Date.parse(useCheckoutAttempt().read.data?.createdAt ?? '');
  // Not before the next visit: until then, the order may have been refused.
  if (useIsFocused() && orderedAt > startedAt) startAnew(orderedAt);

  const columns = width >= TWO_COLUMNS_FROM ? 2 : 1;
  const activeCount = orders.data?.filter(({ status }) => !isFinished(status)).length;

  function renderRow(row: OrderRow) {
    if (row.kind === 'title') return <SectionTitle section={row.section} />;
    if (row.kind === 'none') return <NoOrders section={row.section} />;
    return (
      <View style={styles.cards}>
        {row.orders.map((order) => (
          <View key={order.id} style={styles.card}>
            <OrderCard order={order} isReorderOff={pending} onReorder={reorder} />
          </View>
        ))}
        {row.orders.length < columns && <View style={styles.card} />}
      </View>
    );
  }

  return (
    <ListPage
      // After a new order the list begins anew, as somebody who orders again is far down in it.
      key={`${columns} ${startedAt}`}
      width="wide"
      heading={
        <OrdersHeading
          active={activeCount}
          past={orders.data && orders.data.length - (activeCount ?? 0)}
          onRefresh={() => orders.refetch()}
        />
      }
      read={orders}
      failure={{ title, body, retry }}
      rows={orders.data && orderRows(orders.data, columns)}
      keyOf={rowKey}
      getItemType={({ kind }) => kind}
      renderRow={renderRow}
      gap={0}
    />
  );
}

const titles = { active: 'activeOrders', past: 'pastOrders' } as const satisfies Record<OrderSection, string>;
const noneOf = { active: 'noActiveOrders', past: 'noPastOrders' } as const satisfies Record<OrderSection, string>;

function SectionTitle({ section }: { section: OrderSection }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <Text role="heading" style={[styles.title, { color: theme.text }]}>
      {customerCheckoutLabel(language, titles[section])}
    </Text>
  );
}

function NoOrders({ section }: { section: OrderSection }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <Text style={[styles.none, { color: theme.textSecondary }]}>
      {customerCheckoutLabel(language, noneOf[section])}
    </Text>
  );
}

const styles = StyleSheet.create({
  cards: { flexDirection: 'row', gap: spacing.md, paddingBottom: spacing.md },
  card: { flex: 1 },
  title: { ...font.bold, marginBottom: spacing.sm, fontSize: 18, lineHeight: 29 },
  none: { ...font.regular, paddingBottom: spacing.md, fontSize: 14, lineHeight: 23 },
});
