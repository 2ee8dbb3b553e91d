/*
 * Draws the top of a payout statement and picks the colour of its status badge. One flag, taken
 * from the status, separates a real statement from earnings that are not on a statement yet, and
 * decides which lines appear. The badge gets its text and its colour from the same raw status,
 * through two separate functions.
 */
import { StyleSheet, View } from 'react-native';
import { displayFinancialPeriod } from '@/finance/financeLabels';
import { displayFinancialReference } from '@/finance/financialReference';
import { NOT_ON_STATEMENT, type PayoutStatement } from '@/finance/statements/driverFinance';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeValue } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { Badge } from '@/ui/widgets/Badge';
import { driverPortalLabel } from '../driver.copy';
import { localizeDriverPayoutStatus } from '../driverLabels';

/** Reference, operator, period and total of a statement, on every screen that shows one. */
export function StatementHead({ statement }: { statement: PayoutStatement }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { id, statementNumber, tenantName, periodStart, periodEnd, status, totalDue } = statement;
  const quiet = [styles.line, { color: theme.textSecondary }];
  // Earnings without a statement arrive in the same shape, marked by this status. They have no
  // reference, badge or period to show, but keep the operator and the total. For a real statement,
  // an empty `statementNumber` falls back to the id, because `||` skips empty text as well as
  // null.
  const isStatement = status !== NOT_ON_STATEMENT;
  return (
    <View style={styles.head}>
      <View style={styles.row}>
        <Text role="heading" style={[styles.reference, { color: theme.text }]}>
          {isStatement
            ? localeValue(displayFinancialReference(statementNumber || id, 'DRV-STMT'), language)
            : driverPortalLabel(language, 'notOnStatement')}
        </Text>
        {isStatement && (
          <Badge size="md" label={localizeDriverPayoutStatus(status, language)} variant={payoutVariant(status)} />
        )}
      </View>
      <Text style={quiet}>{tenantName || driverPortalLabel(language, 'tenantContext')}</Text>
      {isStatement && <Text style={quiet}>{displayFinancialPeriod(periodStart, periodEnd, language)}</Text>}
      <Text fits style={[styles.total, { color: theme.text }]}>
        {formatMoney(totalDue, language)}
      </Text>
    </View>
  );
}

/**
 * Expects the raw status, not its translated label. A status that is not named here, including one
 * the server adds later, becomes `info`.
 */
export function payoutVariant(status: string): 'success' | 'warning' | 'info' {
  if (status === 'PAID_CONFIRMED') return 'success';
  return status === 'WAITING_APPROVAL' ? 'warning' : 'info';
}

const styles = StyleSheet.create({
  head: { gap: 2 },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  reference: { ...font.bold, flexShrink: 1, fontSize: 17, lineHeight: 27 },
  line: { ...font.medium, fontSize: 15, lineHeight: 25 },
  total: { ...font.bold, marginTop: 6, fontSize: 26, lineHeight: 39 },
});
