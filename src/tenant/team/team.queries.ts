import { useMemo } from 'react';
import { ApiError, beforeSending } from '@/core/apiError';
import type { MobileSession } from '@/core/session/record';
import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { tellApart } from '../partners/partners';
import { HARDLY_CHANGES } from '../partners/partners.queries';
import type { AccessChange, Invitation, Team, TenantMember } from './team';
import { changeAccess, getTeam, inviteMember } from './team.api';

const USERS = ['tenant', 'users'];

export function useTenantUsers(freshness?: { staleTime: number }) {
  return useSessionQuery({ role: 'tenant', key: USERS, read: getTeam, ...freshness });
}

/** Gives the name of a colleague, or the id of an account that is not in the team. */
export function useMemberNames(): (id: string) => string {
  const { data } = useTenantUsers(HARDLY_CHANGES);
  const names = useMemo(() => tellApart(data?.users ?? []), [data]);
  return (id) => names.get(id) || id;
}

export function useCreateTenantUser() {
  return useTeamCommand({ endsWithRead: true }, (invitation: Invitation) => ({
    record: `invitation ${invitation.email}`,
    // An address is invited once, also if the name was corrected after a lost answer.
    form: invitation.email,
    send: async (session, shown) => {
      await inviteMember(session, invitation);
      return shown;
    },
    // The access is compared too: an address that already belongs to a member is refused, and that member must not
    // count as the invited one.
    isApplied: (member) =>
      member.email?.toLowerCase() === invitation.email.toLowerCase() && hasAccess(member, invitation),
  }));
}

export function useUpdateTenantUser() {
  return useTeamCommand({}, ({ id, ...change }: AccessChange & { id: string }) => ({
    record: `member ${id}`,
    send: async (session, shown) => {
      const team = await beforeSending(getTeam(session));
      const [seen, now] = [shown, team].map((known) => known?.users.find((one) => one.id === id));
      // The server does not compare versions, so a change by a colleague is looked for here. Otherwise this save would
      // restore rights that the colleague has just removed.
      if (seen && now && !hasAccess(now, seen)) throw new ApiError('', 'UNKNOWN', 409);
      await changeAccess(session, id, change);
      return { ...team, users: team.users.map((one) => (one.id === id ? { ...one, ...change } : one)) };
    },
    isApplied: (member) => member.id === id && hasAccess(member, change),
  }));
}

type TeamCommand = {
  record: string;
  form?: string;
  /** Sends the command and resolves to the team after it. */
  send: (session: MobileSession, shown: Team | undefined) => Promise<Team | undefined>;
  /** Whether this member is as the command leaves them. */
  isApplied: (member: TenantMember) => boolean;
};

function useTeamCommand<Input>(end: { endsWithRead?: boolean }, commandFor: (input: Input) => TeamCommand) {
  return useCommand<Input, Team | undefined>({
    role: 'tenant',
    shownBy: USERS,
    ...end,
    plan: (session, input, shown) => {
      const { record, form, send, isApplied } = commandFor(input);
      return {
        record,
        form,
        intent: input,
        before: shown,
        send: (before) => send(session, before),
        read: () => getTeam(session),
        // A member who matched before the command was sent does not show that the command has arrived.
        isDone: (now, before) => Boolean(now?.users.some(isApplied)) && !before?.users.some(isApplied),
      };
    },
  });
}

type KnownAccess = Pick<TenantMember, 'role' | 'permissions'> & { isActive?: boolean };

function hasAccess(member: TenantMember, { role, permissions, isActive = member.isActive }: KnownAccess): boolean {
  const inOrder = (codes: string[] | undefined) => codes && [...codes].sort().join();
  const isSameAccess = member.role === role && inOrder(member.permissions) === inOrder(permissions);
  return isSameAccess && member.isActive === isActive;
}
