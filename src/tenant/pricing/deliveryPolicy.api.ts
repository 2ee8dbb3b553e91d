import type { AnswerSchema } from '@/core/answers';
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { type DeliveryFeePolicy, type DeliveryPolicyScope, deliveryPolicyRecordSchema } from './deliveryPolicy';
import type { RoadPreview, Simulation } from './deliveryPolicyPreview';

/** The place that a policy applies to. `scopeId` is null for the operator's whole region. */
export type PolicyPlace = { scope: DeliveryPolicyScope; scopeId: string | null };

export const WHOLE_REGION: PolicyPlace = { scope: 'TENANT', scopeId: null };

/** The policy of a place with its latest versions, or with those before `beforeVersion`. */
export function getDeliveryPolicy(session: MobileSession, { scope, scopeId }: PolicyPlace, beforeVersion?: number) {
  return http({
    path: '/api/tenant/delivery-pricing',
    query: { scope, scopeId, beforeVersion },
    ...call(session),
    answer: deliveryPolicyRecordSchema,
  });
}

export type NewPolicyVersion = PolicyPlace & {
  /** The latest version that the user has seen, or 0 if there is none. */
  expectedVersion: number;
  policy: DeliveryFeePolicy;
  /** ISO time in UTC, with milliseconds. */
  effectiveFrom: string;
};

export async function saveDeliveryPolicy(session: MobileSession, body: NewPolicyVersion): Promise<void> {
  await http({ method: 'PATCH', path: '/api/tenant/delivery-pricing', ...call(session), body });
}

/** The price of a delivery under an unsaved policy. No order or trip is created. */
export function previewDeliveryPolicy<Answer>(
  session: MobileSession,
  body: Simulation | RoadPreview,
  answer: AnswerSchema<Answer>,
): Promise<Answer> {
  return http({
    method: 'POST',
    path: '/api/tenant/delivery-pricing/preview',
    ...call(session),
    body,
    answer,
  });
}
