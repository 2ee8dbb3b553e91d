import { useCommand } from '@/ui/commands/useCommand';
import { useSession } from '@/ui/reads/useSession';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { type DeletionState, deletableRoles } from './deletion';
import { type DeletionRequest, deleteAccount, getDeletionState } from './deletion.api';

const DELETION = ['account-deletion'];

/** It changes with every order, so what was read earlier does not count. */
export function useDeletionState() {
  const role = useSession(deletableRoles)?.role;
  return useSessionQuery({
    role: role ?? 'customer',
    key: DELETION,
    read: getDeletionState,
    staleTime: 0,
    refetchOnWindowFocus: 'always',
  });
}

export function useDeleteAccount() {
  return useCommand<DeletionRequest, DeletionState | undefined>({
    shownBy: DELETION,
    plan: (session, request, shown) => ({
      record: `account ${session.authUserId}`,
      intent: 'deleted',
      before: shown,
      send: async (before) => {
        await deleteAccount(session, request);
        return before;
      },
      read: () => getDeletionState(session),
      // Whoever gets an answer to that still has an account.
      isDone: () => false,
    }),
  });
}
