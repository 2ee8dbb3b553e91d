/*
 * Puts the account screen together and decides what is read. The filter's query drives the read of
 * the account, whose answer feeds the balances, the trend, the payouts and the transactions. The
 * filter card stands outside `ReadView`, so the filters can be changed even when a read has
 * failed. Monthly reports are a read of their own, which takes no filter.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { ReadNotice, ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import { RefreshButton } from '@/ui/widgets/RefreshButton';
import { PayoutPanel } from '../payouts/PayoutPanel';
import { AccountFilterCard } from './AccountFilterCard';
import { useAccountFilter } from './accountFilter';
import { CurrencyBalance } from './CurrencyBalance';
import { type AccountRole, financialCenterCopy, roleFinancialCopy } from './financialCenter.copy';
import {
  useAccountOwner,
  useFinancialPage,
  useFinancialV2Reports,
  useReadAccountAgain,
} from './financialOverview.queries';
import { MobileFinancialActivityTrend } from './MobileFinancialActivityTrend';
import { MonthlyReports } from './MonthlyReports';
import { TransactionList } from './TransactionList';

/**
 * The signed-in user's whole account: filters, balances, payouts, transactions and reports. It does not scroll by
 * itself.
 */
export function FinancialAccountSummary() {
  const { language } = useV2Look();
  const copy = financialCenterCopy[language];
  const role = useAccountRole();
  // One filter object is shared by the card, the query and the transaction list. A second call of
  // the hook here or in a child could let them drift apart.
  const filter = useAccountFilter();
  const account = useFinancialPage(filter.query);
  const reports = useFinancialV2Reports();
  const readAgain = useReadAccountAgain();
  // While this is set, the sections stay in place but are dimmed and marked as busy, so old
  // figures are not taken for the answer to a new filter.
  const { isOutdated } = account;
  // The same texts serve `ReadView` around the sections and the notice inside the transaction
  // list.
  const failure = { title: copy.error, retry: copy.retry };

  return (
    <View style={styles.sections}>
      <Heading role={role} onRefresh={readAgain} />
      <AccountFilterCard filter={filter} account={account.data?.financialV2} />
      <ReadView read={account} failure={failure}>
        {({ financialV2 }) => (
          <View aria-busy={isOutdated} style={[styles.sections, isOutdated && styles.outdated]}>
            {financialV2.balances.map((balance) => (
              <CurrencyBalance key={balance.currencyCode} balance={balance} role={role} />
            ))}
            <MobileFinancialActivityTrend
              title={roleFinancialCopy[role][language].trend}
              points={financialV2.activityTrend}
            />
            <PayoutPanel account={financialV2} />
            <TransactionList
              filter={filter}
              isOutdated={isOutdated}
              notice={<ReadNotice read={account} failure={failure} />}
              transactions={financialV2.transactions}
              pageInfo={financialV2.pageInfo}
            />
          </View>
        )}
      </ReadView>
      <MonthlyReports reports={reports.data?.reports ?? []} />
    </View>
  );
}

/**
 * Every role but driver and tenant counts as merchant, and so does a missing owner. The result is
 * never undefined, so the copy tables can be indexed without a check.
 */
function useAccountRole(): AccountRole {
  const role = useAccountOwner()?.role;
  return role === 'driver' || role === 'tenant' ? role : 'merchant';
}

/**
 * Title and subtitle depend on the role, while the label of the refresh button is the same for all
 * roles.
 */
function Heading({ role, onRefresh }: { role: AccountRole; onRefresh: () => unknown }) {
  const { language, palette } = useV2Look();
  const { title, subtitle } = roleFinancialCopy[role][language];
  return (
    <View style={styles.heading}>
      <View style={styles.titles}>
        <Text role="heading" style={[styles.title, { color: palette.text }]}>
          {title}
        </Text>
        <Text style={[styles.subtitle, { color: palette.muted }]}>{subtitle}</Text>
      </View>
      <RefreshButton label={financialCenterCopy[language].refresh} onPress={onRefresh} />
    </View>
  );
}

/**
 * `sections` is used for the outer view and for the one inside `ReadView`, which keeps the gaps
 * equal across that border.
 */
const styles = StyleSheet.create({
  sections: { gap: 16 },
  outdated: { opacity: 0.5 },
  heading: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  titles: { flex: 1, gap: 2 },
  title: { ...font.bold, fontSize: 19, lineHeight: 30 },
  subtitle: { ...font.regular, fontSize: 13, lineHeight: 22 },
});
