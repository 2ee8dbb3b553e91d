import Ionicons from '@expo/vector-icons/Ionicons';
import { useLocalSearchParams } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { FinancialAccountSummary } from '@/finance/accounts/FinancialAccountSummary';
import type { FinancialBalance } from '@/finance/accounts/financialOverview';
import { useFinancialV2Overview } from '@/finance/accounts/financialOverview.queries';
import { FinancialCenterScreen } from '@/finance/landing/FinancialCenterScreen';
import type { DriverFinanceSummary } from '@/finance/statements/driverFinance';
import { useDriverFinance } from '@/finance/statements/roleFinance.queries';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { MetricTile, V2Hero } from '@/ui/kits/v2/V2Figures';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { V2Page } from '@/ui/kits/v2/V2Page';
import { formatCount } from '@/ui/locale/formatCount';
import { localeChevron, localeText } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { driverPortalLabel } from '../driver.copy';
import { RecentDeliveries, RecentStatements, TenantBreakdown } from './EarningLists';
import { earningsCopy } from './earnings.copy';

/** The driver's account, or all about his money on one page. */
export function EarningsScreen() {
  const { view } = useLocalSearchParams<{ view?: string }>();
  return view === 'all' ? <AllEarnings /> : <FinancialCenterScreen role="driver" />;
}

/** What the driver has earned, by delivery, operator and statement, and the way to everything about his money. */
function AllEarnings() {
  const { language } = useV2Look();
  const copy = earningsCopy[language];
  const finance = useDriverFinance();
  const account = useFinancialV2Overview();
  return (
    <V2Page
      title={copy.title}
      subtitle={copy.subtitle}
      notificationRoute="/(driver)/notifications"
      onRefresh={() => Promise.all([finance.refetch(), account.refetch()])}
    >
      <ReadView read={finance} failure={{ title: copy.failed }}>
        {(summary) => <Earnings summary={summary} balance={account.data?.financialV2.balances[0]} />}
      </ReadView>
      <FinancialAccountSummary />
    </V2Page>
  );
}

type EarningsProps = { summary: DriverFinanceSummary; balance: FinancialBalance | undefined };

function Earnings({ summary, balance }: EarningsProps) {
  const { language, palette } = useV2Look();
  const look = { language, palette };
  const copy = earningsCopy[language];
  return (
    <>
      <V2Hero
        {...look}
        icon="bicycle-outline"
        eyebrow={copy.hero}
        amount={formatMoney(balance?.grossRevenue, language)}
        subtitle={`${formatCount(summary.totalDeliveries, language)} ${copy.deliveries}`}
      />
      <View style={styles.tiles}>
        <MetricTile
          {...look}
          icon="time-outline"
          color={palette.amber}
          label={copy.pending}
          value={formatMoney(balance?.pending, language)}
          hint={driverPortalLabel(language, 'pendingPayout')}
        />
        <MetricTile
          {...look}
          icon="checkmark-circle-outline"
          color={palette.blue}
          label={copy.settled}
          value={formatMoney(balance?.paid, language)}
          hint={driverPortalLabel(language, 'settled')}
        />
      </View>
      <RecentDeliveries earnings={summary.earnings} />
      <MissingEarning />
      <View style={buttonRow}>
        {links.map(({ label, icon, route }) => (
          <V2Button
            {...look}
            key={route}
            kind="secondary"
            icon={icon}
            label={copy[label]}
            onPress={() => openScreen(route)}
            style={inButtonRow(links.length)}
          />
        ))}
      </View>
      <TenantBreakdown tenants={summary.tenantBreakdown} />
      <RecentStatements statements={summary.statements} />
      <V2Notice {...look} tone="info" title={copy.tools} body={driverPortalLabel(language, 'deliveredOnlyTruth')} />
    </>
  );
}

const links = [
  { label: 'payout', icon: 'business-outline', route: '/(driver)/payout-methods' },
  { label: 'bills', icon: 'receipt-outline', route: '/(driver)/bills' },
  { label: 'statements', icon: 'document-text-outline', route: '/(driver)/statements' },
] as const;

/** Support finds a delivery that was not paid by its reference. */
function MissingEarning() {
  const { language, palette } = useV2Look();
  const copy = earningsCopy[language];
  return (
    <ActionPressable
      label={`${copy.missing} ${copy.missingBody}`}
      onPress={() => openScreen('/(driver)/driver-support')}
      style={[styles.help, { backgroundColor: palette.card, borderColor: palette.border }]}
    >
      <Ionicons name="help-circle-outline" size={26} color={palette.blue} />
      <View style={styles.helpTexts}>
        <Text style={[styles.helpTitle, localeText(language), { color: palette.text }]}>{copy.missing}</Text>
        <Text style={[styles.helpBody, localeText(language), { color: palette.muted }]}>{copy.missingBody}</Text>
      </View>
      <Ionicons name={localeChevron(language)} size={20} color={palette.muted} />
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', justifyContent: 'space-between' },
  help: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderWidth: 1,
    borderRadius: 20,
  },
  helpTexts: { flex: 1 },
  helpTitle: { ...font.bold, fontSize: 15, lineHeight: 24 },
  helpBody: { ...font.regular, fontSize: 13, lineHeight: 22 },
});
