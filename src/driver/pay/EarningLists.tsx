import { StyleSheet, View } from 'react-native';
import { displayFinancialPeriod } from '@/finance/financeLabels';
import { financePresentationCopy } from '@/finance/financePresentation.copy';
import { displayFinancialReference } from '@/finance/financialReference';
import type { DriverFinanceSummary } from '@/finance/statements/driverFinance';
import { latestDeliveries } from '@/finance/statements/latestDeliveries';
import { DottedText } from '@/ui/controls/DottedText';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { SectionLink, V2Section } from '@/ui/kits/v2/V2Section';
import { formatCount } from '@/ui/locale/formatCount';
import { localeValue } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { font } from '@/ui/theme/fonts';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { driverPortalLabel } from '../driver.copy';
import { formatDriverDateTime, localizeDriverPayoutStatus } from '../driverLabels';
import { earningsCopy } from './earnings.copy';
import { payoutVariant } from './StatementHead';

export function RecentDeliveries({ earnings }: Pick<DriverFinanceSummary, 'earnings'>) {
  const { language, palette } = useV2Look();
  const signals = useStatusColors();
  const copy = earningsCopy[language];
  const link = (
    <SectionLink
      label={copy.viewAll}
      spokenLabel={`${copy.viewAll}: ${copy.recent}`}
      onPress={() => openScreen('/(driver)/statements')}
    />
  );
  return (
    <V2Section title={copy.recent} action={link}>
      <Lines
        lines={latestDeliveries(earnings, 4).map((earning) => ({
          id: earning.id,
          title: displayFinancialReference(earning.orderNumber || earning.orderId, 'DLV'),
          about: [
            earning.tenantName || driverPortalLabel(language, 'tenantContext'),
            formatDriverDateTime(earning.deliveredAt, language),
          ].join(' · '),
          amount: formatMoney(earning.amount, language),
          ...(earning.status === 'SETTLED'
            ? { status: copy.settled, color: signals.success }
            : { status: copy.pending, color: palette.blueText }),
        }))}
      />
    </V2Section>
  );
}

export function TenantBreakdown({ tenants }: { tenants: DriverFinanceSummary['tenantBreakdown'] }) {
  const { language, palette } = useV2Look();
  const copy = earningsCopy[language];
  return (
    <V2Section title={copy.breakdown}>
      <Lines
        lines={tenants.map(({ tenantId, tenantName, currency, deliveries }) => ({
          id: `${tenantId ?? tenantName} ${currency}`,
          title: tenantName,
          about: `${formatCount(deliveries, language)} ${copy.deliveries}`,
          amount: formatMoney(undefined, language),
          // The server does not say how much is still to be paid.
          status: financePresentationCopy[language].unavailable,
          color: palette.muted,
        }))}
      />
    </V2Section>
  );
}

export function RecentStatements({ statements }: Pick<DriverFinanceSummary, 'statements'>) {
  const { language } = useV2Look();
  const signals = useStatusColors();
  return (
    <V2Section title={earningsCopy[language].statements}>
      <Lines
        lines={statements.slice(0, 3).map((statement) => ({
          id: statement.id,
          title: displayFinancialReference(statement.reference || statement.id, 'DRV-STMT'),
          about: [statement.tenantName, displayFinancialPeriod(statement.periodStart, statement.periodEnd, language)]
            .filter(Boolean)
            .join(' · '),
          amount: formatMoney(statement.amount, language),
          status: localizeDriverPayoutStatus(statement.rawStatus, language),
          color: signals[payoutVariant(statement.rawStatus)],
        }))}
      />
    </V2Section>
  );
}

type Line = { id: string; title: string; about: string; amount: string; status: string; color: string };

function Lines({ lines }: { lines: Line[] }) {
  const { language, palette } = useV2Look();
  const quiet = [styles.quiet, { color: palette.muted }];
  if (lines.length === 0) return <Text style={quiet}>{earningsCopy[language].noRows}</Text>;
  return lines.map(({ id, title, about, amount, status, color }, index) => (
    <View key={id} style={[styles.line, index > 0 && styles.parted, { borderColor: palette.border }]}>
      <View style={styles.pair}>
        <Text style={[styles.main, { color: palette.text }]}>{localeValue(title, language)}</Text>
        <Text style={[styles.main, { color: palette.text }]}>{amount}</Text>
      </View>
      <View style={styles.pair}>
        <View style={styles.about}>
          <DottedText style={quiet}>{about}</DottedText>
        </View>
        <Text style={[styles.status, { color }]}>{status}</Text>
      </View>
    </View>
  ));
}

const styles = StyleSheet.create({
  line: { gap: 2, paddingVertical: 10 },
  parted: { borderTopWidth: StyleSheet.hairlineWidth },
  pair: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    columnGap: 12,
  },
  main: { ...font.semibold, fontSize: 15, lineHeight: 24 },
  quiet: { ...font.regular, fontSize: 13, lineHeight: 22 },
  about: { flexShrink: 1 },
  status: { ...font.semibold, fontSize: 13, lineHeight: 22 },
});
