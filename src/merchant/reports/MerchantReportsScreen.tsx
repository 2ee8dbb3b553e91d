/*
 * Shows the store's performance report for a chosen period and offers it for export. Three reads
 * run side by side: performance and driver activity follow the period, while the orders take none.
 * The performance read alone decides whether the body appears; the other two are handed to cards
 * that deal with their failures themselves.
 */
import { useState } from 'react';
import { EmptyState } from '@/ui/controls/EmptyState';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { Page } from '@/ui/page/Page';
import { ReadView } from '@/ui/reads/ReadView';
import { useMerchantOrders } from '../orders/merchantOrders.queries';
import type { ReportPeriod } from './merchantReports';
import { reportsCopy } from './merchantReports.copy';
import { useMerchantDriverActivityReports, useMerchantPerformanceReport } from './merchantReports.queries';
import { DriverActivityCard, LatestOrdersCard, PaymentMixCard, StatusBreakdownCard } from './PerformanceCards';
import { PerformanceFigures } from './PerformanceFigures';
import { ReportExport } from './ReportExport';
import { ReportHeader } from './ReportHeader';
import { ReportPeriodChoice } from './ReportPeriodChoice';
import { merchantReportStatusCopy } from './reports.copy';

/** The store's performance in a period, with an export for bookkeeping. */
export function MerchantReportsScreen() {
  const { language } = useI18n();
  const [period, setPeriod] = useState<ReportPeriod>('30d');
  const performance = useMerchantPerformanceReport(period);
  const activity = useMerchantDriverActivityReports(period);
  const orders = useMerchantOrders();
  // Serves both the page's refresh and the retry, so the cards that rest on different reads are
  // brought up to date together.
  const reload = () => Promise.all([performance.refetch(), activity.refetch(), orders.refetch()]);
  const copy = reportsCopy[language];
  const { error, retry } = merchantReportStatusCopy[language];
  // Before the first answer there is no time to format, and an empty text becomes a dash.
  const generatedAt = formatDate(performance.data?.generatedAt, 'dateAndTime', language) || '-';

  // The export gets no report during a refetch or after a failure. `data` can still hold the
  // earlier figures then, so testing it alone would let outdated ones into the file. In `read`,
  // `refetch` has to come after the spread, or the query's own would replace `reload`.
  return (
    <Page width="wide" onRefresh={reload}>
      <ReportHeader title={copy.title} subtitle={copy.subtitle} notes={[`${copy.realDataOnly}: ${generatedAt}`]} />
      <ReportExport
        report={performance.isFetching || performance.isError ? undefined : performance.data}
        period={period}
      />
      <ReportPeriodChoice period={period} onChoose={setPeriod} />
      <ReadView
        read={{ ...performance, refetch: reload }}
        failure={{ title: error, retry }}
        loading={<EmptyState icon="document-text-outline" title={copy.loading} />}
      >
        {(report) => (
          <>
            {report.totals.totalOrders === 0 && <EmptyState icon="document-text-outline" title={copy.empty} />}
            <PerformanceFigures report={report} storeOrders={orders.data} />
            <DriverActivityCard read={activity} />
            <PaymentMixCard report={report} orders={orders} />
            <StatusBreakdownCard report={report} />
            <LatestOrdersCard report={report} />
          </>
        )}
      </ReadView>
    </Page>
  );
}
