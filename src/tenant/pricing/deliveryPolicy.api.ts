import { z } from 'zod';
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { type DeliveryFeePolicy, type DeliveryPolicyScope, deliveryPolicyRecordSchema } from './deliveryPolicy';
import type { RoadPreview, Simulation } from './deliveryPolicyPreview';

/** Where a policy applies. Only the operator's whole region has no id. */
export type PolicyPlace = { scope: DeliveryPolicyScope; scopeId: string | null };

/** With `beforeVersion` for the versions before that one. */
export function getDeliveryPolicy(session: MobileSession, { scope, scopeId }: PolicyPlace, beforeVersion?: number) {
  return http({
    path: '/api/tenant/delivery-pricing',
    query: { scope, scopeId, beforeVersion },
    ...call(session),
    answer: deliveryPolicyRecordSchema,
  });
}

export type NewPolicyVersion = PolicyPlace & {
  /** The latest version that the person has seen, or 0. */
  expectedVersion: number;
  policy: DeliveryFeePolicy;
  /** In UTC, with milliseconds. */
  effectiveFrom: string;
};

export async function saveDeliveryPolicy(session: MobileSession, body: NewPolicyVersion): Promise<void> {
  await http({ method: 'PATCH', path: '/api/tenant/delivery-pricing', ...call(session), body });
}

/** What a delivery would cost under a policy that is not saved. Nothing is reserved. */
export function previewDeliveryPolicy(session: MobileSession, body: Simulation | RoadPreview): Promise<unknown> {
  return http({
    method: 'POST',
    path: '/api/tenant/delivery-pricing/preview',
    ...call(session),
    body,
    answer: z.unknown(),
  });
}
