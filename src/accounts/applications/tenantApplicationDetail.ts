import { z } from 'zod';
import { texts } from '@/core/fields';
import { optionalList } from '@/core/listOf';
import type { MobileSession } from '@/core/session/record';
import { applicationDocumentSummarySchema } from './documents';

const time = z.iso.datetime({ offset: true });
const text = z.string().nullish();

/** An application as the operator sees it that decides about it. */
export const tenantApplicationDetailSchema = z.object({
  id: z.string(),
  tenantId: z.string(),
  /** Version that a decision sends along, so that the server refuses it when the application has changed meanwhile. */
  updatedAt: time,
  status: z.enum(['PENDING', 'APPROVED', 'REJECTED']),
  reviewStage: z.enum(['NEW', 'UNDER_REVIEW', 'APPROVED', 'REJECTED']).optional().catch(undefined),
  reviewHistory: optionalList(
    z.object({
      status: z.enum(['SUBMITTED', 'UNDER_REVIEW', 'APPROVED', 'REJECTED']),
      at: time,
      reason: text,
    }),
  ),
  tenantCurrency: z.string().regex(/^[A-Z]{3}$/),
  applicationDocuments: applicationDocumentSummarySchema,
  applicantName: text,
  applicantEmail: text,
  email: text,
  phone: text,
  cityName: text,
  zoneName: text,
  street: text,
  fullAddress: text,
  zipCodes: texts,
  businessName: text,
  vatNumber: text,
  ownerEmail: text,
  ownerFirstName: text,
  ownerLastName: text,
  requestedEmploymentType: text,
  vehicle_type: text,
  vehicle_plate_number: text,
  driving_license_number: text,
});
export type TenantApplicationDetail = z.infer<typeof tenantApplicationDetailSchema>;

/** What the reviewer says of one document, or asks for. */
export type DocumentReview =
  | { action: 'ACCEPT'; documentId: string; comment?: string }
  | { action: 'REQUEST_REPLACEMENT'; documentId: string; comment: string }
  | { action: 'REQUEST_ADDITIONAL'; documentType: string; comment: string };

/** Who dispatches orders or keeps the books does not decide who works for the operator. */
export function mayReviewApplications({ role, tenantId, backendRole }: MobileSession): boolean {
  return role === 'tenant' && Boolean(tenantId) && ['TENANT_ADMIN', 'TENANT_MANAGER'].includes(backendRole);
}

export function mayApprove({ status, applicationDocuments }: TenantApplicationDetail): boolean {
  return status === 'PENDING' && applicationDocuments.approvalReady;
}
