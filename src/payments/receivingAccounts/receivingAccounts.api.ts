import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import type { ManualCurrency } from '../manualAmounts';
import {
  type AccountAction,
  type AccountBody,
  accountDetailsSchema,
  accountPageSchema,
  capabilitiesSchema,
  type ReceivingMethod,
} from './receivingAccounts';

const ACCOUNTS = '/api/finance/v2/manual-accounts';
const ACCOUNT = '/api/finance/v2/manual-accounts/{accountId}';

export function readAccountCapabilities(session: MobileSession) {
  return http({ path: `${ACCOUNTS}/capabilities`, ...call(session), answer: capabilitiesSchema });
}

/** With `review`, also the accounts of others that this person may approve. */
export function listReceivingAccounts(session: MobileSession, review: boolean, cursor?: string) {
  const query = { review: review || undefined, cursor };
  return http({ path: ACCOUNTS, query, ...call(session), answer: accountPageSchema });
}

export function readReceivingAccount(session: MobileSession, accountId: string) {
  return http({ path: ACCOUNT, values: { accountId }, ...call(session), answer: accountDetailsSchema });
}

type Keyed<Body> = Body & { idempotencyKey: string };

export function addReceivingAccount(
  session: MobileSession,
  body: Keyed<AccountBody & { method: ReceivingMethod; currency: ManualCurrency }>,
): Promise<void> {
  return http({ method: 'POST', path: ACCOUNTS, ...call(session), body });
}

export function changeReceivingAccount(
  session: MobileSession,
  accountId: string,
  body: Keyed<AccountBody & { expectedUpdatedAt: string; reason: string }>,
): Promise<void> {
  return http({ method: 'PATCH', path: ACCOUNT, values: { accountId }, ...call(session), body });
}

export function reviewReceivingAccount(
  session: MobileSession,
  accountId: string,
  body: Keyed<{ action: AccountAction; expectedUpdatedAt: string; reason: string }>,
): Promise<void> {
  return http({ method: 'POST', path: `${ACCOUNT}/review`, values: { accountId }, ...call(session), body });
}
