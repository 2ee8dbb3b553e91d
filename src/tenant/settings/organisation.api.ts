/*
 * Reads and saves the organisation's settings at one endpoint: the read answers with a parsed
 * profile or null, while the save builds its body from a complete profile, not from single
 * changes.
 */
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { organisationBody, type TenantProfile, tenantProfileSchema } from './organisation';

/** The organisation, or null when the server has no record of it. */
export function getOrganisation(session: MobileSession) {
  return http({ path: '/api/tenant/me', ...call(session), answer: tenantProfileSchema });
}

export async function saveOrganisation(session: MobileSession, organisation: TenantProfile): Promise<void> {
  await http({ method: 'PATCH', path: '/api/tenant/me', ...call(session), body: organisationBody(organisation) });
}
