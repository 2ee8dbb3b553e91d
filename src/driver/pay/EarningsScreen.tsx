/*
 * Draws a driver's earnings, or hands over to the shared financial centre, depending on one route
 * parameter. On the full page the finance read goes two ways: `useLanding` takes it and returns
 * the balance and the refresh action, while `ReadView` passes the loaded summary on to be drawn.
 * The amounts in the hero and the tiles come from the balance; the delivery count and the lists
 * come from the summary.
 */
import { useLocalSearchParams } from 'expo-router';
import { View } from 'react-native';
import { sumOf } from '@/core/money';
import { FinancialAccountSummary } from '@/finance/accounts/FinancialAccountSummary';
import type { FinancialBalance } from '@/finance/accounts/financialOverview';
import { MissingEarning } from '@/finance/landing/DriverLanding';
import { FinancialCenterScreen } from '@/finance/landing/FinancialCenterScreen';
import { useLanding } from '@/finance/landing/LandingPage';
import type { DriverFinanceSummary } from '@/finance/statements/driverFinance';
import { useDriverFinance } from '@/finance/statements/roleFinance.queries';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { MetricTile, MetricTiles, V2Hero } from '@/ui/kits/v2/V2Figures';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { V2Page } from '@/ui/kits/v2/V2Page';
import { formatCount } from '@/ui/locale/formatCount';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import { ReadView } from '@/ui/reads/ReadView';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { driverPortalLabel } from '../driver.copy';
import { RecentDeliveries, RecentStatements, TenantBreakdown } from './EarningLists';
import { earningsCopy } from './earnings.copy';

/** The driver's financial account, or all earnings on one page with the route parameter `view=all`. */
export function EarningsScreen() {
  const { view } = useLocalSearchParams<{ view?: string }>();
  // The comparison is exact, so a missing parameter or another value leads to the financial
  // centre.
  return view === 'all' ? <AllEarnings /> : <FinancialCenterScreen role="driver" />;
}

/**
 * What the driver has earned, by delivery, operator and statement, with links to the payout methods, bills and
 * statements.
 */
function AllEarnings() {
  const { language } = useV2Look();
  const copy = earningsCopy[language];
  const finance = useDriverFinance();
  // `useLanding` and `ReadView` share this one read, so the page does not start a second one for
  // its balance.
  const { balance, refresh } = useLanding(finance);
  return (
    <V2Page title={copy.title} subtitle={copy.subtitle} notificationRoute="/(driver)/notifications" onRefresh={refresh}>
      <ReadView read={finance} failure={{ title: copy.failed }}>
        {(summary) => <Earnings summary={summary} balance={balance} />}
      </ReadView>
      <FinancialAccountSummary />
    </V2Page>
  );
}

/**
 * The balance can be undefined although the summary has loaded. The lists then still appear, and
 * the amounts go to `formatMoney` as undefined.
 */
type EarningsProps = { summary: DriverFinanceSummary; balance: FinancialBalance | undefined };

/**
 * The amount not yet received is the sum of four parts of the balance, and `outstanding` stands in
 * when `sumOf` gives no result because a part is missing. With 500000 available, 40000 pending and
 * zero for the other two, the sum is 540000 minor units, shown as 5,400. Without the pending part,
 * an outstanding 123000 is shown as 1,230 instead.
 */
function Earnings({ summary, balance }: EarningsProps) {
  const { language, palette } = useV2Look();
  const copy = earningsCopy[language];
  // The server's own total may leave some of these out.
  const notReceived =
    sumOf([balance?.available, balance?.pending, balance?.held, balance?.inTransfer]) ?? balance?.outstanding;
  return (
    <>
      <V2Hero
        icon="bicycle-outline"
        eyebrow={copy.hero}
        amount={formatMoney(balance?.grossRevenue, language)}
        subtitle={`${formatCount(summary.totalDeliveries, language)} ${copy.deliveries}`}
      />
      <MetricTiles>
        <MetricTile
          icon="time-outline"
          color={palette.amber}
          label={copy.notReceived}
          value={formatMoney(notReceived, language)}
        />
        <MetricTile
          icon="checkmark-circle-outline"
          color={palette.blue}
          label={copy.settled}
          value={formatMoney(balance?.paid, language)}
          hint={driverPortalLabel(language, 'settled')}
        />
      </MetricTiles>
      <RecentDeliveries earnings={summary.earnings} />
      <MissingEarning body={copy.missingBody} />
      <View style={buttonRow}>
        {links.map(({ label, icon, route }) => (
          <V2Button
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
      <V2Notice tone="info" title={copy.tools} body={driverPortalLabel(language, 'deliveredOnlyTruth')} />
    </>
  );
}

/**
 * `as const` keeps each label a literal, so that `copy[label]` is checked against the keys of the
 * copy. The route doubles as the React key and has to be unique. A further entry also changes the
 * style of the others, because `inButtonRow` receives the length of this list.
 */
const links = [
  { label: 'payout', icon: 'business-outline', route: '/(driver)/payout-methods' },
  { label: 'bills', icon: 'receipt-outline', route: '/(driver)/bills' },
  { label: 'statements', icon: 'document-text-outline', route: '/(driver)/statements' },
] as const;
