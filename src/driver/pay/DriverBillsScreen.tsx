import { StyleSheet } from 'react-native';
import { allArrivedCopy } from '@/finance/manualSettlements/manualSettlements.copy';
import type { PayoutStatement } from '@/finance/statements/driverFinance';
import { AWAITS_DRIVER } from '@/finance/statements/financeStatus';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { Page } from '@/ui/page/Page';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { EmptyState } from '@/ui/widgets/DriverEmptyState';
import { driverPortalLabel } from '../driver.copy';
import { useConfirmDriverPayout, useDriverPayouts } from '../pay.queries';
import { StatementHead } from './StatementHead';

/** The operators' statements for the driver, with a button to confirm that the money has arrived. */
export function DriverBillsScreen() {
  const { language } = useI18n();
  const payouts = useDriverPayouts();
  return (
    <Page
      icon="wallet-outline"
      title={driverPortalLabel(language, 'bills')}
      subtitle={driverPortalLabel(language, 'deliveredOnlyTruth')}
      onRefresh={payouts.refetch}
    >
      <ReadView
        read={payouts}
        failure={{ title: driverPortalLabel(language, 'read_error') }}
        empty={
          <EmptyState
            icon="wallet-outline"
            title={driverPortalLabel(language, 'noStatements')}
            description={driverPortalLabel(language, 'noPayoutRows')}
          />
        }
      >
        {(statements) => statements.map((statement) => <Bill key={statement.id} statement={statement} />)}
      </ReadView>
    </Page>
  );
}

function Bill({ statement }: { statement: PayoutStatement }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const tellFailure = useFailureDialog();
  const { mutateAsync: confirmReceipt } = useConfirmDriverPayout();
  const amount = formatMoney(statement.totalDue, language);
  const text = (key: Parameters<typeof driverPortalLabel>[1]) => driverPortalLabel(language, key);
  const confirm = () =>
    confirmReceipt(statement.id).catch((error) => tellFailure(text('confirmReceipt'), error, { detail: amount }));

  function press() {
    const params = { id: statement.id, arrived: 'part' };
    const details = { pathname: '/(driver)/statement-details/[id]', params } as const;
    const ask = allArrivedCopy[language];
    premiumAlert(
      ask.title,
      ask.question,
      [
        { text: ask.cancel, style: 'cancel', onPress: () => openScreen(details) },
        { text: ask.confirm, agreesTo: amount, onPress: confirm },
      ],
      { variant: 'confirmation', detail: amount },
    );
  }

  const deliveries = formatCount(statement.orderDetails.length, language);
  return (
    <Card>
      <StatementHead statement={statement} />
      <Text style={[styles.deliveries, { color: theme.textSecondary }]}>{`${deliveries} ${text('deliveries')}`}</Text>
      {statement.status === AWAITS_DRIVER && <Button label={text('confirmReceipt')} onPress={press} />}
    </Card>
  );
}

const styles = StyleSheet.create({ deliveries: { ...font.medium, fontSize: 15, lineHeight: 25 } });
