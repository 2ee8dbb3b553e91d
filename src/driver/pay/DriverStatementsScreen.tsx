import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { PayoutStatement } from '@/finance/statements/driverFinance';
import { Button } from '@/ui/controls/Button';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { localeValue } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { ListPage } from '@/ui/page/ListPage';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { EmptyState } from '@/ui/widgets/DriverEmptyState';
import { driverPortalLabel } from '../driver.copy';
import { formatDriverDateTime, localizeDriverPaymentMethod } from '../driverLabels';
import { useDriverPayouts } from '../pay.queries';
import { StatementHead } from './StatementHead';

type PaidOrder = PayoutStatement['orderDetails'][number];

/**
 * A row of the list: the head of a statement or one of its orders. A card consists of several rows, because a statement
 * can hold hundreds of orders.
 */
type Row = { statement: PayoutStatement; order?: PaidOrder; isOpen: boolean; isLast: boolean };

function rowsOf(statement: PayoutStatement, isOpen: boolean): Row[] {
  const orders = isOpen ? statement.orderDetails : [];
  return [
    { statement, isOpen, isLast: orders.length === 0 },
    ...orders.map((order, index) => ({ statement, order, isOpen, isLast: index === orders.length - 1 })),
  ];
}

/** The driver's statements with the orders that they pay. The orders of the latest statement are unfolded at first. */
export function DriverStatementsScreen() {
  const { language } = useI18n();
  const payouts = useDriverPayouts();
  const [chosen, setChosen] = useState<Record<string, boolean>>({});
  return (
    <ListPage
      icon="document-text-outline"
      title={driverPortalLabel(language, 'statements')}
      subtitle={driverPortalLabel(language, 'earningsLedger')}
      read={payouts}
      failure={{ title: driverPortalLabel(language, 'read_error') }}
      empty={
        <EmptyState
          icon="document-text-outline"
          title={driverPortalLabel(language, 'noStatements')}
          description={driverPortalLabel(language, 'noPayoutRows')}
        />
      }
      rows={payouts.data?.flatMap((statement, index) => rowsOf(statement, chosen[statement.id] ?? index === 0))}
      keyOf={({ statement, order }) => `${statement.id} ${order?.orderId ?? ''}`}
      getItemType={({ order }) => (order ? 'order' : 'head')}
      renderRow={(row) => (
        <StatementRow {...row} onToggle={() => setChosen({ ...chosen, [row.statement.id]: !row.isOpen })} />
      )}
      gap={0}
    />
  );
}

function StatementRow({ statement, order, isOpen, isLast, onToggle }: Row & { onToggle: () => void }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const colors = { backgroundColor: theme.card, borderColor: theme.cardBorder };
  const count = statement.orderDetails.length;
  const deliveries = `${formatCount(count, language)} ${driverPortalLabel(language, 'deliveries')}`;
  return (
    <View style={[styles.row, !order && styles.first, isLast && styles.last, colors]}>
      {order ? <PaidOrderLines order={order} /> : <StatementHead statement={statement} />}
      {!order && count > 0 && (
        <Button
          kind="secondary"
          label={deliveries}
          spokenLabel={`${deliveries}, ${statement.statementNumber}`}
          expanded={isOpen}
          endIcon={isOpen ? 'chevron-up' : 'chevron-down'}
          onPress={onToggle}
          style={styles.toggle}
        />
      )}
    </View>
  );
}

function PaidOrderLines({ order }: { order: PaidOrder }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const main = [styles.main, { color: theme.text }];
  const quiet = [styles.quiet, { color: theme.textSecondary }];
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
        <Text fits style={main}>
          {formatMoney(order.driverPayout, language)}
        </Text>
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
  row: { paddingHorizontal: 16, borderStartWidth: 1, borderEndWidth: 1 },
  first: { paddingTop: 16, borderTopWidth: 1, borderTopStartRadius: 26, borderTopEndRadius: 26 },
  last: {
    marginBottom: 14,
    paddingBottom: 16,
    borderBottomWidth: 1,
    borderBottomStartRadius: 26,
    borderBottomEndRadius: 26,
  },
  toggle: { marginTop: 12 },
  order: { marginTop: 12, paddingTop: 12, borderTopWidth: StyleSheet.hairlineWidth },
  pair: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: 12 },
  main: { ...font.semibold, fontSize: 16, lineHeight: 26 },
  quiet: { ...font.regular, fontSize: 14, lineHeight: 24 },
});
