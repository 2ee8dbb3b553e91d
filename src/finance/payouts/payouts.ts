import type { z } from 'zod';
import { currencyFractionDigits, type Money, money } from '@/core/money';
import { readMinorAmount } from '@/ui/input/digits';
import { isPrimaryForCurrency } from '@/ui/kits/v2/payoutProvider';
import type { FinancialPayoutMethods, financialOverviewSchema } from '../accounts/financialOverview';

type Account = z.output<typeof financialOverviewSchema>['financialV2'];

/** The part of an account that payouts need: balances, payouts and provider accounts. */
export type PayoutsOfAccount = Pick<Account, 'balances' | 'payouts' | 'providerAccount' | 'providerAccounts'>;
export type ProviderAccount = Account['providerAccounts'][number];
export type PayoutDestinationType = FinancialPayoutMethods['destinations'][number]['destinationType'];

export function destinationTypeForAccount({
  provider,
  accountType,
}: Pick<ProviderAccount, 'provider' | 'accountType'>): PayoutDestinationType {
  if (provider === 'paypal_multiparty') return 'PAYPAL_ACCOUNT';
  return accountType === 'PAYOUT_CARD' || accountType === 'DIGITAL_WALLET' ? accountType : 'BANK_ACCOUNT';
}

/** All provider accounts, or the placeholder for one that could be opened. */
export function accountsOf({ providerAccounts, providerAccount }: PayoutsOfAccount): ProviderAccount[] {
  if (providerAccounts.length > 0) return providerAccounts;
  return providerAccount ? [providerAccount] : [];
}

/** The account that receives payouts in this currency, else any that exists. */
export function pickAccount(accounts: ProviderAccount[], currency: string): ProviderAccount | undefined {
  return (
    accounts.find((one) => isPrimaryForCurrency(one, currency)) ?? accounts.find(({ exists }) => exists) ?? accounts[0]
  );
}

/** Provider accounts that exist, without the placeholder. */
export function connectedAccounts({ providerAccounts, providerAccount }: PayoutsOfAccount): ProviderAccount[] {
  if (providerAccounts.length > 0) return providerAccounts;
  return providerAccount?.exists ? [providerAccount] : [];
}

const isVerified = ({ verificationStatus }: ProviderAccount) =>
  ['VERIFIED', 'APPROVED'].includes((verificationStatus ?? '').toUpperCase());

/** The account that is furthest in its setup, whose status the page shows. */
export function readinessAccount(account: PayoutsOfAccount): ProviderAccount | undefined {
  const connected = connectedAccounts(account);
  return (
    connected.find(({ payoutReady }) => payoutReady) ??
    connected.find(isVerified) ??
    connected[0] ??
    account.providerAccount
  );
}

/** Number of completed setup steps, out of four: choose, connect, verify, ready. */
export function completedSteps(account: PayoutsOfAccount, canConnect: boolean): number {
  const connected = connectedAccounts(account);
  if (connected.some(({ payoutReady }) => payoutReady)) return 4;
  if (connected.some(isVerified)) return 3;
  if (connected.length > 0) return 2;
  return canConnect ? 1 : 0;
}

const takesPayouts = ({ payoutReady, payoutRequestEnabled }: ProviderAccount) => payoutReady && payoutRequestEnabled;

/** Balances that can be paid out: above zero, and with an account that accepts payouts in their currency. */
export function payableBalances(account: PayoutsOfAccount): Money[] {
  const open = connectedAccounts(account).filter(takesPayouts);
  return account.balances.flatMap(({ available, currencyCode }) =>
    available && available.minor > 0n && open.some(({ primaryCurrencies }) => primaryCurrencies.includes(currencyCode))
      ? [available]
      : [],
  );
}

export const hasReadyDestination = (account: PayoutsOfAccount) => connectedAccounts(account).some(takesPayouts);

/** A typed amount, or undefined if it cannot be read or is zero. */
export function readPayoutAmount(typed: string, currency: string): Money | undefined {
  const minor = BigInt(readMinorAmount(typed, currencyFractionDigits(currency)) ?? 0);
  return minor > 0n ? money(minor, currency) : undefined;
}
