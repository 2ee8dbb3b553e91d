/*
 * Offers a button that turns the loaded report into a CSV file and hands it to the sharing helper.
 * The figures come from the report that the screen already holds, so pressing the button does not
 * read them again. The session and the current operator are needed as well, and the operator is
 * looked up at the time of the press. While the export runs, the button shows a spinner and
 * another title, and a failure ends in an alert.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { merchantCsv, shareMerchantCsv } from '@/finance/merchantCsv';
import { sanitizeFileName } from '@/finance/pdfDocument';
import { currentTenantId, operatorInFileName } from '@/network/workspace/merchantWorkspace.queries';
import { Text } from '@/ui/controls/Text';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatMoneyWithCode } from '@/ui/money/formatMoney';
import { useWaitForFocus } from '@/ui/page/useWaitForFocus';
import { useSession } from '@/ui/reads/useSession';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import type { MerchantPerformanceReport, ReportPeriod } from './merchantReports';
import { reportExportCopy } from './merchantReports.copy';

type ReportExportProps = {
  /** Undefined while it is being read, and after a failure, so that outdated figures are not exported. */
  report: MerchantPerformanceReport | undefined;
  /**
   * Used only in the file name. It has to be the period that the report was read for, or the name
   * would not fit the figures.
   */
  period: ReportPeriod;
};

/** Button that exports the period's totals as a CSV file, with one row per currency. */
export function ReportExport({ report, period }: ReportExportProps) {
  const merchant = useSession('merchant');
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const waitForFocus = useWaitForFocus();
  const copy = reportExportCopy[language];

  async function share() {
    // The button is disabled without a report, but the session is checked only here. Without
    // either, nothing is shared and no alert appears.
    if (!merchant || !report) return;
    // The order of the cells must match the header below, because nothing else ties a value to its
    // column. A report with two currencies gives the header and two rows, and one without
    // currencies gives the header alone.
    const rows = report.currencies.map(({ currencyCode, ordersCount, deliveredOrders, ...amounts }) => [
      currencyCode,
      ordersCount,
      deliveredOrders,
      formatMoneyWithCode(amounts.grossRevenue, language),
      formatMoneyWithCode(amounts.storeReceivable, language),
      formatMoneyWithCode(amounts.operatorFees, language),
    ]);
    const header = [copy.currency, copy.orders, copy.delivered, copy.revenue, copy.storeNet, copy.fees];
    // The lookups of the operator are awaited inside the block too, so their failure shows the
    // same alert as a failure to share.
    try {
      // The properties are evaluated in order: first the tenant id, then the operator's part of
      // the file name, and sharing starts once both are there. The name is cleaned as a whole,
      // after the operator's part has been added.
      await shareMerchantCsv({
        merchant,
        tenantId: await currentTenantId(merchant),
        content: merchantCsv([header, ...rows]),
        fileName: sanitizeFileName(`nolto-devid-merchant-report-${period}${await operatorInFileName(merchant)}.csv`),
        title: copy.sheet,
        waitForFocus,
      });
    } catch {
      premiumAlert(copy.failed, copy.failedBody);
    }
  }

  // The busy flag comes from ActionPressable through the render function, so this component needs
  // no state of its own for the spinner and the title.
  return (
    <ActionPressable
      label={copy.title}
      accessibilityHint={copy.content}
      disabled={!report}
      onPress={share}
      style={[styles.button, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}
      blockedStyle={styles.blocked}
    >
      {({ busy }) => (
        <>
          <View style={[styles.icon, { backgroundColor: theme.surfaceSecondary }]}>
            {busy ? (
              <ActivityIndicator size="small" color={theme.tint} />
            ) : (
              <Ionicons name="download-outline" size={21} color={theme.tint} />
            )}
          </View>
          <View style={styles.texts}>
            <Text style={[styles.title, { color: theme.text }]}>{busy ? copy.exporting : copy.title}</Text>
            <Text style={[styles.content, { color: theme.textSecondary }]}>{copy.content}</Text>
          </View>
        </>
      )}
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    padding: spacing.lg,
    borderWidth: 1,
    borderRadius: borderRadius.xl,
  },
  blocked: { opacity: 0.5 },
  icon: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center', borderRadius: borderRadius.md },
  texts: { flex: 1 },
  title: { ...font.bold, fontSize: 15, lineHeight: 24 },
  content: { ...font.regular, fontSize: 13, lineHeight: 21 },
});
