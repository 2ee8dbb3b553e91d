/*
 * Shows the operator's finances under three tabs that all draw on one read of the finance summary.
 * The overview puts the totals on a plain page, with buttons to the detailed screens. The other
 * two tabs are lists whose rows come from the same summary, one card for each store or driver
 * payout, and both kinds of row share one card layout. Amounts and counts are formatted for the
 * current language just before they are shown, and a status code decides the label and colour of
 * its badge.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { FinancialAccountSummary } from '@/finance/accounts/FinancialAccountSummary';
import { displayFinancialPeriod } from '@/finance/financeLabels';
import { financePresentationCopy } from '@/finance/financePresentation.copy';
import { useTenantFinance } from '@/finance/statements/roleFinance.queries';
import type { TenantFinanceSummary } from '@/finance/statements/tenantFinance';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Chip } from '@/ui/controls/Chip';
import { Text } from '@/ui/controls/Text';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { inOwnDirection, localeChevron } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { ListPage } from '@/ui/page/ListPage';
import { Page } from '@/ui/page/Page';
import { ReadView } from '@/ui/reads/ReadView';
import { useSection } from '@/ui/reads/useSection';
import { font } from '@/ui/theme/fonts';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { useTheme } from '@/ui/theme/useTheme';
import { Badge, type BadgeProps } from '@/ui/widgets/Badge';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { EmptyState } from '@/ui/widgets/CommerceEmptyState';
import { totalLabel } from '../driverPay/driverPayouts';
import { driverPayoutsCopy } from '../driverPay/driverPayouts.copy';
import { Fact, Facts } from '../kit/Fact';
import { Figures } from '../kit/Figures';
import { TenantFilterGroup } from '../kit/TenantFilterGroup';
import { tenantPresentation } from '../kit/tenantPresentation';
import { localizeTenantStatusLabel } from '../kit/tenantStatus.copy';
import { financeCopy } from './finance.copy';

/**
 * The ids serve as the state of the screen and as keys into its copy, so a new tab needs a text
 * under the same id. The constant assertion keeps them literal, and Tab is derived from them.
 */
const tabs = [
  { id: 'overview', icon: 'wallet-outline' },
  { id: 'merchants', icon: 'storefront-outline' },
  { id: 'drivers', icon: 'car-sport-outline' },
] as const;
type Tab = (typeof tabs)[number]['id'];

/**
 * The list takes both kinds of row. They are told apart by storeId, which only the store rows may
 * have; adding it to the driver summaries would send them to the wrong card.
 */
type AccountRow =
  TenantFinanceSummary['merchantSettlements'][number] | TenantFinanceSummary['driverPayoutSummaries'][number];

/** The operator's finances: total income, and the shares of its stores and drivers. */
export function FinanceScreen() {
  const { language } = useI18n();
  const copy = financeCopy[language];
  // The tabs share this read, so the overview and the lists show figures of the same answer.
  const finance = useTenantFinance();
  const [tab, setTab] = useSection<Tab>('overview');

  // Built once and placed in both kinds of page below. On the overview it stands outside the
  // ReadView, so the tabs can still be used while the read is loading or has failed.
  const choice = (
    <TenantFilterGroup role="tablist">
      {tabs.map(({ id, icon }) => (
        <Chip key={id} role="tab" icon={icon} label={copy[id]} selected={id === tab} onPress={() => setTab(id)} />
      ))}
    </TenantFilterGroup>
  );
  const failure = { title: copy.error, body: errorText(finance.error, language) };
  const loading = <EmptyState icon="wallet-outline" title={copy.loading} />;

  // The overview returns early, because it is a page of cards and not a list. After this block the
  // tab can only be merchants or drivers, so one boolean is enough to choose the rows and the
  // empty state.
  if (tab === 'overview') {
    return (
      <Page title={copy.title} onRefresh={finance.refetch}>
        {choice}
        <ReadView read={finance} failure={failure} loading={loading}>
          {(summary) => <Overview summary={summary} />}
        </ReadView>
      </Page>
    );
  }
  const isMerchants = tab === 'merchants';
  // The key makes React mount a new list for each tab, so that no state inside the list carries
  // over from stores to drivers. The rows are undefined until the summary has arrived, which is
  // not the same as an empty list.
  return (
    <ListPage<AccountRow>
      key={tab}
      title={copy.title}
      read={finance}
      failure={failure}
      loading={loading}
      empty={
        isMerchants ? (
          <EmptyState icon="storefront-outline" title={copy.noSettlements} />
        ) : (
          <EmptyState icon="car-sport-outline" title={copy.noDriverPayouts} />
        )
      }
      rows={isMerchants ? finance.data?.merchantSettlements : finance.data?.driverPayoutSummaries}
      keyOf={(row) => ('storeId' in row ? row.storeId : row.id)}
      renderRow={(row) => ('storeId' in row ? <StoreAccount store={row} /> : <DriverAccount payout={row} />)}
      head={choice}
    />
  );
}

/**
 * Gets a summary that has already been read, so it handles no loading or failure itself. A detail
 * that the server left out appears as a dash.
 */
