/*
 * Draws a section with one row for each monthly report: its period, its number of transactions and
 * the buttons that share it. The reports come in through props and nothing is read here. Each row
 * hands its report id to the buttons, which is how the right file is asked for.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { formatCount } from '@/ui/locale/formatCount';
import { localeValue } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { DocumentButtons } from './DocumentButtons';
import { financialCenterCopy } from './financialCenter.copy';

type FinancialReport = { id: string; periodKey: string; transactionCount: number };

/**
 * The list is cut from the front and is not sorted here, so the caller has to put the latest
 * reports first: of nine, the last three do not appear.
 */
const SHOWN_REPORTS = 6;

/** Reports of the latest months that have ended, each as a document to share. */
export function MonthlyReports({ reports }: { reports: FinancialReport[] }) {
  const { language, palette } = useV2Look();
  const copy = financialCenterCopy[language];
  // Without reports, the title and the hint go too. The hook stays above this return, because
  // hooks must run in the same order on each render.
  if (reports.length === 0) return null;
  return (
    <V2Section title={copy.monthlyReports} subtitle={copy.reportsHint}>
      {reports.slice(0, SHOWN_REPORTS).map(({ id, periodKey, transactionCount }, index) => (
        <View key={id} style={[styles.report, index > 0 && styles.parted, { borderColor: palette.border }]}>
          <Text style={[styles.period, { color: palette.text }]}>{localeValue(periodKey, language)}</Text>
          <Text style={[styles.count, { color: palette.muted }]}>
            {`${formatCount(transactionCount, language)} ${copy.entries}`}
          </Text>
          <DocumentButtons document={{ reportId: id }} subject={periodKey} />
        </View>
      ))}
    </V2Section>
  );
}

const styles = StyleSheet.create({
  report: { gap: 4, paddingVertical: 12 },
  parted: { borderTopWidth: StyleSheet.hairlineWidth },
  period: { ...font.bold, fontSize: 15, lineHeight: 24 },
  count: { ...font.regular, fontSize: 13, lineHeight: 22 },
});
