import { useState } from 'react';
import { hasApiErrorCode, isAnswerMissing, UnsentError } from '@/core/apiError';
import { pause } from '@/core/pause';
import type { MobileSession } from '@/core/session/record';
import { hasSessionExpired } from '@/core/session/revision';
import { useCommand } from '@/ui/commands/useCommand';
import { useSession } from '@/ui/reads/useSession';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { deletableRoles } from './deletion';
import { type AccountDeletionRequest, deleteAccount, getDeletionState } from './deletion.api';

const DELETION = ['account-deletion'];

/** Whether the account can be deleted, and what is still open if not. */
export function useDeletionState() {
  const role = useSession(deletableRoles)?.role;
  return useSessionQuery({
    role: role ?? 'customer',
    key: DELETION,
    read: getDeletionState,
  });
}

/** No answer came to the deletion, and the account is still there. */
export class AccountStandsError extends Error {}

/** A server that answers too late may still be at work, so an account stands when it was seen twice. */
const PAUSE_BETWEEN_LOOKS = 5_000;

async function stands(session: MobileSession): Promise<boolean> {
  if (hasSessionExpired()) return false;
  await getDeletionState(session);
  await pause(PAUSE_BETWEEN_LOOKS);
  await getDeletionState(session);
  return true;
}

/** Resolves once the account is gone. After a lost answer, that shows by the server having ended the session. */
export function useDeleteAccount() {
  const [earlier] = useState({ mayHaveDeleted: false });

  async function carryOut(session: MobileSession, request: AccountDeletionRequest): Promise<void> {
    try {
      await deleteAccount(session, request);
    } catch (error) {
      const isUnsent = error instanceof UnsentError;
      const isRefused = !isUnsent && !isAnswerMissing(error) && !hasApiErrorCode(error, 'SESSION_CHANGED');
      if (isRefused || (isUnsent && !earlier.mayHaveDeleted)) throw error;
      earlier.mayHaveDeleted = true;
      const isStanding = await stands(session).catch(() => false);
      if (hasSessionExpired()) return;
      if (!isStanding) throw error;
      earlier.mayHaveDeleted = false;
      throw new AccountStandsError();
    }
  }

  return useCommand<AccountDeletionRequest, void>({ plan: carryOut, shownBy: DELETION });
}
