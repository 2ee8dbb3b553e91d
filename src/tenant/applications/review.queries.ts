import type { QueryKey } from '@tanstack/react-query';
import {
  decideTenantApplication,
  getTenantApplicationDetail,
  type Reviewed,
  reviewApplicationDocument,
  startTenantApplicationReview,
} from '@/accounts/applications/review.api';
import {
  type DocumentReview,
  mayReviewApplications,
  type TenantApplicationDetail,
} from '@/accounts/applications/tenantApplicationDetail';
import { apiErrorForStatus, isConflict } from '@/core/apiError';
import { qk } from '@/core/queryKeys';
import type { MobileSession } from '@/core/session/record';
import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { applicationsKey } from './applications.queries';

type Found = TenantApplicationDetail | undefined;

const applicationKey = ({ type, id }: Reviewed) => ['tenant', 'application-review', type, id];

/** Colleagues review it, too, and the applicant sends what is missing: whoever comes back to the app sees that. */
export function useTenantApplicationReview(reviewed: Reviewed) {
  return useSessionQuery({
    role: 'tenant',
    key: applicationKey(reviewed),
    read: async (tenant) => {
      if (!mayReviewApplications(tenant)) throw apiErrorForStatus(403, tenant.locale);
      return getTenantApplicationDetail(tenant, reviewed);
    },
    needs: reviewed.id,
    refetchOnWindowFocus: 'always',
  });
}

type Step = {
  intent: unknown;
  send: (shown: Found) => Promise<unknown>;
  isDone: (now: TenantApplicationDetail) => boolean;
};

/** One step at a time, on whatever screen it was begun. */
function useReviewStep<Input>(
  reviewed: Reviewed,
  stepFor: (session: MobileSession, input: Input) => Step,
  changes: QueryKey[] = [],
) {
  return useCommand<Input, Found>({
    role: 'tenant',
    lock: () => `application ${reviewed.id}`,
    shownBy: applicationKey(reviewed),
    plan: (session, input, shown) => {
      const { intent, send, isDone } = stepFor(session, input);
      const read = () => getTenantApplicationDetail(session, reviewed);
      return {
        record: `application ${reviewed.id}`,
        intent,
        before: shown,
        // The next step names the version that this one has made.
        send: async (before) => {
          await send(before);
          return read().catch(() => before);
        },
        read,
        isDone: (now) => now !== undefined && isDone(now),
      };
    },
    changes: () => [applicationsKey(reviewed.type), ...changes],
  });
}

export function useStartReview(reviewed: Reviewed) {
  return useReviewStep(reviewed, (session, onView: TenantApplicationDetail) => ({
    intent: 'start',
    send: () => startTenantApplicationReview(session, reviewed, onView),
    // A colleague may have been faster, which is as good.
    isDone: ({ reviewStage, status }) => reviewStage === 'UNDER_REVIEW' && status === 'PENDING',
  }));
}

/**
 * Says something of one document, or asks for another. The request names no version, so what a colleague has said of the
 * document since is looked for first.
 */
export function useReviewDocument(reviewed: Reviewed) {
  return useReviewStep(reviewed, (session, review: DocumentReview) => ({
    intent: review,
    send: async (shown) => {
      const now = await getTenantApplicationDetail(session, reviewed);
      if (subjectOf(now, review) !== subjectOf(shown, review)) throw apiErrorForStatus(409, session.locale);
      await reviewApplicationDocument(session, reviewed, review);
    },
    isDone: (now) => isSaid(review, now),
  }));
}

/** What the review is about, as it is stored. */
function subjectOf(application: Found, review: DocumentReview): string {
  const { documents = [], requests = [] } = application?.applicationDocuments ?? {};
  if (review.action !== 'REQUEST_ADDITIONAL')
    return JSON.stringify(documents.find(({ id }) => id === review.documentId));
  const ofType = ({ type }: { type: string }) => type === review.documentType;
  return JSON.stringify([application?.status, documents.filter(ofType), requests.filter(ofType)]);
}

function isSaid(
  review: DocumentReview,
  { applicationDocuments: { documents, requests } }: TenantApplicationDetail,
): boolean {
  const comment = review.comment?.trim();
  if (review.action === 'REQUEST_ADDITIONAL') {
    return requests.some((one) => one.type === review.documentType && one.status === 'OPEN' && one.comment === comment);
  }
  const document = documents.find(({ id }) => id === review.documentId);
  if (review.action === 'ACCEPT') return document?.reviewStatus === 'ACCEPTED';
  return document?.reviewStatus === 'REPLACEMENT_REQUESTED' && document.reviewComment === comment;
}

type Decision = {
  /** Only for what the person has seen. */
  onView: TenantApplicationDetail;
  decision: 'approve' | 'reject';
  terms: Record<string, unknown>;
};

/** Where somebody who has been let in shows up. */
const partnersKey = { MERCHANT_APPLICATION: qk.tenant.merchants(), DRIVER_APPLICATION: ['tenant', 'drivers'] };

export function useDecideApplication(reviewed: Reviewed) {
  const stepFor = (session: MobileSession, { onView, decision, terms }: Decision): Step => {
    let isRefused = false;
    return {
      intent: { decision, terms },
      send: async () => {
        await decideTenantApplication(session, reviewed, onView, decision, terms).catch((error) => {
          isRefused = isConflict(error);
          throw error;
        });
      },
      // After a refusal, a decision that stands there is that of a colleague, who may have agreed to other terms.
      isDone: ({ status }) => !isRefused && status === (decision === 'approve' ? 'APPROVED' : 'REJECTED'),
    };
  };
  return useReviewStep(reviewed, stepFor, [partnersKey[reviewed.type]]);
}
