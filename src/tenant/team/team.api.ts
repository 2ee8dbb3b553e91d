/*
 * Three requests on the users of the tenant, each made with the session that the caller passes in.
 * Only the read gives a result: whoever needs the team after a write has to build it or read it
 * again.
 */
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { type AccessChange, type Invitation, teamSchema } from './team';

export function getTeam(session: MobileSession) {
  return http({ path: '/api/tenant/users', ...call(session), answer: teamSchema });
}

export async function inviteMember(session: MobileSession, body: Invitation): Promise<void> {
  await http({ method: 'POST', path: '/api/tenant/users', ...call(session), body });
}

/**
 * The id fills the `{userId}` placeholder through `values`.
 */
export async function changeAccess(session: MobileSession, userId: string, body: AccessChange): Promise<void> {
  await http({ method: 'PATCH', path: '/api/tenant/users/{userId}', values: { userId }, ...call(session), body });
}
