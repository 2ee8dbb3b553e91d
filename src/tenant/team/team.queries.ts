import { useMutation, useQueryClient } from '@tanstack/react-query';
import { useAuth } from '@/core/auth/AuthProvider';
import { requireUser } from '@/core/session/oneCommand';
import type { MobileSession } from '@/core/session/record';
import { settle } from '@/core/settle';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import type { AccessChange, Invitation, Team, TenantMember } from './team';
import { changeAccess, getTeam, inviteMember } from './team.api';

const USERS = ['tenant', 'users'];

export function useTenantUsers() {
  return useSessionQuery({ role: 'tenant', key: USERS, read: getTeam });
}

export function useCreateTenantUser() {
  return useTeamCommand((invitation: Invitation) => ({
    record: `invitation ${invitation.email}`,
    send: (session) => inviteMember(session, invitation),
    // Somebody who was in the team all along may have another access: that address is refused.
    isTrueOf: (member) =>
      member.email?.toLowerCase() === invitation.email.toLowerCase() && hasAccess(member, invitation),
  }));
}

export function useUpdateTenantUser() {
  return useTeamCommand(({ id, ...change }: AccessChange & { id: string }) => ({
    record: `member ${id}`,
    send: (session) => changeAccess(session, id, change),
    isTrueOf: (member) => member.id === id && hasAccess(member, change),
  }));
}

type TeamCommand = {
  record: string;
  send: (session: MobileSession) => Promise<void>;
  /** One of the team is as the command makes them. */
  isTrueOf: (member: TenantMember) => boolean;
};

/** Ends when the team has been read again. */
function useTeamCommand<Input>(commandFor: (input: Input) => TeamCommand) {
  const { user } = useAuth();
  const cache = useQueryClient();
  return useMutation({
    mutationFn: async (input: Input) => {
      const session = requireUser(user);
      const { record, send, isTrueOf } = commandFor(input);
      await settle<Team | undefined>({
        record,
        wish: input,
        before: cache.getQueriesData<Team>({ queryKey: USERS })[0]?.[1],
        send: async (before) => {
          await send(session);
          return before;
        },
        read: async () => {
          const team = await getTeam(session);
          cache.setQueriesData({ queryKey: USERS }, team);
          return team;
        },
        // An address that was on the list before has not come there by this invitation.
        isDone: (now, before) => Boolean(now?.users.some(isTrueOf)) && !before?.users.some(isTrueOf),
      });
    },
    onSuccess: () => cache.invalidateQueries({ queryKey: USERS }),
  });
}

function hasAccess(member: TenantMember, { role, permissions, isActive = member.isActive }: AccessChange): boolean {
  const inOrder = (codes: string[]) => [...codes].sort().join();
  const isSameAccess = member.role === role && inOrder(member.permissions) === inOrder(permissions);
  return isSameAccess && member.isActive === isActive;
}
