import type { MobileSession } from '@/core/session/record';
import { useCommand } from '@/ui/commands/useCommand';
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

function useTeamCommand<Input>(commandFor: (input: Input) => TeamCommand) {
  return useCommand<Input, Team | undefined>({
    role: 'tenant',
    shownBy: USERS,
    plan: (session, input, shown) => {
      const { record, send, isTrueOf } = commandFor(input);
      return {
        record,
        wish: input,
        before: shown,
        send: async (before) => {
          await send(session);
          return before;
        },
        read: () => getTeam(session),
        // An address that was on the list before has not come there by this invitation.
        isDone: (now, before) => Boolean(now?.users.some(isTrueOf)) && !before?.users.some(isTrueOf),
      };
    },
  });
}

function hasAccess(member: TenantMember, { role, permissions, isActive = member.isActive }: AccessChange): boolean {
  const inOrder = (codes: string[]) => [...codes].sort().join();
  const isSameAccess = member.role === role && inOrder(member.permissions) === inOrder(permissions);
  return isSameAccess && member.isActive === isActive;
}
