/*
 * Sends the requests for manual receiving accounts: reading capabilities, pages and single
 * accounts, and adding, editing and reviewing them. Reads pass a schema that checks the answer.
 * Writes resolve to nothing, so a caller that wants the new state has to read again. Each write
 * carries an idempotency key in its body, and those on an existing account also carry the version
 * they were based on.
 */
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import type { ManualCurrency } from '../manualAmounts';
import {
  type ManualAccountReviewAction,
  type ManualReceivingAccountBody,
  manualAccountCapabilitiesSchema,
  manualReceivingAccountDetailSchema,
  manualReceivingAccountPageSchema,
  type ReceivingMethod,
} from './receivingAccounts';

const ACCOUNTS = '/api/finance/v2/manual-accounts';
/**
 * `http` gets the account id through `values` for the placeholder, so the id is never joined into
 * the path by hand.
 */
const ACCOUNT = '/api/finance/v2/manual-accounts/{accountId}';

export function readManualCapabilities(session: MobileSession) {
  return http({ path: `${ACCOUNTS}/capabilities`, ...call(session), answer: manualAccountCapabilitiesSchema });
}

/** With `review`, an operator also gets the accounts of its stores and drivers. */
export function listManualAccounts(session: MobileSession, review: boolean, cursor?: string) {
  // False becomes undefined, so `review` is either true or has no value. The cursor is passed on
  // as it is, also the empty one with which the paged list starts.
  const query = { review: review || undefined, cursor };
  return http({ path: ACCOUNTS, query, ...call(session), answer: manualReceivingAccountPageSchema });
}

export function readManualAccount(session: MobileSession, accountId: string) {
  return http({ path: ACCOUNT, values: { accountId }, ...call(session), answer: manualReceivingAccountDetailSchema });
}

/**
 * Makes the key a required part of a write's body. The callers derive it from the body they send
 * and put "manual:" or "review:" in front.
 */
type Keyed<Body> = Body & { idempotencyKey: string };

/**
 * The new account's id is not returned. To learn whether a lost request arrived, the caller reads
 * the list and looks for an account that was not there before.
 */
export function addManualAccount(
  session: MobileSession,
  body: Keyed<ManualReceivingAccountBody & { method: ReceivingMethod; currency: ManualCurrency }>,
): Promise<void> {
  return http({ method: 'POST', path: ACCOUNTS, ...call(session), body });
}

/**
 * `expectedUpdatedAt` must be the `updatedAt` of the account as the user saw it, or the server
 * cannot notice a change made in between. Method and currency are no part of this body, unlike
 * when an account is added.
 */
export function editManualAccount(
  session: MobileSession,
  accountId: string,
  body: Keyed<ManualReceivingAccountBody & { expectedUpdatedAt: string; reason: string }>,
): Promise<void> {
  return http({ method: 'PATCH', path: ACCOUNT, values: { accountId }, ...call(session), body });
}

/**
 * One path serves approval, choice as primary and deactivation; `action` in the body tells them
 * apart. As with an edit, the reason is later looked up in the history to see whether the action
 * arrived.
 */
export function reviewManualAccount(
  session: MobileSession,
  accountId: string,
  body: Keyed<{ action: ManualAccountReviewAction; expectedUpdatedAt: string; reason: string }>,
): Promise<void> {
  return http({ method: 'POST', path: `${ACCOUNT}/review`, values: { accountId }, ...call(session), body });
}
