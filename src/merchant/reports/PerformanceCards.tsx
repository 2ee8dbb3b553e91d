/*
 * Draws the cards of the performance report for driver activity, payment mix, order statuses and
 * latest orders. The first two depend on reads of their own and wrap their content in `ReadView`,
 * so a failure there leaves the rest of the report on view. The other two take everything from the
 * report that is already loaded. Selecting and counting is left to the helpers of `./performance`;
 * the cards translate and format the results and lay them out with `Line` and `Row`.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Order } from '@/business/orders/order';
import { displayFinancialReference } from '@/finance/financialReference';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { formatMoneyWithCode } from '@/ui/money/formatMoney';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import { type Read, ReadView } from '@/ui/reads/ReadView';
import { spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { commerceColors } from '@/ui/widgets/commercePresentation';
import { localizeMerchantOrderStatus } from '../orders/merchantOrders.copy';
import { merchantAccent } from '../workspace/merchantColors';
import type { MerchantDriverActivityReport, MerchantPerformanceReport } from './merchantReports';
import { reportsCopy } from './merchantReports.copy';
import { latestOrders, matchedOrders, paymentMix, statusBreakdown } from './performance';
import { ReportCard } from './ReportCard';
import { formatMerchantReportAmounts } from './reportMoney';
import { merchantReportStatusCopy } from './reports.copy';
import { SharesRing } from './SharesRing';

/** Failure texts for a card whose data is read separately. It shows them as a notice within the card. */
function useFailure() {
  const { language } = useI18n();
  const { error, retry } = merchantReportStatusCopy[language];
  return { title: error, retry, Notice: FailureNotice };
}

/**
 * Uses only the live totals and leaves out the earlier reports in the same answer. It gives its
 * own reading time, because this data is read apart from the report around it and can be of
 * another age. `useFailure` is a hook and so is called in the card itself, not in the function
 * given to `ReadView`, which need not run at each render.
 */
export function DriverActivityCard({ read }: { read: Read<MerchantDriverActivityReport> }) {
  const { language } = useI18n();
  const copy = reportsCopy[language];
  return (
    <ReportCard title={copy.driverActivity}>
      <ReadView read={read} failure={useFailure()}>
        {({ live, readAt }) => {
          // The net amounts of the currencies go to the formatter as one list, not as a sum.
          const { driversCount, ordersCount, currencyTotals } = live.totals;
          const readTime = formatDate(readAt, 'dateAndTime', language);
          return (
            <>
              <Line text={`${merchantReportStatusCopy[language].readAt}: ${readTime}`} />
              <Row label={copy.drivers} value={formatCount(driversCount, language)} />
              <Row label={copy.orders} value={formatCount(ordersCount, language)} />
              <Row
                label={copy.net}
                value={formatMerchantReportAmounts(
                  currencyTotals.map(({ netToStore }) => netToStore),
                  language,
                )}
              />
            </>
          );
        }}
      </ReadView>
    </ReportCard>
  );
}

/**
 * The report is already loaded when the card is drawn, while the orders may still be on their way
 * or have failed. Hence one comes as plain data and the other as a `Read`.
 */
type PaymentMixCardProps = { report: MerchantPerformanceReport; orders: Read<Order[]> };

export function PaymentMixCard({ report, orders }: PaymentMixCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const copy = reportsCopy[language];
  // Keyed by bucket, so that the ring and the legend give a share the same colour. It is built
  // within the component because `other` takes its colour from the theme.
  const tones = { online: commerceColors.info, cod: merchantAccent, other: theme.textSecondary };
  return (
    <ReportCard title={copy.paymentMix}>
      <ReadView read={orders} failure={useFailure()}>
        {(storeOrders) => {
          // The store's orders are read without a period, so they are first matched with the
          // report and only then divided by way of payment.
          const shares = paymentMix(matchedOrders(report, storeOrders));
          // Without shares there is nothing to draw in a ring, so a sentence takes its place.
          if (shares.length === 0) return <Line text={copy.noPaymentData} />;
          // Ring and legend are made from the same `shares`, in the same order. The ring receives
          // the plain counts, and only the legend formats them for the language.
          return (
            <View style={styles.mix}>
              <SharesRing
                size={92}
                shares={shares.map(({ bucket, count }) => ({ key: bucket, count, tone: tones[bucket] }))}
              />
              <View style={styles.legend}>
                {shares.map(({ bucket, count }) => (
                  <Row
                    key={bucket}
                    label={copy[bucket]}
                    value={formatCount(count, language)}
                    mark={<View style={[styles.mark, { backgroundColor: tones[bucket] }]} />}
                  />
                ))}
              </View>
            </View>
          );
        }}
      </ReadView>
    </ReportCard>
  );
}

