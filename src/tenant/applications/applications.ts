import { z } from 'zod';
import { optional, optionalText } from '@/core/fields';
import { listAnswer } from '@/core/listOf';

const counter = z.int().nonnegative();

const application = z.object({
  id: z.string().min(1),
  status: z.enum(['PENDING', 'APPROVED', 'REJECTED']),
  reviewStage: z.enum(['NEW', 'UNDER_REVIEW', 'APPROVED', 'REJECTED']).optional().catch(undefined),
  businessName: optionalText,
  applicantName: optionalText,
  applicantEmail: optionalText,
  ownerEmail: optionalText,
  email: optionalText,
  phone: optionalText,
  cityName: optionalText,
  cityId: optionalText,
  fullAddress: optionalText,
  vehicle_type: optionalText,
  zoneName: optionalText,
});
export type TenantApplication = z.infer<typeof application>;

/** Stages of the review, in the order of the filter. */
export const applicationStages = ['NEW', 'UNDER_REVIEW', 'APPROVED', 'REJECTED'] as const;
export type ApplicationStage = (typeof applicationStages)[number];

/** Some answers contain only the decision and no review stage. */
export function stageOf({ status, reviewStage }: Pick<TenantApplication, 'status' | 'reviewStage'>): ApplicationStage {
  return reviewStage ?? (status === 'PENDING' ? 'NEW' : status);
}

/** A page of applications to the operator. */
export const tenantApplicationListSchema = z.object({
  items: listAnswer(application),
  counts: z.object({
    NEW: optional(counter),
    UNDER_REVIEW: optional(counter),
    PENDING: counter,
    APPROVED: counter,
    REJECTED: counter,
  }),
  pagination: z.object({ totalPages: z.int().min(1) }),
});
export type TenantApplicationList = z.infer<typeof tenantApplicationListSchema>;

type ApplicationListState =
  | { status: 'error' | 'loading'; items: TenantApplication[]; pendingCount: null }
  | { status: 'ready'; items: TenantApplication[]; pendingCount: number };

/**
 * State of the list for its badge. After a failed read there is no count, because the cached one may be out of date.
 */
export function tenantApplicationListState(read: {
  isError: boolean;
  data: TenantApplicationList | undefined;
}): ApplicationListState {
  if (read.isError) return { status: 'error', items: [], pendingCount: null };
  if (!read.data) return { status: 'loading', items: [], pendingCount: null };
  return { status: 'ready', items: read.data.items, pendingCount: read.data.counts.PENDING };
}

export function tenantApplicationBadge({ status, pendingCount }: ApplicationListState): string {
  if (status === 'error') return '?';
  return pendingCount === null ? '...' : String(pendingCount);
}
