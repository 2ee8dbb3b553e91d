import type { UseQueryResult } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { DEFAULT_CURRENCY } from '@/core/market';
import type { Money } from '@/core/money';
import { hasFailed } from '@/core/queryCache';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Page } from '@/ui/kits/v2/V2Page';
import { DataRow } from '@/ui/kits/v2/V2Rows';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { formatMoney } from '@/ui/money/formatMoney';
import { ReadView } from '@/ui/reads/ReadView';
import { font } from '@/ui/theme/fonts';
import type { AccountRole } from '../accounts/financialCenter.copy';
import { useAccountOwner, useFinancialV2Overview, useReadAccountAgain } from '../accounts/financialOverview.queries';
import { financialSnapshotLabel } from '../financeLabels';
import { financePresentationCopy } from '../financePresentation.copy';
import { accountsOf } from '../payouts/payouts';
import { landingCopy } from './landing.copy';

/** Reads the signed-in user's account together with the summary of their role, whose currency may differ. */
export function useLanding(summary: UseQueryResult<object>, summaryCurrency?: string | null) {
  const overview = useFinancialV2Overview();
  const readAccount = useReadAccountAgain();
  const account = overview.data?.financialV2;
  const balance = account?.balances[0];
  const destinations = account ? accountsOf(account) : [];
  const currency =
    balance?.currencyCode ??
    summaryCurrency ??
    destinations.find(({ settlementCurrency }) => settlementCurrency)?.settlementCurrency ??
    DEFAULT_CURRENCY;
  const refresh = () => Promise.all([readAccount(), summary.refetch()]);
  return { overview, account, balance, destinations, currency, summary, refresh };
}
export type Landing = ReturnType<typeof useLanding>;

/**
 * The amount if it is in the given currency. A figure of the summary may replace a missing one of the account only
 * then.
 */
export function inCurrency(amount: Money | undefined, currency: string): Money | undefined {
  return amount?.currency === currency ? amount : undefined;
}

type LandingPageProps = {
  role: AccountRole;
  landing: Landing;
  /** Name of the role's summary, for the notice that only the summary could not be read. */
  part: string;
  /** Shown whether or not the account could be read, and always in the same place, so that typed text is not lost. */
  below?: ReactNode;
  children: ReactNode;
};

/** Frame of the financial account for all roles: title, refresh, loading and failure. */
export function LandingPage({ role, landing, part, below, children }: LandingPageProps) {
  const { language, palette } = useV2Look();
  const copy = landingCopy[language];
  const owner = useAccountOwner();
  const { overview, summary, account, currency, refresh } = landing;

  // The page waits until the account is read or has failed. If the summary alone were shown first, its figures would be
  // replaced by those of the account, which looks as if money had moved.
  const isAnswered = overview.data !== undefined || hasFailed(overview);
  const failed = overview.isError ? overview : summary;
  const lastUpdate = overview.isError && account && financialSnapshotLabel(account.generatedAt, language);
  const what = overview.isError ? copy.failed : `${part}: ${financePresentationCopy[language].unavailable}`;
  const read = {
    data: isAnswered ? (overview.data ?? summary.data) : undefined,
    isError: failed.isError,
    errorUpdateCount: isAnswered ? failed.errorUpdateCount : 0,
    error: failed.error,
    refetch: refresh,
  };

  return (
    <V2Page
      title={role === 'driver' ? copy.deliveryEarnings : copy.financialAccount}
      subtitle={[owner?.name, currencyLabel(currency, language)].filter(Boolean).join(' · ')}
      notificationRoute={`/(${role})/notifications`}
      onRefresh={refresh}
    >
      <ReadView
        read={read}
        failure={{ title: [what, lastUpdate].filter(Boolean).join('\n') }}
        loading={
          <Text role="status" style={[styles.loading, { color: palette.muted }]}>
            {copy.loading}
          </Text>
        }
      >
        {() => (
          <>
            {children}
            <OtherCurrencies account={account} />
          </>
        )}
      </ReadView>
      {below}
    </V2Page>
  );
}

/** Available balances in all currencies but the first, which the figures above show. */
function OtherCurrencies({ account }: Pick<Landing, 'account'>) {
  const { language } = useV2Look();
  const [, ...others] = account?.balances ?? [];
  if (others.length === 0) return null;
  return (
    <V2Section title={landingCopy[language].otherCurrencies}>
      {others.map(({ currencyCode, available }) => (
        <DataRow
          key={currencyCode}
          last={currencyCode === others.at(-1)?.currencyCode}
          label={currencyLabel(currencyCode, language)}
          value={formatMoney(available, language)}
        />
      ))}
    </V2Section>
  );
}

const styles = StyleSheet.create({
  loading: { ...font.medium, paddingVertical: 48, fontSize: 15, lineHeight: 24, textAlign: 'center' },
});
