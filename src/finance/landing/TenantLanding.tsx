/*
 * Draws an operator's money page, centred on an equation of receivables, payables and net. The
 * figures come from the account's first balance; only when the account was read but has no balance
 * does the tenant's summary supply the net and the revenue, and only in the page's currency. Hero
 * and equation share the same net, so they cannot disagree. The list, the destination, the order
 * profit and the details follow inside the frame of `LandingPage`, which also deals with loading
 * and failure.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Money } from '@/core/money';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { MetricTile, MetricTiles, V2Hero } from '@/ui/kits/v2/V2Figures';
import { formatCount } from '@/ui/locale/formatCount';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { formatMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { TenantOrderProfit } from '../accounts/TenantOrderProfit';
import { financeRecordStatus } from '../financeLabels';
import { financePresentationCopy } from '../financePresentation.copy';
import { PlatformTenantPayoutPanel } from '../manualTenantPayouts/PlatformTenantPayoutPanel';
import { useTenantFinance } from '../statements/roleFinance.queries';
import { AccountDetails } from './AccountDetails';
import { inCurrency, LandingPage, useLanding } from './LandingPage';
import { LandingRows, PrimaryDestination } from './LandingParts';
import { landingCopy } from './landing.copy';
import { recentTransactions } from './recentTransactions';

/** The operator's financial account: receivables, payables, the net position and the latest transactions. */
export function TenantLanding() {
  const { language, palette } = useV2Look();
  const signals = useStatusColors();
  const copy = landingCopy[language];
  const finance = useTenantFinance();
  const landing = useLanding(finance, finance.data?.currency);
  const [showsDetails, setShowsDetails] = useState(false);
  const { balance, account, currency } = landing;
  // The summary knows nothing of the operator's debts. It stands in for an account without a balance, never for one
  // that could not be read.
  const summary = account && !balance ? finance.data : undefined;
  // An existing balance decides alone: if its net is missing, the page shows a dash and does not
  // turn to the summary. When the account could not be read, `summary` is undefined and the net is
  // a dash as well.
  const net = balance ? balance.netFinancialPosition : inCurrency(summary?.netTenantPosition, currency);
  const transactions = recentTransactions(account, currency, 'tenant', language);
  const tiles = [
    { label: financePresentationCopy[language].ready, amount: balance?.available, color: palette.blue },
    { label: copy.inTransfer, amount: balance?.inTransfer, color: palette.green },
    { label: copy.openReceivable, amount: balance?.outstanding, color: palette.red },
    { label: copy.paid, amount: balance?.paid, color: palette.text },
  ];

  // `below` puts the payout panel outside the part that switches between loading, failure and
  // content. In the equation, payables have no replacement in the summary and read as a dash
  // without a balance. A net of zero takes the success colour; only a negative one takes the error
  // colour. The store rows come from `finance.data` and not from `summary`, so they can appear
  // even when the account could not be read.
  return (
    <LandingPage role="tenant" landing={landing} part={copy.operations} below={<PlatformTenantPayoutPanel />}>
      <V2Hero
        compact
        icon="business-outline"
        eyebrow={copy.currentNet}
        amount={formatMoney(net, language)}
        subtitle={summary ? financePresentationCopy[language].earnedSoFar : copy.currentNetHint}
      />
      <Equation
        terms={[
          {
            label: balance ? copy.receivables : copy.tenantRevenue,
            amount: balance ? balance.totalReceivables : inCurrency(summary?.tenantRevenueShareTotal, currency),
            color: palette.text,
          },
          {
            sign: '-',
            label: balance ? copy.payables : copy.driverObligations,
            amount: balance?.totalPayables,
            color: signals.warning,
          },
          { sign: '=', label: copy.net, amount: net, color: net && net.minor < 0n ? signals.error : signals.success },
        ]}
      />
      <MetricTiles>
        {tiles.map(({ label, amount, color }) => (
          <MetricTile
            key={label}
            label={label}
            value={formatMoney(amount, language)}
            hint={currencyLabel(currency, language)}
            color={color}
          />
        ))}
      </MetricTiles>
      <LandingRows
        title={copy.transactions}
        landing={landing}
        onViewAll={() => setShowsDetails(!showsDetails)}
        rows={
          transactions.length > 0
            ? transactions
            : (finance.data?.merchantSettlements ?? []).slice(0, 3).map((store) => ({
                id: store.storeId,
                icon: 'storefront-outline',
                title: store.storeName,
                about: `${formatCount(store.deliveredOrders, language)} ${copy.orders}`,
                amount: formatMoney(store.tenantRevenueShare, language),
                status: financeRecordStatus(store.status ?? 'PENDING', language),
              }))
        }
      />
      <PrimaryDestination role="tenant" landing={landing} />
      {account && <TenantOrderProfit orders={account.settlementOrders} />}
      {showsDetails && <AccountDetails links={links} />}
    </LandingPage>
  );
}

/**
 * `sign` is left out for the first term, and `=` also marks the result, which gets a line above
 * it. `label` is the React key, so labels must differ within one equation.
 */
type Term = { sign?: string; label: string; amount: Money | undefined; color: string };

/** Receivables minus payables. The terms stand one below the other, because an operator's amounts have many digits. */
function Equation({ terms }: { terms: Term[] }) {
  // Nothing is calculated here: the amounts are shown as given, so a missing receivable stays a
  // dash although payables and net are known. `accessible` on a row groups sign, label and amount
  // into one element for a screen reader.
  const { language, palette } = useV2Look();
  return (
    <Card style={{ backgroundColor: palette.card, borderColor: palette.border }}>
      {terms.map(({ sign, label, amount, color }) => (
        <View
          key={label}
          accessible
          style={[styles.term, sign === '=' && [styles.result, { borderColor: palette.border }]]}
        >
          <Text style={[styles.sign, { color: palette.muted }]}>{sign}</Text>
          <Text style={[styles.label, { color: palette.muted }]}>{label}</Text>
          <Text fits style={[styles.amount, { color }]}>
            {formatMoney(amount, language)}
          </Text>
        </View>
      ))}
    </Card>
  );
}

const links = [
  { label: 'operations', icon: 'wallet-outline', route: '/(tenant)/finance' },
  { label: 'reports', icon: 'stats-chart-outline', route: '/(tenant)/reports/finance-report' },
  { label: 'documents', icon: 'receipt-outline', route: '/(tenant)/settlements' },
] as const;

/**
 * The sign column has a fixed width, so the labels line up also in the first row, which has no
 * sign.
 */
const styles = StyleSheet.create({
  term: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingVertical: 5 },
  result: { marginTop: 4, paddingTop: 9, borderTopWidth: 1 },
  sign: { ...font.bold, width: 14, fontSize: 17, lineHeight: 26, textAlign: 'center' },
  label: { ...font.medium, flex: 1, fontSize: 14, lineHeight: 23 },
  amount: { ...font.bold, maxWidth: '60%', fontSize: 16, lineHeight: 25 },
});
