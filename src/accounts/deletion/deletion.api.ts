/*
 * Reads whether an account can be deleted, and deletes it, both at the same path and for the
 * session passed in.
 */
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { type DeletionEligibility, deletionStateSchema } from './deletion';

/** Longer than usual, since the server deletes many records at once. */
const DELETION_TIMEOUT_MS = 30_000;

export function getDeletionState(session: MobileSession): Promise<DeletionEligibility> {
  return http({ path: '/api/account/deletion', ...call(session), answer: deletionStateSchema });
}

export type AccountDeletionRequest = { password: string; confirmationPhrase: string; reason: string };

/**
 * The password and the phrase go out as typed. The reason is trimmed, and one of spaces alone
 * becomes undefined instead of an empty text.
 */
export async function deleteAccount(session: MobileSession, request: AccountDeletionRequest): Promise<void> {
  const { password, confirmationPhrase, reason } = request;
  await http({
    method: 'POST',
    path: '/api/account/deletion',
    ...call(session),
    timeoutMs: DELETION_TIMEOUT_MS,
    body: { password, confirmationPhrase, locale: session.locale, reason: reason.trim() || undefined },
  });
}
