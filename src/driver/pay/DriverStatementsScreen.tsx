import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { beyondParts, type Money } from '@/core/money';
import { hasFailed } from '@/core/queryCache';
import { financePresentationCopy } from '@/finance/financePresentation.copy';
import { earnedSince, NOT_ON_STATEMENT, type PayoutStatement } from '@/finance/statements/driverFinance';
import { useDriverEarnings } from '@/finance/statements/roleFinance.queries';
import { Button } from '@/ui/controls/Button';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { localeValue } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { ListPage } from '@/ui/page/ListPage';
import { ReadPlaceholder } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { EmptyState } from '@/ui/widgets/DriverEmptyState';
import { driverPortalLabel } from '../driver.copy';
import { formatDriverDateTime, localizeDriverPaymentMethod } from '../driverLabels';
import { readFailure } from '../kit/ReadFailure';
import { useDriverPayouts } from '../pay.queries';
import { StatementHead } from './StatementHead';

type PaidOrder = PayoutStatement['orderDetails'][number];

/**
 * A row of the list: the head of a statement or one of its orders. A card consists of several rows, because a statement
 * can hold hundreds of orders.
 */
type Row = { statement: PayoutStatement; order?: PaidOrder; rest?: Money; isOpen: boolean; isLast: boolean };

function rowsOf(statement: PayoutStatement, isOpen: boolean): Row[] {
  const { orderDetails, totalDue } = statement;
  const orders = isOpen ? orderDetails.map((order) => ({ order })) : [];
  const rest = beyondParts(
    totalDue,
    orders.map(({ order }) => order.driverPayout),
  );
  const rows: Pick<Row, 'order' | 'rest'>[] = [{}, ...orders, ...(rest ? [{ rest }] : [])];
  return rows.map((row, index) => ({ ...row, statement, isOpen, isLast: index === rows.length - 1 }));
}

/**
 * What is on no statement yet, then the driver's statements with the orders that they pay. The latest orders are unfolded
 * at first.
 */
export function DriverStatementsScreen() {
  const { language } = useI18n();
  const payouts = useDriverPayouts();
  const earnings = useDriverEarnings();
  const [chosen, setChosen] = useState<Record<string, boolean>>({});
  const statements = payouts.data && [...earnedSince(payouts.data, earnings.data ?? []), ...payouts.data];
  // Before the first statement, the earnings decide whether there is anything to show.
  const isFirstWeek = payouts.data?.length === 0;
  const isLatest = ({ id, status }: PayoutStatement) => status === NOT_ON_STATEMENT || id === payouts.data?.[0]?.id;
  return (
    <ListPage
      icon="document-text-outline"
      title={driverPortalLabel(language, 'statements')}
      subtitle={driverPortalLabel(language, 'earningsLedger')}
      read={isFirstWeek ? earnings : payouts}
      failure={{ title: driverPortalLabel(language, 'read_error') }}
      onRefresh={() => Promise.all([payouts.refetch(), earnings.refetch()])}
      head={
        payouts.data &&
        !isFirstWeek &&
        hasFailed(earnings) && <ReadPlaceholder read={earnings} failure={readFailure(earnings, language)} />
      }
      empty={
        <EmptyState
          icon="document-text-outline"
          title={driverPortalLabel(language, 'noStatements')}
          description={driverPortalLabel(language, 'noPayoutRows')}
        />
      }
      rows={statements?.flatMap((statement) => rowsOf(statement, chosen[statement.id] ?? isLatest(statement)))}
      keyOf={({ statement, order, rest }) => `${statement.id} ${order?.orderId ?? (rest ? 'rest' : '')}`}
      getItemType={({ order, rest }) => (order ? 'order' : rest ? 'rest' : 'head')}
      renderRow={(row) => (
        <StatementRow {...row} onToggle={() => setChosen({ ...chosen, [row.statement.id]: !row.isOpen })} />
      )}
      gap={0}
    />
  );
}

function StatementRow({ statement, order, rest, isOpen, isLast, onToggle }: Row & { onToggle: () => void }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const colors = { backgroundColor: theme.card, borderColor: theme.cardBorder };
  const count = statement.orderDetails.length;
  const deliveries = `${formatCount(count, language)} ${driverPortalLabel(language, 'deliveries')}`;
  const isHead = !order && !rest;
  return (
    <View style={[styles.row, isHead && styles.first, isLast && styles.last, colors]}>
      {isHead && <StatementHead statement={statement} />}
      {order && <PaidOrderLines order={order} />}
      {rest && <PaidLine title={financePresentationCopy[language].beyondOrders} amount={rest} />}
      {isHead && count > 0 && (
        <Button
          kind="secondary"
          label={deliveries}
          spokenLabel={`${deliveries}, ${statement.statementNumber || driverPortalLabel(language, 'notOnStatement')}`}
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
  const quiet = [styles.quiet, { color: theme.textSecondary }];
  const store = order.storeName || order.storeId;
  const facts = [
    ['paymentChannel', localizeDriverPaymentMethod(order.paymentChannel, language)],
    ['orderValue', formatMoney(order.orderValue, language)],
    ['payoutAmount', formatMoney(order.driverPayout, language)],
  ] as const;
  return (
    <PaidLine title={localeValue(order.orderNumber, language)} amount={order.driverPayout}>
      {store && <Text style={quiet}>{store}</Text>}
      <Text style={quiet}>{formatDriverDateTime(order.deliveredAt, language)}</Text>
      {/* The list of earnings does not tell them. */}
      {order.paymentChannel !== '' &&
        facts.map(([label, value]) => (
          <Text key={label} style={quiet}>{`${driverPortalLabel(language, label)}: ${value}`}</Text>
        ))}
    </PaidLine>
  );
}

type PaidLineProps = { title: string; amount: Money | undefined; children?: ReactNode };

function PaidLine({ title, amount, children }: PaidLineProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const main = [styles.main, { color: theme.text }];
  return (
    <View style={[styles.order, { borderColor: theme.border }]}>
      <View style={styles.pair}>
        <Text style={main}>{title}</Text>
        <Text fits style={main}>
          {formatMoney(amount, language)}
        </Text>
      </View>
      {children}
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
