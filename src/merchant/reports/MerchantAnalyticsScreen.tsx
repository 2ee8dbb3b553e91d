/*
 * Shows the store's delivery figures for a chosen period: the live totals first, then the earlier
 * reports. The period is state of the screen and the argument of the query, so choosing another
 * one changes what is read. `ReadView` hands the report to `DriverActivity`, which gives each
 * earlier one to `EarlierReport`. The page's refresh and the button in the header both repeat the
 * same read.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { EmptyState } from '@/ui/controls/EmptyState';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { formatDate } from '@/ui/locale/formatDate';
import { Page } from '@/ui/page/Page';
import { ReadView } from '@/ui/reads/ReadView';
import { spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { merchantAccent, merchantAccentContrast, merchantSuccess } from '../workspace/merchantColors';
import { analyticsCopy } from './analytics.copy';
import type { MerchantDriverActivityReport, MerchantDriverActivitySnapshot, ReportPeriod } from './merchantReports';
import { useMerchantDriverActivityReports } from './merchantReports.queries';
import { FigureGrid, ReportCard } from './ReportCard';
import { ReportHeader } from './ReportHeader';
import { ReportPeriodChoice } from './ReportPeriodChoice';
import { formatMerchantReportAmounts } from './reportMoney';
import { merchantReportStatusCopy } from './reports.copy';

/** Deliveries in a period: number of drivers and orders, and the store's earnings from them. */
export function MerchantAnalyticsScreen() {
  const { language } = useI18n();
  // Kept only in this component, so a newly mounted screen starts with 30 days again.
  const [period, setPeriod] = useState<ReportPeriod>('30d');
  const read = useMerchantDriverActivityReports(period);
  const copy = analyticsCopy[language];
  // `error` is for a read that has no figures to show, `stale` for one that failed while earlier
  // figures are still there. The `failure` below chooses between them by `read.data`.
  const { error, stale, retry } = merchantReportStatusCopy[language];

  // The refresh button contains only an icon, so its wording has to come from `label`. The period
  // choice stands outside `ReadView`, so another period can be chosen even while one is loading or
  // has failed.
  return (
    <Page width="wide" onRefresh={read.refetch}>
      <ReportHeader
        title={copy.title}
        subtitle={copy.subtitle}
        action={
          <ActionPressable
            label={copy.refresh}
            onPress={read.refetch}
            style={styles.refresh}
            blockedStyle={styles.busy}
          >
            <Ionicons name="refresh" size={21} color={merchantAccentContrast} />
          </ActionPressable>
        }
      />
      <ReportPeriodChoice period={period} onChoose={setPeriod} />
      <ReadView
        read={read}
        failure={{ title: read.data ? stale : error, retry }}
        loading={<EmptyState icon="stats-chart-outline" title={copy.loading} />}
      >
        {(report) => <DriverActivity {...report} />}
      </ReadView>
    </Page>
  );
}

/**
 * Takes the fields of the report as props, because the caller spreads it. `live` feeds the figures
 * at the top, and `reports` the card below them.
 */
function DriverActivity({ live, reports, readAt }: MerchantDriverActivityReport) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const copy = analyticsCopy[language];
  // `currencyTotals` is a list with its own net amount in each entry, so the single net figure
  // below may have to hold several amounts.
  const { driversCount, ordersCount, currencyTotals } = live.totals;

  // Without orders the empty notice comes first, but the figures stay, so the zeros and the
  // reading time can still be seen. The notice looks at the live orders alone, and earlier reports
  // may follow it. Their card is left out if there are none, since it would be a title with
  // nothing under it.
  return (
    <>
      {ordersCount === 0 && <EmptyState icon="stats-chart-outline" title={copy.empty} />}
      <Text style={[styles.line, { color: theme.textSecondary }]}>
        {`${merchantReportStatusCopy[language].readAt}: ${formatDate(readAt, 'dateAndTime', language)}`}
      </Text>
      <FigureGrid
        figures={[
          {
            label: copy.drivers,
            value: formatCount(driversCount, language),
            icon: 'people-outline',
            tone: merchantAccent,
          },
          {
            label: copy.orders,
            value: formatCount(ordersCount, language),
            icon: 'receipt-outline',
            tone: merchantAccent,
          },
          {
            label: copy.net,
            value: formatMerchantReportAmounts(
              currencyTotals.map(({ netToStore }) => netToStore),
              language,
            ),
            icon: 'wallet-outline',
            tone: merchantSuccess,
          },
        ]}
      />
      {reports.length > 0 && (
        <ReportCard title={copy.reports}>
          {reports.map((report) => (
            <EarlierReport key={report.id} {...report} />
          ))}
        </ReportCard>
      )}
    </>
  );
}

/**
 * Its time is `generatedAt`, when this report was made, whereas the live figures above carry the
 * time at which they were read.
 */
function EarlierReport({ generatedAt, totals }: MerchantDriverActivitySnapshot) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const copy = analyticsCopy[language];
  // The net amounts are passed on as a list and not added up here, since a sum across currencies
  // would mean nothing.
  const net = formatMerchantReportAmounts(
    totals.currencyTotals.map(({ netToStore }) => netToStore),
    language,
  );
  // Joined below, so the bullet stands only between the two parts and not at either end.
  const counts = [
    `${copy.drivers}: ${formatCount(totals.driversCount, language)}`,
    `${copy.orders}: ${formatCount(totals.ordersCount, language)}`,
  ];
  // Each entry draws its line at the top, the first one included, where it divides the list from
  // the card's title.
  return (
    <View style={[styles.report, { borderTopColor: theme.border }]}>
      <Text style={[styles.date, { color: theme.text }]}>{formatDate(generatedAt, 'dateAndTime', language)}</Text>
      <Text style={[styles.line, { color: theme.textSecondary }]}>{counts.join(' • ')}</Text>
      <Text style={[styles.line, { color: theme.textSecondary }]}>{`${copy.net}: ${net}`}</Text>
    </View>
  );
}

/**
 * Created once when the module loads, so only fixed colours such as `merchantAccent` can stand
 * here. Those that depend on the theme are added where the elements are drawn.
 */
const styles = StyleSheet.create({
  refresh: { alignItems: 'center', justifyContent: 'center', borderRadius: 22, backgroundColor: merchantAccent },
  busy: { opacity: 0.6 },
  line: { ...font.regular, fontSize: 13, lineHeight: 21 },
  report: { gap: 2, paddingTop: spacing.md, borderTopWidth: 1 },
  date: { ...font.semibold, fontSize: 14, lineHeight: 23 },
});
