import { FlashList } from '@shopify/flash-list';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { customerCheckoutLabel } from '@/checkout/orderLabels';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText } from '@/ui/locale/locale';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { ReadNotice, ReadPlaceholder } from '@/ui/reads/ReadView';
import { useScreenEnd } from '@/ui/screenEnd';
import { spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { isActiveOrder } from '../orderRules';
import { useOrders } from '../orders.queries';
import { useCustomerReorder } from '../reorder';
import { OrderCard } from './OrderCard';
import { OrdersHeading } from './OrdersHeading';
import { type OrderRow, type OrderSection, orderRows, rowKey } from './orderRows';
import { ordersScreenCopy } from './ordersScreen.copy';

const TWO_COLUMNS_FROM = 760;

/** Everything that the customer has ordered: what is under way, then what is over. */
export function OrdersScreen() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { width } = useWindowDimensions();
  const { top } = useSafeAreaInsets();
  const end = useScreenEnd();
  const { errorTitle: title, errorBody: body, retry } = ordersScreenCopy(language);

  const orders = useOrders();
  const { reorder, pending } = useCustomerReorder();

  const columns = width >= TWO_COLUMNS_FROM ? 2 : 1;
  const activeCount = orders.data?.filter(({ status }) => isActiveOrder(status)).length;
  const failure = { title, body, retry };

  const header = (
    <View style={styles.header}>
      <OrdersHeading
        active={activeCount}
        past={orders.data && orders.data.length - (activeCount ?? 0)}
        isReading={orders.isFetching}
        onRefresh={() => orders.refetch()}
      />
      <ReadNotice read={orders} failure={failure} />
    </View>
  );

  function renderRow(row: OrderRow) {
    if (row.kind === 'title') return <SectionTitle section={row.section} />;
    if (row.kind === 'none') return <NoOrders section={row.section} />;
    return (
      <View style={styles.cards}>
        {row.orders.map((order) => (
          <OrderCard key={order.id} order={order} isReorderOff={pending} onReorder={reorder} />
        ))}
        {row.orders.length < columns && <View style={styles.free} />}
      </View>
    );
  }

  return (
    <View style={[styles.screen, { backgroundColor: theme.background, paddingTop: top }]}>
      <FlashList
        renderScrollComponent={SteadyScroll}
        key={columns}
        data={orders.data && orderRows(orders.data, columns)}
        keyExtractor={rowKey}
        getItemType={({ kind }) => kind}
        renderItem={({ item }) => renderRow(item)}
        ListHeaderComponent={header}
        ListEmptyComponent={<ReadPlaceholder read={orders} failure={failure} />}
        maintainVisibleContentPosition={{ disabled: true }}
        style={styles.page}
        contentContainerStyle={{ paddingHorizontal: spacing.lg, paddingBottom: end }}
        showsVerticalScrollIndicator={false}
      />
    </View>
  );
}

const titles = { active: 'activeOrders', past: 'pastOrders' } as const satisfies Record<OrderSection, string>;
const noneOf = { active: 'noActiveOrders', past: 'noPastOrders' } as const satisfies Record<OrderSection, string>;

function SectionTitle({ section }: { section: OrderSection }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <Text role="heading" style={[styles.title, localeText(language), { color: theme.text }]}>
      {customerCheckoutLabel(language, titles[section])}
    </Text>
  );
}

function NoOrders({ section }: { section: OrderSection }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <Text style={[styles.none, localeText(language), { color: theme.textSecondary }]}>
      {customerCheckoutLabel(language, noneOf[section])}
    </Text>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  page: { width: '100%', maxWidth: 1100, alignSelf: 'center' },
  header: { gap: spacing.md, paddingTop: spacing.md },
  cards: { flexDirection: 'row', gap: spacing.md, paddingBottom: spacing.md },
  free: { flex: 1 },
  title: { ...font.bold, marginTop: spacing.lg, marginBottom: spacing.sm, fontSize: 18, lineHeight: 29 },
  none: { ...font.regular, paddingBottom: spacing.md, fontSize: 14, lineHeight: 23 },
});
