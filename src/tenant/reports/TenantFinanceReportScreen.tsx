/*
 * Shows the delivery fees of a chosen period, how they are divided, and the same division for each
 * store. The chosen preset is the only state: it selects the read, and the PDF is requested with
 * the same value, so both concern the period whose chip is selected. ReadView decides between
 * loading, failure and data; an answer without data becomes an empty state, and anything else goes
 * to Report. The buttons, the chips and the line with the dates stand outside ReadView, so the
 * period can still be changed after a failed read.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { displayFinancialPeriod } from '@/finance/financeLabels';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Chip } from '@/ui/controls/Chip';
import { Text } from '@/ui/controls/Text';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { inOwnDirection } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { Page } from '@/ui/page/Page';
import { isForbidden, ReadView } from '@/ui/reads/ReadView';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { useTheme } from '@/ui/theme/useTheme';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { EmptyState } from '@/ui/widgets/CommerceEmptyState';
import { Fact, Facts } from '../kit/Fact';
import { Figures } from '../kit/Figures';
import { PdfButton } from '../kit/PdfButton';
import { TenantFilterGroup } from '../kit/TenantFilterGroup';
import { tenantPresentation } from '../kit/tenantPresentation';
import { type OperationalAnalyticsReport, type ReportPreset, reportPresets } from './financeReport';
import { useFinanceReport, useShareFinanceReport } from './financeReport.queries';
import { financeReportCopy } from './reports.copy';

/** The delivery fees of a period, and the shares of the platform, the drivers and the operator. */
export function TenantFinanceReportScreen() {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = financeReportCopy[language];
  // The preset is part of the query's key, so choosing another chip reads that period under its
  // own cache entry and does not overwrite the one shown before.
  const [preset, setPreset] = useState<ReportPreset>('last_30d');
  const report = useFinanceReport(preset);
  // The promise form of the mutation is used because PdfButton gets a function that returns the
  // running share, which settles when sharing has ended or failed.
  const { mutateAsync: share } = useShareFinanceReport();
  // Undefined until the first answer, and also when the answer is null for a period without data.
  // The line with the dates is drawn in those cases too, so displayFinancialPeriod has to be
  // called with undefined ends.
  const range = report.data?.range;
  // The PDF button is left out when the read was refused for lack of permission. Other failures
  // keep it, since the PDF comes from a request of its own.
  return (
    <Page title={copy.title} subtitle={copy.subtitle} home="/(tenant)/reports" onRefresh={report.refetch}>
      <View style={buttonRow}>
        <Button
          kind="secondary"
          icon="refresh"
          label={copy.refresh}
          onPress={() => report.refetch()}
          style={inButtonRow(2)}
        />
        {!isForbidden(report) && <PdfButton label={copy.openPdf} share={() => share(preset)} style={inButtonRow(2)} />}
      </View>
      <TenantFilterGroup>
        {reportPresets.map((one) => (
          <Chip key={one} label={copy[one]} selected={one === preset} onPress={() => setPreset(one)} />
        ))}
      </TenantFilterGroup>
      <Text style={[tenantPresentation.body, { color: theme.textSecondary }]}>
        {`${copy.range}: ${displayFinancialPeriod(range?.from, range?.to, language)}`}
      </Text>
      <ReadView
        read={report}
        failure={{ title: copy.unavailable, body: errorText(report.error, language) }}
        loading={<EmptyState icon="document-text-outline" title={copy.loading} />}
      >
        {(shown) =>
          shown ? <Report report={shown} /> : <EmptyState icon="document-text-outline" title={copy.empty} />
        }
      </ReadView>
    </Page>
  );
}

/**
 * Gets a report that is not null, because the screen replaces null by an empty state. Totals and
 * store amounts arrive from the server in different units, but the schema has already turned both
 * into money values. Fields ending in Cents therefore go to formatMoney as they are; dividing them
 * by 100 here would show a hundredth of the amount.
 */
function Report({ report: { kpis, finance } }: { report: OperationalAnalyticsReport }) {
  const { language } = useI18n();
  const signals = useStatusColors();
  const copy = financeReportCopy[language];
  // If the merchants section cannot be parsed, the schema gives an empty list, so the totals still
  // appear above an empty state. A store's orders are its ordersCount, or its deliveredCount if
  // the first is zero: 0 and 5 are shown as 5.
  const { overview, merchants } = finance;
  // Figures takes a list of amounts for each figure, hence the array around a single text. The
  // parameter type is taken from formatMoney, so it follows any change there.
  const amounts = (amount: Parameters<typeof formatMoney>[0]) => [formatMoney(amount, language)];
  return (
    <>
      <Figures
        figures={[
          { label: copy.grossFees, amounts: amounts(overview.deliveryFeesTotal) },
          { label: copy.platformYield, amounts: amounts(overview.platformRevenueTotal) },
          { label: copy.driverEarnings, amounts: amounts(overview.driverPayoutsTotal) },
          { label: copy.tenantNet, amounts: amounts(overview.tenantNetTotal), color: signals.success },
        ]}
      />
      <Figures
        figures={[
          { label: copy.deliveredOrders, count: kpis.deliveredOrdersCount },
          { label: copy.activeMerchants, count: kpis.merchantsActiveInRange },
          { label: copy.activeDrivers, count: kpis.driversActiveInRange },
        ]}
      />
      <Card title={copy.merchantRevenue} style={styles.card}>
        {merchants.items.length === 0 && <EmptyState icon="storefront-outline" title={copy.empty} />}
        {merchants.items.map((store) => (
          <Card
            small
            key={store.id}
            title={inOwnDirection(store.name ?? '-')}
            subtitle={`${copy.orders}: ${formatCount(store.orders, language)}`}
          >
            <Facts>
              <Fact label={copy.gross} value={formatMoney(store.deliveryFeesCents, language)} />
              <Fact label={copy.platform} value={formatMoney(store.platformFeesCents, language)} />
              <Fact label={copy.driver} value={formatMoney(store.driverEarningsCents, language)} />
              <Fact label={copy.netShare} value={formatMoney(store.tenantNetCents, language)} />
            </Facts>
          </Card>
        ))}
      </Card>
    </>
  );
}

const styles = StyleSheet.create({ card: { gap: 12 } });