function Overview({ summary }: { summary: TenantFinanceSummary }) {
  const { language } = useI18n();
  const signals = useStatusColors();
  const { theme } = useTheme();
  const copy = financeCopy[language];
  // The parameter type is taken from formatMoney, so this shorthand accepts whatever that function
  // accepts.
  const amount = (value: Parameters<typeof formatMoney>[0]) => formatMoney(value, language);
  // Held in a constant to tell undefined from 0: an unknown count shows a dash, while a real zero
  // is formatted as a number.
  const { deliveredOrders } = summary;
  // The look shared by the two buttons at the end. The chevron depends on the language, since it
  // has to point the way that the text runs. Without the constant assertion, kind would widen to
  // string.
  const leads = { kind: 'secondary', endIcon: localeChevron(language) } as const;
  return (
    <>
      <Card title={copy.netPosition} style={styles.card}>
        <Text fits style={[styles.net, { color: theme.text }]}>
          {amount(summary.netTenantPosition)}
        </Text>
        <Text style={[tenantPresentation.body, { color: theme.textSecondary }]}>
          {financePresentationCopy[language].earnedSoFar}
        </Text>
        <Facts>
          <Fact
            label={copy.deliveredOrders}
            value={deliveredOrders === undefined ? '-' : formatCount(deliveredOrders, language)}
          />
          <Fact label={copy.commission} value={amount(summary.driverCommissionTotal)} />
          <Fact label={copy.salaries} value={amount(summary.driverSalaryTotal)} />
        </Facts>
      </Card>
      <Figures
        figures={[
          { label: copy.gross, amounts: [amount(summary.grossEligibleSales)] },
          { label: copy.tenantShare, amounts: [amount(summary.tenantRevenueShareTotal)], color: signals.success },
          {
            label: copy.merchantNet,
            amounts: [amount(summary.merchantNetTotal)],
            // The account below shows what is still owed, which is less.
            note: copy.paidIncluded,
            color: signals.warning,
          },
          // The server does not give the sum that is owed to drivers.
          { label: copy.driverObligations, amounts: ['-'], color: signals.info },
        ]}
      />
      <View style={buttonRow}>
        <Button
          icon="storefront-outline"
          label={copy.openSettlements}
          onPress={() => openScreen('/(tenant)/settlements')}
          style={inButtonRow(2)}
        />
        <Button
          icon="car-sport-outline"
          label={copy.openDriverPayouts}
          onPress={() => openScreen('/(tenant)/driver-payouts')}
          style={inButtonRow(2)}
        />
      </View>
      <Button
        {...leads}
        icon="business-outline"
        label={copy.financialAccounts}
        onPress={() => openScreen('/(tenant)/financial-accounts')}
      />
      <Button
        {...leads}
        icon="git-network-outline"
        label={copy.codNetwork}
        onPress={() => openScreen('/(tenant)/cod-network')}
      />
      <FinancialAccountSummary />
    </>
  );
}

/**
 * The net amount carries the same note as on the overview, because it includes what the store has
 * already been paid and is not the sum still owed.
 */
function StoreAccount({ store }: { store: TenantFinanceSummary['merchantSettlements'][number] }) {
  const { language } = useI18n();
  const copy = financeCopy[language];
  return (
    <AccountCard
      title={store.storeName}
      note={`${formatCount(store.deliveredOrders, language)} ${copy.deliveredOrders.toLowerCase()}`}
      status={store.status}
    >
      <Fact label={copy.gross} value={formatMoney(store.grossEligibleSales, language)} />
      <Fact label={copy.tenantShare} value={formatMoney(store.tenantRevenueShare, language)} />
      <Fact label={copy.merchantNet} value={formatMoney(store.merchantNet, language)} note={copy.paidIncluded} />
    </AccountCard>
  );
}

/**
 * The label of the amount follows the status: PAID_CONFIRMED gives "paid", and any other status,
 * or none, gives "statementTotal". The words come from the copy of the driver payouts, so both
 * screens use the same ones.
 */
function DriverAccount({ payout }: { payout: TenantFinanceSummary['driverPayoutSummaries'][number] }) {
  const { language } = useI18n();
  const copy = financeCopy[language];
  return (
    <AccountCard
      title={payout.driverName}
      note={`${copy.period}: ${displayFinancialPeriod(payout.periodStart, payout.periodEnd, language)}`}
      status={payout.status}
    >
      <Fact label={copy.deliveredOrders} value={formatCount(payout.deliveries, language)} />
      <Fact label={driverPayoutsCopy[language][totalLabel(payout)]} value={formatMoney(payout.amountDue, language)} />
    </AccountCard>
  );
}

type AccountCardProps = { title: string; note: string; status?: string; children: ReactNode };

/**
 * The frame for both kinds of account; the caller passes the facts as children. An empty title
 * becomes a dash, and the name is set in its own direction, as an Arabic name may stand in an
 * English screen and the other way round. Without a status there is no badge.
 */
function AccountCard({ title, note, status, children }: AccountCardProps) {
  const { language } = useI18n();
  return (
    <Card
      title={inOwnDirection(title || '-')}
      subtitle={note}
      action={
        status && (
          <Badge size="md" label={localizeTenantStatusLabel(status, language)} variant={financeBadgeVariant(status)} />
        )
      }
      style={styles.card}
    >
      <Facts>{children}</Facts>
    </Card>
  );
}

/**
 * Picks the colour by parts of the code, whatever its case, so that one function serves the
 * statuses of stores and drivers. ISSUED gives "info", and a code that matches nothing, such as
 * AWAITING_DRIVER_APPROVAL, gives "warning".
 */
function financeBadgeVariant(status: string): BadgeProps['variant'] {
  const code = status.toUpperCase();
  // Tested before ISSUED, so a code that contained both would count as paid.
  if (code.includes('CONFIRMED') || code.includes('PAID')) return 'success';
  return code.includes('ISSUED') ? 'info' : 'warning';
}

const styles = StyleSheet.create({
  card: { gap: 12 },
  net: { ...font.bold, fontSize: 34, lineHeight: 50 },
});
