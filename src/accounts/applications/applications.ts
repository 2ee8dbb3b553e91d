import { z } from 'zod';
import { optional } from '@/core/fields';
import { applicantTypes } from './applicantTypes';
import { applicationDocumentSummarySchema, isCurrent } from './documents';

const applicationId = z.string().min(1).max(191);

/**
 * An application as it stands after the sign-up. The token lets a visitor who has no session yet add documents to the
 * draft and submit it.
 */
export const applicationStartSchema = z
  .object({
    applicationId,
    status: z.enum(['DRAFT', 'PENDING']),
    registrationToken: optional(z.string().min(20).max(2048)),
    /** The documents that the server has already. Some servers do not say, or write null. */
    uploadedTypes: z.array(z.string()).nullish(),
  })
  .refine(({ status, registrationToken }) => status !== 'DRAFT' || registrationToken !== undefined);
export type StartedApplication = z.infer<typeof applicationStartSchema>;

export const applicationSubmittedSchema = z.object({
  success: z.literal(true),
  applicationId,
  status: z.literal('PENDING'),
});

/** The signed-in applicant's own application. */
export const applicantSummarySchema = z.object({
  id: applicationId,
  type: z.enum(applicantTypes),
  status: z.enum(['DRAFT', 'PENDING', 'APPROVED', 'REJECTED']),
  applicantName: z.string().max(512),
  rejectionReason: z.string().max(10_000).nullable(),
  documents: applicationDocumentSummarySchema,
});
export type OwnApplication = z.infer<typeof applicantSummarySchema>;

/** First what every application needs, then what the reviewer wants, then whatever else has been sent. */
export function applicantDocumentTypes({ documents: { requiredTypes, requests, documents } }: OwnApplication) {
  return [...new Set([...requiredTypes, ...[...requests, ...documents].map(({ type }) => type)])];
}

export function currentDocument(application: OwnApplication | null, type: string) {
  return application?.documents.documents.find((document) => document.type === type && isCurrent(document));
}

/** Once submitted, an application takes only what the reviewer has asked for. */
export function canUploadApplicantDocument(application: OwnApplication, type: string): boolean {
  const { status, documents } = application;
  if (status !== 'PENDING') return status === 'DRAFT';
  return (
    documents.requests.some((request) => request.type === type && request.status === 'OPEN') ||
    // There may be several, such as the two sides of an identity card.
    documents.documents.some(
      (document) => document.type === type && isCurrent(document) && document.reviewStatus === 'REPLACEMENT_REQUESTED',
    )
  );
}
