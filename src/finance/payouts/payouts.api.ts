/*
 * Sends the HTTP requests for payouts and payout accounts, each under the session passed as first
 * argument. `readPayouts` and the start of onboarding check the answer with a zod schema and
 * return part of it. The other functions resolve to nothing, so their effect shows only when
 * `readPayouts` is called afterwards. Where a `key` is taken, it becomes an `idempotency-key`
 * header with a prefix for that kind of command.
 */
import { z } from 'zod';
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { financialOverviewSchema } from '../accounts/financialOverview';
import type { PayoutDestinationType, PayoutsOfAccount } from './payouts';

/** This request makes the server add up a whole account, which takes longer than the usual timeout. */
const TIMEOUT_MS = 45_000;

export async function readPayouts(session: MobileSession): Promise<PayoutsOfAccount> {
  const { financialV2 } = await http({
    path: '/api/finance/v2/overview',
    query: { take: 100 },
    ...call(session),
    timeoutMs: TIMEOUT_MS,
    answer: financialOverviewSchema,
  });
  return financialV2;
}

/**
 * `purpose` tells the two shapes apart. An update names an existing account, which
 * `useStartOnboarding` can refresh once the user returns; a new connection has no account id yet.
 */
export type Onboarding =
  | { purpose: 'CONNECT'; destinationType: PayoutDestinationType; currencyCode: string }
  | { purpose: 'UPDATE'; providerAccountId: string };

/**
 * The pattern is tested against the URL's scheme, so `https` passes while `http` or an app scheme
 * fails the schema.
 */
const onboardingAnswer = z.object({ onboarding: z.object({ onboardingUrl: z.url({ protocol: /^https$/ }) }) });

/** Resolves to the address of the provider's page on which the user sets up an account. */
export async function startFinancialPayoutOnboarding(session: MobileSession, body: Onboarding): Promise<string> {
  const { onboarding } = await http({
    method: 'POST',
    path: '/api/finance/v2/payout-account/onboarding',
    ...call(session),
    body: { ...body, returnMode: 'MOBILE' },
    answer: onboardingAnswer,
  });
  return onboarding.onboardingUrl;
}

export async function refreshFinancialPayoutAccount(session: MobileSession, providerAccountId: string): Promise<void> {
  const body = { providerAccountId };
  await http({ method: 'POST', path: '/api/finance/v2/payout-account/refresh', ...call(session), body });
}

/**
 * The choice is made per currency, and one account can be primary for several. Setting it for
 * another currency is therefore a separate call.
 */
export async function setPrimaryFinancialPayoutAccount(
  session: MobileSession,
  providerAccountId: string,
  currencyCode: string,
  key: string,
): Promise<void> {
  await http({
    method: 'POST',
    path: '/api/finance/v2/payout-account/{providerAccountId}/primary',
    values: { providerAccountId },
    ...call(session, { 'idempotency-key': `financial-payout-primary:${key}` }),
    body: { currencyCode },
  });
}

export async function disconnectFinancialPayoutAccount(
  session: MobileSession,
  providerAccountId: string,
  key: string,
): Promise<void> {
  await http({
    method: 'POST',
    path: '/api/finance/v2/payout-account/{providerAccountId}/disconnect',
    values: { providerAccountId },
    ...call(session, { 'idempotency-key': `financial-payout-disconnect:${key}` }),
  });
}

export async function requestFinancialPayoutDestination(
  session: MobileSession,
  destinationType: PayoutDestinationType,
): Promise<void> {
  const body = { destinationType };
  await http({ method: 'POST', path: '/api/finance/v2/payout-methods/request', ...call(session), body });
}

/**
 * `amountMinor` is a whole number of minor units in decimal digits: 1000 SYP is sent as `100000`.
 */
export type PayoutRequest = { amountMinor: string; currencyCode: string };

/** `key` is the idempotency key: the server pays only once for it. */
export async function requestFinancialPayout(session: MobileSession, body: PayoutRequest, key: string): Promise<void> {
  // A repeat of the same request must come with the same `key`; with a new one the server would
  // treat it as another payout.
  const headers = { 'idempotency-key': `financial-payout:${key}` };
  await http({ method: 'POST', path: '/api/finance/v2/payouts', ...call(session, headers), body });
}

export async function cancelFinancialPayout(session: MobileSession, payoutId: string): Promise<void> {
  // `as const` keeps the path a literal type, which would otherwise widen to `string` in this
  // object. No idempotency key is sent; `useCancelPayout` looks for the status CANCELED in the
  // payouts it reads.
  const path = { path: '/api/finance/v2/payouts/{payoutId}/cancel', values: { payoutId } } as const;
  await http({ method: 'POST', ...path, ...call(session) });
}

export async function refreshFinancialPayout(session: MobileSession, payoutId: string): Promise<void> {
  const path = { path: '/api/finance/v2/payouts/{payoutId}/refresh', values: { payoutId } } as const;
  await http({ method: 'POST', ...path, ...call(session) });
}
