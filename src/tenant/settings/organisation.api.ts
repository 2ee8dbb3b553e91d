import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { type Organisation, organisationBody, tenantProfileSchema } from './organisation';

/** Nothing when the server has no record of the organisation. */
export function getOrganisation(session: MobileSession) {
  return http({ path: '/api/tenant/me', ...call(session), answer: tenantProfileSchema });
}

export async function saveOrganisation(session: MobileSession, organisation: Organisation): Promise<void> {
  await http({ method: 'PATCH', path: '/api/tenant/me', ...call(session), body: organisationBody(organisation) });
}
