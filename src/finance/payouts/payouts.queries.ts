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

const changes = () => [qk.finance.account()];

/** Asks again how an account at a provider stands, or a payout to one. Nothing changes by it. */
export function useRefreshAtProvider() {
  return useCommand<{ providerAccountId: string } | { payoutId: string }, void>({
    changes,
    plan: (session, record) =>
      'payoutId' in record
        ? refreshFinancialPayout(session, record.payoutId)
        : refreshFinancialPayoutAccount(session, record.providerAccountId),
  });
}

const RETURN_LINK = `${DEVID.scheme}://finance/payout-return`;

/** Leads to the provider's page, and resolves to whether somebody got to its end. */
export function useStartOnboarding() {
  return useCommand<Onboarding, boolean>({
    changes,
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
    changes,
    lock: (type) => `payout destination ${type}`,
    plan: requestFinancialPayoutDestination,
  });
}

/**
 * What sets a state has a new key with every press: under that of an earlier one, whose answer was lost, the server would
 * leave what somebody has changed since.
 */
const keyOfPress = randomUuid;

type AccountChange = { account: PayoutsOfAccount; providerAccountId: string };

const findAccount = (account: PayoutsOfAccount, providerAccountId: string) =>
  connectedAccounts(account).find(({ id }) => id === providerAccountId);

export function useSetPrimaryAccount() {
  return useCommand<AccountChange & { currencyCode: string }, PayoutsOfAccount>({
    changes,
    lock: () => 'payout account',
    plan: (session, { account, providerAccountId, currencyCode }) => ({
      record: `payout account ${providerAccountId}`,
      intent: { primary: currencyCode },
      before: account,
      send: async (before) => {
        await setPrimaryFinancialPayoutAccount(session, providerAccountId, currencyCode, keyOfPress());
        return before;
      },
      read: () => readPayouts(session),
      isDone: (now) => findAccount(now, providerAccountId)?.primaryCurrencies.includes(currencyCode) ?? false,
    }),
  });
}

export function useDisconnectAccount() {
  return useCommand<AccountChange, PayoutsOfAccount>({
    changes,
    lock: () => 'payout account',
    plan: (session, { account, providerAccountId }) => ({
      record: `payout account ${providerAccountId}`,
      intent: 'disconnect',
      before: account,
      send: async (before) => {
        await disconnectFinancialPayoutAccount(session, providerAccountId, keyOfPress());
        return before;
      },
      read: () => readPayouts(session),
      isDone: (now) => !findAccount(now, providerAccountId),
    }),
  });
}

type PayoutWish = {
  account: PayoutsOfAccount;
  /** Names the form, which asks for one payout. */
  formId: string;
  request: PayoutRequest;
};

/** Asks for money once, however often the button is pressed and whatever was lost on the way. */
export function useRequestPayout() {
  // The account on view may be narrowed to some of its payouts.
  const { data: whole } = useFinancialV2Overview();
  return useCommand<PayoutWish, PayoutsOfAccount>({
    changes,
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
    changes,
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
