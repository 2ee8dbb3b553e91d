import { DEVID } from '@/core/market';
import { qk } from '@/core/queryKeys';
import { randomUuid } from '@/platform/randomId';
import { visitAndReturn } from '@/platform/webPage';
import { useCommand } from '@/ui/commands/useCommand';
import { useFinancialV2Overview } from '../accounts/financialOverview.queries';
import { connectedAccounts, type PayoutDestinationType, type PayoutsOfAccount } from './payouts';
import {
  cancelFinancialPayout,
  disconnectFinancialPayoutAccount,
  type Onboarding,
  type PayoutRequest,
  readPayouts,
  refreshFinancialPayout,
  refreshFinancialPayoutAccount,
  requestFinancialPayout,
  requestFinancialPayoutDestination,
  setPrimaryFinancialPayoutAccount,
  startFinancialPayoutOnboarding,
} from './payouts.api';

const changesAccount = { changes: () => [qk.finance.account()], endsWithRead: true };

/** Makes the server ask the payout provider for the current status of an account or a payout. */
export function useRefreshAtProvider() {
  return useCommand<{ providerAccountId: string } | { payoutId: string }, void>({
    ...changesAccount,
    plan: (session, record) =>
      'payoutId' in record
        ? refreshFinancialPayout(session, record.payoutId)
        : refreshFinancialPayoutAccount(session, record.providerAccountId),
  });
}

const RETURN_LINK = `${DEVID.scheme}://finance/payout-return`;

/** Opens the provider's page for setting up an account. Resolves to whether the user has completed it. */
export function useStartOnboarding() {
  return useCommand<Onboarding, boolean>({
    ...changesAccount,
    lock: () => 'payout onboarding',
    plan: async (session, onboarding) => {
      const url = await startFinancialPayoutOnboarding(session, onboarding);
      const hasReturned = await visitAndReturn(url, RETURN_LINK);
      if (hasReturned && onboarding.purpose === 'UPDATE') {
        await refreshFinancialPayoutAccount(session, onboarding.providerAccountId);
      }
      return hasReturned;
    },
  });
}

export function useRequestDestination() {
  return useCommand<PayoutDestinationType, void>({
    ...changesAccount,
    lock: (type) => `payout destination ${type}`,
    plan: requestFinancialPayoutDestination,
  });
}

/**
 * Idempotency key for commands that set a state: a new one for each press. Under the key of an earlier press the server
 * would do nothing, even if the state has been changed since.
 */
const newIdempotencyKey = randomUuid;

type AccountChange = { account: PayoutsOfAccount; providerAccountId: string };

const findAccount = (account: PayoutsOfAccount, providerAccountId: string) =>
  connectedAccounts(account).find(({ id }) => id === providerAccountId);

export function useSetPrimaryAccount() {
  return useCommand<AccountChange & { currencyCode: string }, PayoutsOfAccount>({
    ...changesAccount,
    lock: () => 'payout account',
    plan: (session, { account, providerAccountId, currencyCode }) => ({
      record: `payout account ${providerAccountId}`,
      intent: { primary: currencyCode },
      before: account,
      send: async (before) => {
        await setPrimaryFinancialPayoutAccount(session, providerAccountId, currencyCode, newIdempotencyKey());
        return before;
      },
      read: () => readPayouts(session),
      isDone: (now) => findAccount(now, providerAccountId)?.primaryCurrencies.includes(currencyCode) ?? false,
    }),
  });
}

export function useDisconnectAccount() {
  return useCommand<AccountChange, PayoutsOfAccount>({
    ...changesAccount,
    lock: () => 'payout account',
    plan: (session, { account, providerAccountId }) => ({
      record: `payout account ${providerAccountId}`,
      intent: 'disconnect',
      before: account,
      send: async (before) => {
        await disconnectFinancialPayoutAccount(session, providerAccountId, newIdempotencyKey());
        return before;
      },
      read: () => readPayouts(session),
      isDone: (now) => !findAccount(now, providerAccountId),
    }),
  });
}

type NewPayoutRequest = {
  account: PayoutsOfAccount;
  /** Id of the form. One form creates only one payout request, however often it is sent. */
  formId: string;
  request: PayoutRequest;
};

/** Requests a payout. Pressing again after a lost answer does not request it twice. */
export function useRequestPayout() {
  // The account on view may be filtered. Only the unfiltered one has all payouts, which the answer is compared with.
  const { data: whole } = useFinancialV2Overview();
  return useCommand<NewPayoutRequest, PayoutsOfAccount>({
    ...changesAccount,
    lock: () => 'payout request',
    plan: (session, { account, formId, request }) => ({
      record: 'payout request',
      form: formId,
      intent: request,
      before: whole?.financialV2 ?? account,
      send: async (before, keyFor) => {
        await requestFinancialPayout(session, request, keyFor(request));
        return before;
      },
      read: () => readPayouts(session),
      adds: ({ payouts }) =>
        payouts
          .filter(
            ({ amount }) => String(amount?.minor) === request.amountMinor && amount?.currency === request.currencyCode,
          )
          .map(({ id }) => id),
    }),
  });
}

export function useCancelPayout() {
  return useCommand<{ account: PayoutsOfAccount; payoutId: string }, PayoutsOfAccount>({
    ...changesAccount,
    lock: ({ payoutId }) => `payout ${payoutId}`,
    plan: (session, { account, payoutId }) => ({
      record: `payout ${payoutId}`,
      intent: 'cancel',
      before: account,
      send: async (before) => {
        await cancelFinancialPayout(session, payoutId);
        return before;
      },
      read: () => readPayouts(session),
      isDone: (now) => now.payouts.some(({ id, status }) => id === payoutId && status === 'CANCELED'),
    }),
  });
}
