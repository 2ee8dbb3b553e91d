/*
 * Lets an operator read an application, start its review, judge its documents and decide about it.
 * The detail that was read first supplies the `updatedAt` that starting and deciding send back, so
 * the server can refuse an operator who acts on an outdated reading. Judging a document sends no
 * such time and returns the new document summary.
 */
import { z } from 'zod';
import { call } from '@/core/call';
import { sameId } from '@/core/fields';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import type { MarkupSelection } from '@/network/markup/markup';
import type { ApplicationType } from './applicantTypes';
import { applicationDocumentSummarySchema, type DocumentSummary } from './documents';
import {
  type DocumentReview,
  type TenantApplicationDetail,
  tenantApplicationDetailSchema,
} from './tenantApplicationDetail';

/**
 * Applications of tenants are left out, so `kinds` needs no path for them and passing one does not
 * compile.
 */
export type ReviewedType = Exclude<ApplicationType, 'TENANT_APPLICATION'>;
export type ApplicationRef = { type: ReviewedType; id: string };

const kinds = { MERCHANT_APPLICATION: 'merchant-applications', DRIVER_APPLICATION: 'driver-applications' } as const;

/** The answer counts only for the application and the operator that were asked for. */
export function getTenantApplicationDetail(
  session: MobileSession,
  { type, id }: ApplicationRef,
): Promise<TenantApplicationDetail> {
  return http({
    path: '/api/tenant/{kind}/{id}',
    values: { kind: kinds[type], id },
    ...call(session),
    answer: tenantApplicationDetailSchema.refine((found) => found.id === id && found.tenantId === session.tenantId),
  });
}

export async function startTenantApplicationReview(
  session: MobileSession,
  { type, id }: ApplicationRef,
  { updatedAt }: TenantApplicationDetail,
): Promise<void> {
  await http({
    method: 'POST',
    path: '/api/tenant/{kind}/{id}/review',
    values: { kind: kinds[type], id },
    ...call(session),
    body: { expectedUpdatedAt: updatedAt },
  });
}

export function reviewApplicationDocument(
  session: MobileSession,
  { type, id }: ApplicationRef,
  review: DocumentReview,
): Promise<DocumentSummary> {
  // The trimmed comment comes after the spread and so replaces the one in `review`. A review
  // without a comment keeps it undefined.
  return http({
    method: 'POST',
    path: '/api/applications/documents/review',
    ...call(session),
    body: { applicationType: type, applicationId: id, ...review, comment: review.comment?.trim() },
    answer: applicationDocumentSummarySchema,
  });
}

/**
 * The decision is the last part of the path, and the value is the status that must come back.
 */
const outcomes = { approve: 'APPROVED', reject: 'REJECTED' } as const;

type Rate<Type extends string> = { type: Type; value: number; currency: string };

/** The terms that the operator sets for a new driver or a new store, or the reason for a rejection. */
export type ApplicationDecisionPayload =
  | { employmentType: 'EMPLOYED' | 'CONTRACTOR'; payoutRule: Rate<'PERCENT' | 'FIXED'> }
  | { markupSelection: MarkupSelection; deliveryRate: Rate<'NONE' | 'PERCENT' | 'FIXED'> }
  | { reason: string };

/**
 * Sends the decision and resolves only if the answer confirms it for this application. Approving,
 * for example, needs the status APPROVED; a success that reports REJECTED fails the check. The id
 * may come back as a number, so 7 confirms '7'. The types do not tie the payload to the decision
 * or the kind of application, so the caller has to pair them.
 */
export async function decideTenantApplication(
  session: MobileSession,
  { type, id }: ApplicationRef,
  { updatedAt }: TenantApplicationDetail,
  decision: keyof typeof outcomes,
  payload: ApplicationDecisionPayload,
): Promise<void> {
  await http({
    method: 'POST',
    path: '/api/tenant/{kind}/{id}/{decision}',
    values: { kind: kinds[type], id, decision },
    ...call(session),
    body: { ...payload, expectedUpdatedAt: updatedAt },
    answer: z.object({
      success: z.literal(true),
      applicationId: sameId(id),
      status: z.literal(outcomes[decision]),
    }),
  });
}