export function StatusBreakdownCard({ report }: { report: MerchantPerformanceReport }) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  // The callback supplies the names in the person's language, and the result is a list of pairs of
  // name and count. The name is also the React key below, so it has to be unique within the list.
  const statuses = statusBreakdown(report, (status) => localizeMerchantOrderStatus(status, language));
  // The bar shows the part of all orders in the report: 5 of 20 give a width of `25%`. The
  // division is made for each pair, so an empty list of statuses never divides by zero orders.
  return (
    <ReportCard title={reportsCopy[language].statusBreakdown}>
      {statuses.map(([name, count]) => (
        <View key={name}>
          <Row label={name} value={formatCount(count, language)} />
          <View style={[styles.bar, { backgroundColor: theme.surfaceSecondary }]}>
            <View style={[styles.share, { width: `${(100 * count) / report.orders.length}%` }]} />
          </View>
        </View>
      ))}
    </ReportCard>
  );
}

/**
 * Draws the orders in the sequence in which `latestOrders` returns them. Each has its reference
 * and time on one side, and on the other the gross amount above what the store receives of it.
 */
export function LatestOrdersCard({ report }: { report: MerchantPerformanceReport }) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  // The `#` goes through `inOwnDirection` together with the reference, so that both are treated as
  // one piece within right-to-left text. The left column takes the free width, and the amounts
  // only what they need.
  return (
    <ReportCard title={reportsCopy[language].recentOrders}>
      {latestOrders(report).map(({ id, eventAt, gross, storeReceivable }) => (
        <View key={id} style={[styles.order, { borderTopColor: theme.border }]}>
          <View style={styles.label}>
            <Text style={[styles.strong, { color: theme.text }]}>
              {inOwnDirection(`#${displayFinancialReference(id, 'ORD')}`)}
            </Text>
            <Line text={formatDate(eventAt, 'dateAndTime', language)} />
          </View>
          <View style={styles.amounts}>
            <Text fits style={[styles.strong, { color: theme.text }]}>
              {formatMoneyWithCode(gross, language)}
            </Text>
            <Line text={formatMoneyWithCode(storeReceivable, language)} />
          </View>
        </View>
      ))}
    </ReportCard>
  );
}

/**
 * Takes finished text, so translating and formatting are up to the caller.
 */
function Line({ text }: { text: string }) {
  const { theme } = useTheme('merchant');
  return <Text style={[styles.line, { color: theme.textSecondary }]}>{text}</Text>;
}

/**
 * `value` is text as well, so a count has to be formatted beforehand. `mark` is the coloured dot
 * of the payment legend; rows without one begin with the label.
 */
function Row({ label, value, mark }: { label: string; value: string; mark?: ReactNode }) {
  const { theme } = useTheme('merchant');
  // The label stretches over the free width and so pushes the value to the far edge, which lines
  // up the values of rows below each other.
  return (
    <View style={styles.row}>
      {mark}
      <Text style={[styles.line, styles.label, { color: theme.textSecondary }]}>{label}</Text>
      <Text style={[styles.strong, { color: theme.text }]}>{value}</Text>
    </View>
  );
}

/**
 * `share` is the filled part of `bar` and has the same height; its width is set for each status
 * where it is drawn. `overflow: 'hidden'` keeps the filling within the rounded ends. `label`
 * serves both the text in a `Row` and the left column of an order, so a change to it affects both.
 */
const styles = StyleSheet.create({
  mix: { flexDirection: 'row', alignItems: 'center', gap: spacing.xl },
  legend: { flex: 1, gap: spacing.sm },
  mark: { width: 10, height: 10, borderRadius: 5 },
  bar: { height: 6, marginTop: spacing.xs, borderRadius: 3, overflow: 'hidden' },
  share: { height: 6, borderRadius: 3, backgroundColor: merchantAccent },
  order: { flexDirection: 'row', gap: spacing.md, paddingTop: spacing.md, borderTopWidth: 1 },
  amounts: { alignItems: 'flex-end' },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  label: { flex: 1 },
  line: { ...font.regular, fontSize: 13, lineHeight: 21 },
  strong: { ...font.bold, fontSize: 14, lineHeight: 23 },
});
