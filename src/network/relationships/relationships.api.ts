/*
 * Sends the relationship calls of both roles to the server and hands each answer's expected shape
 * to `http`. Reading works for either role, asking for links takes the merchant's session, and
 * changing or reviewing them takes the tenant's. The three commands return nothing: their answer
 * holds only `success: true`, so a caller has to read the overview again to see what came of them.
 */
import { z } from 'zod';
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import type { MarkupSelection } from '../markup/markup';
import { type RelationshipOverview, relationshipOverviewSchema, type TenantRelationship } from './relationships';

const success = z.object({ success: z.literal(true) });

export async function getRelationships(session: MobileSession): Promise<RelationshipOverview> {
  // A session with any role but 'merchant' gets the tenant's path. Both paths answer with the same
  // overview shape.
  const path =
    session.role === 'merchant' ? '/api/merchant/tenant-relationships' : '/api/tenant/merchant-relationships';
  return http({ path, ...call(session), answer: relationshipOverviewSchema });
}

export async function requestRelationships(merchant: MobileSession, tenantIds: string[]): Promise<void> {
  const path = '/api/merchant/tenant-relationships';
  await http({ method: 'POST', path, ...call(merchant), body: { tenantIds }, answer: success });
}

export type LinkStatus = 'ACTIVE' | 'SUSPENDED';

/**
 * Takes the whole link and not just its id, because the status the user saw goes along as
 * `expectedStatus`. Suspending an active link sends `{ expectedStatus: 'ACTIVE', status:
 * 'SUSPENDED' }`.
 */
export async function changeLinkStatus(
  tenant: MobileSession,
  { id, status: expectedStatus }: TenantRelationship,
  status: LinkStatus,
): Promise<void> {
  await http({
    method: 'POST',
    path: '/api/tenant/merchant-relationships/{id}/status',
    values: { id },
    ...call(tenant),
    body: { expectedStatus, status },
    answer: success,
  });
}

/**
 * An approval must carry a markup and a rejection a reason. The object is posted as it is, so its
 * field names are part of the request.
 */
export type RequestDecision =
  { decision: 'APPROVED'; markup: MarkupSelection } | { decision: 'REJECTED'; reason: string };

export async function reviewRequest(tenant: MobileSession, id: string, decision: RequestDecision): Promise<void> {
  await http({
    method: 'POST',
    path: '/api/tenant/merchant-relationships/{id}/review',
    values: { id },
    ...call(tenant),
    body: decision,
    answer: success,
  });
}
