/*
 * Shows where the user's money arrives: accounts for manual transfers on top, and below them the
 * destination at a payout provider with its settlement balances. One read of the financial
 * overview feeds both the page's subtitle and the lower part. The manual accounts stand outside
 * that read's view, so they do not wait for it or vanish when it fails. Subtitle and lower part
 * work out the currency first and pick the account by it, in the same way, so they speak of the
 * same account.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { useState } from 'react';
import { DEFAULT_CURRENCY, type Language } from '@/core/market';
import { ManualReceivingAccounts } from '@/payments/receivingAccounts/ManualReceivingAccounts';
import { ProviderDestinationCard } from '@/ui/kits/v2/ProviderDestinationCard';
import { isPrimaryForCurrency, providerDisplayName } from '@/ui/kits/v2/payoutProvider';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Button } from '@/ui/kits/v2/V2Button';
import { V2Hero } from '@/ui/kits/v2/V2Figures';
import { V2Notice } from '@/ui/kits/v2/V2Notice';
import { V2Page } from '@/ui/kits/v2/V2Page';
import { StatusLine } from '@/ui/kits/v2/V2Rows';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { copyByLanguage } from '@/ui/language/copyTable';
import { inOwnDirection } from '@/ui/locale/locale';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { formatMoney } from '@/ui/money/formatMoney';
import { ScrollIntoView } from '@/ui/page/ScrollIntoView';
import { ReadView } from '@/ui/reads/ReadView';
import { useSession } from '@/ui/reads/useSession';
import { FinancialAccountSummary } from '../accounts/FinancialAccountSummary';
import { useFinancialV2Overview } from '../accounts/financialOverview.queries';
import { financialSnapshotLabel } from '../financeLabels';
import { financePresentationCopy } from '../financePresentation.copy';
import { accountsOf, type PayoutsOfAccount, type ProviderAccount, pickAccount } from './payouts';
import { providerStatusLabel } from './payouts.copy';

const copy = copyByLanguage({
  title: { ar: 'طرق استلام المدفوعات', en: 'Payout methods' },
  primary: { ar: 'الوجهة الأساسية', en: 'Primary destination' },
  notPrimary: { ar: 'غير أساسي', en: 'Not primary' },
  automatic: { ar: 'للدفعات الآلية', en: 'For automatic payouts' },
  bank: { ar: 'حساب بنكي عبر المزود', en: 'Bank account via provider' },
  settlement: { ar: 'حالة التسوية', en: 'Settlement status' },
  paid: { ar: 'تم الدفع', en: 'Paid out' },
  protected: { ar: 'مسار دفع محمي', en: 'Protected payout routing' },
  protectedBody: {
    ar: 'الوجهة الأساسية مستقلة لكل مالك ووضع وعملة.',
    en: 'Primary is unique to this owner, mode and currency.',
  },
  manage: { ar: 'إدارة الوجهة', en: 'Manage destination' },
  all: { ar: 'كل الوجهات', en: 'All destinations' },
  noSettlement: {
    ar: 'لا توجد أرصدة تسوية مرحّلة لهذا الحساب.',
    en: 'No posted settlement balances for this account.',
  },
  failed: { ar: 'تعذّر تحميل وجهات الدفع.', en: 'Payout destinations are unavailable right now.' },
  verified: { ar: 'موثّق', en: 'Verified' },
});

type PayoutRole = 'driver' | 'merchant' | 'tenant';

/** Accounts that receive the user's money: those for manual transfers, and those at payout providers. */
export function PayoutDestinationMobileScreen({ role }: { role: PayoutRole }) {
  const { language } = useV2Look();
  const { title, failed } = copy[language];
  // Only the name is taken from the session. It fills the subtitle until the overview is there,
  // and when the account names no owner.
  const user = useSession(role);
  const account = useFinancialV2Overview();
  // Set only if a read has failed while older data is still held. The failure title then gets a
  // second line with the age of that data. In other cases the value is falsy and is filtered out
  // of the title.
  const lastUpdate =
    account.isError && account.data && financialSnapshotLabel(account.data.financialV2.generatedAt, language);
  return (
    <V2Page
      title={title}
      subtitle={subtitleOf(account.data?.financialV2, language, user?.name)}
      notificationRoute={`/(${role})/notifications`}
      onRefresh={account.refetch}
    >
      <ManualReceivingAccounts review={role === 'tenant'} />
      <ReadView
        read={account}
        failure={{
          title: [failed, lastUpdate].filter(Boolean).join('\n'),
          retry: financePresentationCopy[language].retry,
        }}
      >
        {({ financialV2 }) => <Destinations account={financialV2} />}
      </ReadView>
    </V2Page>
  );
}

/**
 * Draws the part that depends on the overview. It also has to work for an account without balances
 * or provider accounts, so `balance` and `shown` may both be undefined.
 */
