import { FlashList } from '@shopify/flash-list';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { PayoutStatement } from '@/finance/statements/driverFinance';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText, localeValue } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { ReadNotice, ReadPlaceholder } from '@/ui/reads/ReadView';
import { useScreenEnd } from '@/ui/screenEnd';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { EmptyState } from '@/ui/widgets/DriverEmptyState';
import { DriverPageHeading } from '@/ui/widgets/DriverPageHeading';
import { useManualRefresh } from '@/ui/widgets/useManualRefresh';
import { driverPortalLabel } from '../driver.copy';
import { formatDriverDateTime, localizeDriverPaymentMethod } from '../driverLabels';
import { useDriverPayouts } from '../pay.queries';
import { StatementHead } from './StatementHead';

const WIDEST_LIST = 720;
const MARGIN = 16;

type PaidOrder = PayoutStatement['orderDetails'][number];

/** A statement can hold hundreds of orders, so each is a row of its own, and a card is made of rows. */
type Row = { statement: PayoutStatement; order?: PaidOrder; isLast: boolean };

function rowsOf(statements: PayoutStatement[]): Row[] {
  return statements.flatMap((statement) => {
    const orders = statement.orderDetails;
    return [
      { statement, isLast: orders.length === 0 },
      ...orders.map((order, index) => ({ statement, order, isLast: index === orders.length - 1 })),
    ];
  });
}

/** Each statement with the orders that it pays. */
export function DriverStatementsScreen() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { top } = useSafeAreaInsets();
  const { width } = useWindowDimensions();
  const end = useScreenEnd();
  const payouts = useDriverPayouts();
  const refresh = useManualRefresh(payouts.refetch);
  const failure = { title: driverPortalLabel(language, 'read_error') };

  return (
    <FlashList
      renderScrollComponent={SteadyScroll}
      data={rowsOf(payouts.data ?? [])}
      keyExtractor={({ statement, order }) => `${statement.id} ${order?.orderId ?? ''}`}
      getItemType={({ order }) => (order ? 'order' : 'head')}
      renderItem={({ item }) => <StatementRow {...item} />}
      ListHeaderComponent={
        <View style={styles.header}>
          <DriverPageHeading
            icon="document-text-outline"
            title={driverPortalLabel(language, 'statements')}
            subtitle={driverPortalLabel(language, 'earningsLedger')}
          />
          <ReadNotice read={payouts} failure={failure} />
        </View>
      }
      ListEmptyComponent={
        <ReadPlaceholder
          read={payouts}
          failure={failure}
          empty={
            <EmptyState
              icon="document-text-outline"
              title={driverPortalLabel(language, 'noStatements')}
              description={driverPortalLabel(language, 'noPayoutRows')}
            />
          }
        />
      }
      {...refresh}
      showsVerticalScrollIndicator={false}
      style={{ backgroundColor: theme.background }}
      contentContainerStyle={{
        paddingTop: top + 16,
        paddingBottom: end,
        paddingHorizontal: MARGIN + Math.max(0, (width - WIDEST_LIST) / 2),
      }}
    />
  );
}

function StatementRow({ statement, order, isLast }: Row) {
  const { theme } = useTheme();
  const colors = { backgroundColor: theme.card, borderColor: theme.cardBorder };
  return (
    <View style={[styles.row, !order && styles.first, isLast && styles.last, colors]}>
      {order ? <PaidOrderLines order={order} /> : <StatementHead statement={statement} />}
    </View>
  );
}

function PaidOrderLines({ order }: { order: PaidOrder }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const main = [styles.main, localeText(language), { color: theme.text }];
  const quiet = [styles.quiet, localeText(language), { color: theme.textSecondary }];
  const store = order.storeName || order.storeId;
  const facts = [
    ['paymentChannel', localizeDriverPaymentMethod(order.paymentChannel, language)],
    ['orderValue', formatMoney(order.orderValue, language)],
    ['payoutAmount', formatMoney(order.driverPayout, language)],
  ] as const;
  return (
    <View style={[styles.order, { borderColor: theme.border }]}>
      <View style={styles.pair}>
        <Text style={main}>{localeValue(order.orderNumber, language)}</Text>
        <Text style={main}>{formatMoney(order.driverPayout, language)}</Text>
      </View>
      {store && <Text style={quiet}>{store}</Text>}
      <Text style={quiet}>{formatDriverDateTime(order.deliveredAt, language)}</Text>
      {facts.map(([label, value]) => (
        <Text key={label} style={quiet}>{`${driverPortalLabel(language, label)}: ${value}`}</Text>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { gap: 14 },
  row: { paddingHorizontal: 16, borderStartWidth: 1, borderEndWidth: 1 },
  first: { paddingTop: 16, borderTopWidth: 1, borderTopStartRadius: 26, borderTopEndRadius: 26 },
  last: {
    marginBottom: 14,
    paddingBottom: 16,
    borderBottomWidth: 1,
    borderBottomStartRadius: 26,
    borderBottomEndRadius: 26,
  },
  order: { marginTop: 12, paddingTop: 12, borderTopWidth: StyleSheet.hairlineWidth },
  pair: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: 12 },
  main: { ...font.semibold, fontSize: 16, lineHeight: 26 },
  quiet: { ...font.regular, fontSize: 14, lineHeight: 24 },
});
