import { ApiError, beforeSending } from '@/core/apiError';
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
    send: async (session, shown) => {
      await inviteMember(session, invitation);
      return shown;
    },
    // Somebody who was in the team all along may have another access: that address is refused.
    isTrueOf: (member) =>
      member.email?.toLowerCase() === invitation.email.toLowerCase() && hasAccess(member, invitation),
  }));
}

export function useUpdateTenantUser() {
  return useTeamCommand(({ id, ...change }: AccessChange & { id: string }) => ({
    record: `member ${id}`,
    send: async (session, shown) => {
      const team = await beforeSending(getTeam(session));
      const [seen, now] = [shown, team].map((known) => known?.users.find((one) => one.id === id));
      // The server takes any change: it would give back what a colleague has just taken away.
      if (seen && now && !hasAccess(now, seen)) throw new ApiError('', 'UNKNOWN', 409);
      await changeAccess(session, id, change);
      return { ...team, users: team.users.map((one) => (one.id === id ? { ...one, ...change } : one)) };
    },
    isTrueOf: (member) => member.id === id && hasAccess(member, change),
  }));
}

type TeamCommand = {
  record: string;
  /** Resolves to the team as it is then. */
  send: (session: MobileSession, shown: Team | undefined) => Promise<Team | undefined>;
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
        intent: input,
        before: shown,
        send: (before) => send(session, before),
        read: () => getTeam(session),
        // An address that was on the list before has not come there by this invitation.
        isDone: (now, before) => Boolean(now?.users.some(isTrueOf)) && !before?.users.some(isTrueOf),
      };
    },
  });
}

type KnownAccess = Pick<TenantMember, 'role' | 'permissions'> & { isActive?: boolean };

function hasAccess(member: TenantMember, { role, permissions, isActive = member.isActive }: KnownAccess): boolean {
  const inOrder = (codes: string[]) => [...codes].sort().join();
  const isSameAccess = member.role === role && inOrder(member.permissions) === inOrder(permissions);
  return isSameAccess && member.isActive === isActive;
}
