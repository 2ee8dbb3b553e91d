/*
 * Shows the operator's activity in a period: revenue, order counts, a bar for each point in time,
 * invoices by status and a searchable list of stores. The outer screen holds both pieces of state.
 * The period selects what is read, while the search text only filters stores that are already
 * loaded and causes no request. Report draws the parsed answer and hands typed text back through
 * onSearch. Amounts stay plain numbers in major units until they are displayed, where one helper
 * turns them into money.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { DEFAULT_CURRENCY, type Language } from '@/core/market';
import { moneyOfMajor } from '@/core/money';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Chip } from '@/ui/controls/Chip';
import { SearchField } from '@/ui/controls/SearchField';
import { Text } from '@/ui/controls/Text';
import { finds } from '@/ui/input/finds';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { inOwnDirection, localeValue } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { Page } from '@/ui/page/Page';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { EmptyState } from '@/ui/widgets/CommerceEmptyState';
import { Figures } from '../kit/Figures';
import { queryErrorCopy } from '../kit/queryErrorCopy';
import { TenantFilterGroup } from '../kit/TenantFilterGroup';
import { localizeTenantStatusLabel } from '../kit/tenantStatus.copy';
import { type ActivityReportPeriod, activityPeriods, barWidths, type TenantActivityReport } from './activityReport';
import { useTenantReports } from './activityReport.queries';
import { activityCopy } from './reports.copy';

/** Revenue, invoices by status, and the stores with the highest sales. */
export function TenantReportsScreen() {
  const { language } = useI18n();
  const copy = activityCopy[language];
  // Changing the period changes the query's key, so each period is read and cached on its own.
  const [period, setPeriod] = useState<ActivityReportPeriod>('30d');
  // Kept here and not in Report, because Report is drawn by ReadView only when there is something
  // to show. The typed text therefore does not depend on Report staying mounted while another
  // period loads.
  const [search, setSearch] = useState('');
  const report = useTenantReports(period);
  // The links to the other reports, the chips and the refresh button are outside ReadView, so they
  // remain usable while this report loads or after it has failed.
  return (
    <Page title={copy.title} subtitle={copy.subtitle} onRefresh={report.refetch}>
      <Button
        icon="analytics-outline"
        label={copy.openFinanceReport}
        onPress={() => openScreen('/(tenant)/reports/finance-report')}
      />
      <Button
        kind="secondary"
        icon="car-sport-outline"
        label={copy.storeDrivers}
        onPress={() => openScreen('/(tenant)/store-driver-reports')}
      />
      <TenantFilterGroup>
        {activityPeriods.map((one) => (
          <Chip key={one} label={copy[one]} selected={one === period} onPress={() => setPeriod(one)} />
        ))}
        <Button kind="secondary" icon="refresh" label={copy.refresh} onPress={() => report.refetch()} />
      </TenantFilterGroup>
      <ReadView
        read={report}
        failure={{ title: queryErrorCopy(language) }}
        loading={<EmptyState icon="bar-chart-outline" title={copy.refresh} description={copy.subtitle} />}
      >
        {(shown) => <Report report={shown} search={search} onSearch={setSearch} />}
      </ReadView>
    </Page>
  );
}

/** Formats an amount of the report, which is in major units (pounds). */
const pounds = (amount: number, language: Language) => formatMoney(moneyOfMajor(amount, DEFAULT_CURRENCY), language);

type ReportProps = { report: TenantActivityReport; search: string; onSearch: (text: string) => void };

/**
 * If the key figures or the charts cannot be parsed, the schema supplies zeros or empty lists.
 * Each card therefore handles an empty list by itself, and one without rows does not hide the
 * others.
 */