function Destinations({ account }: { account: PayoutsOfAccount }) {
  const { language, palette } = useV2Look();
  const text = copy[language];
  const { inTransfer, pending, ready } = financePresentationCopy[language];
  // The summary is mounted only while this is true, so it starts anew each time it is opened.
  const [isManaging, setManaging] = useState(false);

  // Only the first balance is shown. `currencyOf` looks at the same one first, so the figures and
  // the currency named above them agree. Without a balance the rows remain, and the section's
  // subtitle says that there are none.
  const [balance] = account.balances;
  const accounts = accountsOf(account);
  const currency = currencyOf(account);
  // Depends on the currency, so that must be known first. If no account is found, the large line
  // falls back to the general bank text.
  const shown = pickAccount(accounts, currency);
  // Label, amount and icon of each row, in display order. The label is also the React key, so no
  // two labels may be equal within a language. `as const` keeps the icon names as literal types.
  const lines = [
    [pending, balance?.pending, 'time-outline'],
    [ready, balance?.available, 'checkmark-circle-outline'],
    [inTransfer, balance?.inTransfer, 'swap-horizontal-outline'],
    [text.paid, balance?.paid, 'cash-outline'],
  ] as const;

  return (
    <>
      <V2Hero
        compact
        icon="business-outline"
        eyebrow={`${isPrimaryForCurrency(shown, currency) ? text.primary : text.notPrimary} · ${text.automatic}`}
        amount={inOwnDirection(
          [shown?.institutionName, shown?.maskedDestination].filter(Boolean).join(' ') || text.bank,
        )}
        subtitle={[
          providerDisplayName(shown?.provider, text.bank),
          statusOf(shown, language),
          shown?.mode?.toUpperCase(),
          shown?.countryCode,
          currencyLabel(currency, language),
        ]
          .filter(Boolean)
          .join(' · ')}
      >
        {shown?.payoutReady && <Ionicons name="checkmark-circle" size={20} color={palette.green} />}
      </V2Hero>
      <V2Section title={text.settlement} subtitle={balance ? undefined : text.noSettlement}>
        {lines.map(([label, amount, icon], index) => (
          <StatusLine
            key={label}
            icon={icon}
            label={label}
            value={formatMoney(amount, language)}
            last={index === lines.length - 1}
          />
        ))}
      </V2Section>
      <V2Notice title={text.protected} body={text.protectedBody} />
      {accounts.length > 1 && (
        <V2Section title={text.all}>
          {accounts.map((one) => (
            <ProviderDestinationCard key={one.id} account={one} currency={currency} />
          ))}
        </V2Section>
      )}
      <V2Button kind="secondary" icon="options-outline" label={text.manage} onPress={() => setManaging(!isManaging)} />
      {isManaging && (
        <ScrollIntoView>
          <FinancialAccountSummary />
        </ScrollIntoView>
      )}
    </>
  );
}

/** Name of the account's owner, and the currency. */
function subtitleOf(account: PayoutsOfAccount | undefined, language: Language, userName = ''): string {
  // Without data there is no currency to name, so the user's name stands alone.
  if (!account) return userName;
  const currency = currencyOf(account);
  // The empty object lets the fields be read as undefined when no account could be picked.
  const { ownerDisplayName, ownerType, tenantDisplayName } = pickAccount(accountsOf(account), currency) ?? {};
  // The operator's name may stand in only for an account that the operator owns. On a driver's or
  // store's account it would name somebody else as the owner. The type is compared in upper case,
  // so 'tenant' counts too. Without `ownerDisplayName`, such an account shows the operator's name,
  // and a driver's account shows the user's.
  const operator = ownerType?.toUpperCase() === 'TENANT' ? tenantDisplayName : undefined;
  return `${inOwnDirection(ownerDisplayName ?? operator ?? userName)} · ${currencyLabel(currency, language)}`;
}

/**
 * Takes the first source that has a currency: the first balance, then a settlement currency, then
 * a primary currency, then the market's default.
 */
function currencyOf(account: PayoutsOfAccount): string {
  // An account without a settlement currency is passed over and does not end the search. With no
  // balances, and accounts that have none and USD, the result is USD. Primary currencies count
  // only if no account has a settlement currency.
  const accounts = accountsOf(account);
  return (
    account.balances[0]?.currencyCode ??
    accounts.find(({ settlementCurrency }) => settlementCurrency)?.settlementCurrency ??
    accounts.flatMap(({ primaryCurrencies }) => primaryCurrencies)[0] ??
    DEFAULT_CURRENCY
  );
}

function statusOf(shown: ProviderAccount | undefined, language: Language): string {
  // Readiness for payouts outranks the statuses. An account that is ready reads as verified,
  // whatever its `verificationStatus` says.
  if (shown?.payoutReady) return copy[language].verified;
  // The verification status is the more telling one here, and the account status is used only when
  // it is missing.
  return providerStatusLabel(shown?.verificationStatus ?? shown?.accountStatus, language);
}