function Report({ report: { kpis, charts }, search, onSearch }: ReportProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = activityCopy[language];
  const { timeSeries, invoiceStatusBreakdown: invoices, merchantBreakdown } = charts;
  // One width for each point, in the same order, so the index of a point also finds its bar.
  // Revenues of 200, 50, 5 and 0 give 100, 25, 8 and 0 percent: 5 would be 2.5 percent and is
  // raised to 8, while zero and negative amounts get no bar.
  const widths = barWidths(timeSeries.map(({ revenue }) => revenue));
  // Filtering keeps the order of the answer. A search without a match leads to the same empty
  // state as a period without stores, and the search field stays above it so that the text can be
  // corrected.
  const stores = merchantBreakdown.filter(({ name }) => finds(search, [name]));
  // Key figures come first, then the cards for trend, invoices and stores. An invoice status
  // without a colour in the answer gets the theme's tint for its dot, and a store without a name
  // is shown as a dash.
  return (
    <>
      <Figures figures={[{ label: copy.grossRevenue, amounts: [pounds(kpis.totalRevenue, language)] }]} />
      <Figures
        figures={[
          { label: copy.ordersProcessed, count: kpis.totalOrders },
          { label: copy.activeOrders, count: kpis.activeOrders },
          { label: copy.totalCustomers, count: kpis.totalCustomers },
        ]}
      />
      <Card title={copy.revenueTrend} subtitle={copy.revenueTrendHint} style={styles.card}>
        {timeSeries.length === 0 && <EmptyState icon="pulse-outline" title={copy.noTimeSeries} />}
        {timeSeries.map(({ label, revenue }, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two weeks may have the same label, and they never change places.
          <View key={index}>
            <Row start={localeValue(label, language)} end={pounds(revenue, language)} />
            <View style={[styles.track, { backgroundColor: theme.surfaceSecondary }]}>
              <View style={[styles.bar, { width: `${widths[index] ?? 0}%`, backgroundColor: theme.tint }]} />
            </View>
          </View>
        ))}
      </Card>
      <Card title={copy.invoiceStatus} subtitle={copy.invoiceStatusHint} style={styles.card}>
        {invoices.length === 0 && <EmptyState icon="pie-chart-outline" title={copy.noInvoiceBreakdown} />}
        {invoices.map(({ status, color, count, amount }) => (
          <Row
            key={status}
            mark={<View style={[styles.dot, { backgroundColor: color ?? theme.tint }]} />}
            start={localizeTenantStatusLabel(status, language)}
            end={`${copy.count}: ${formatCount(count, language)}`}
            note={`${copy.amount}: ${pounds(amount, language)}`}
          />
        ))}
      </Card>
      <Card title={copy.merchantBreakdown} subtitle={copy.merchantBreakdownHint} style={styles.card}>
        <SearchField text={search} onChange={onSearch} placeholder={copy.merchantSearch} />
        {stores.length === 0 && <EmptyState icon="storefront-outline" title={copy.noMerchantBreakdown} />}
        {stores.map(({ id, name, orders, revenue }) => (
          <Row
            key={id}
            start={name ? inOwnDirection(name) : '-'}
            end={pounds(revenue, language)}
            note={`${copy.orders}: ${formatCount(orders, language)}`}
          />
        ))}
      </Card>
    </>
  );
}

/**
 * The mark stands before the start text, as the coloured dot of an invoice status does. The note
 * goes on a line of its own below the row.
 */
type RowProps = { mark?: ReactNode; start: string; end: string; note?: string };

/**
 * Leave the note undefined when there is none, rather than passing an empty string: the condition
 * would then put that string directly into the View, and React Native wants strings inside Text.
 * The present callers either omit it or pass a text with a label in it.
 */
function Row({ mark, start, end, note }: RowProps) {
  const { theme } = useTheme();
  return (
    <View>
      <View style={styles.row}>
        {mark}
        <Text style={[styles.name, { color: theme.text }]}>{start}</Text>
        <Text style={[styles.value, { color: theme.text }]}>{end}</Text>
      </View>
      {note && <Text style={[styles.note, { color: theme.textSecondary }]}>{note}</Text>}
    </View>
  );
}

/**
 * In a row, the name takes the free width, so a long one wraps and the value keeps its place at
 * the end. The bar's width is a percentage of the track, which clips it to its rounded ends; both
 * need the same height.
 */
const styles = StyleSheet.create({
  card: { gap: 14 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  name: { ...font.medium, flex: 1, fontSize: 14, lineHeight: 24 },
  value: { ...font.semibold, fontSize: 14, lineHeight: 24 },
  note: { ...font.regular, fontSize: 13, lineHeight: 22 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  track: { height: 8, marginTop: 4, borderRadius: 4, overflow: 'hidden' },
  bar: { height: 8, borderRadius: 4 },
});
