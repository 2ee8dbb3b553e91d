import type { QueryKey } from '@tanstack/react-query';
import {
  type ApplicationDecisionPayload,
  type ApplicationRef,
  decideTenantApplication,
  getTenantApplicationDetail,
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
import { sameText } from '@/core/sameText';
import type { MobileSession } from '@/core/session/record';
import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { applicationsKey } from './applications.queries';

type Found = TenantApplicationDetail | undefined;

const applicationKey = ({ type, id }: ApplicationRef) => ['tenant', 'application-review', type, id];

export function useTenantApplicationReview(reviewed: ApplicationRef) {
  return useSessionQuery({
    role: 'tenant',
    key: applicationKey(reviewed),
    read: async (tenant) => {
      if (!mayReviewApplications(tenant)) throw apiErrorForStatus(403, tenant.locale);
      return getTenantApplicationDetail(tenant, reviewed);
    },
    needs: reviewed.id,
  });
}

type Step = {
  intent: unknown;
  send: (shown: Found) => Promise<unknown>;
  isDone: (now: TenantApplicationDetail) => boolean;
};

/** A command of the review. Only one at a time can run for an application, whichever screen has started it. */
function useReviewStep<Input>(
  reviewed: ApplicationRef,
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
        // The application has a new version after each step, which the next step must name.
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

export function useStartReview(reviewed: ApplicationRef) {
  return useReviewStep(reviewed, (session, onView: TenantApplicationDetail) => ({
    intent: 'start',
    send: () => startTenantApplicationReview(session, reviewed, onView),
    // The review counts as started also when a colleague has started it.
    isDone: ({ reviewStage, status }) => reviewStage === 'UNDER_REVIEW' && status === 'PENDING',
  }));
}

/**
 * Reviews one document or requests another. The server does not compare versions here, so the application is read
 * first, and a change by a colleague stops the request.
 */
export function useReviewDocument(reviewed: ApplicationRef) {
  return useReviewStep(reviewed, (session, review: DocumentReview) => ({
    intent: review,
    send: async (shown) => {
      const now = await getTenantApplicationDetail(session, reviewed);
      if (subjectOf(now, review) !== subjectOf(shown, review)) throw apiErrorForStatus(409, session.locale);
      await reviewApplicationDocument(session, reviewed, review);
    },
    isDone: (now) => isReviewSaved(review, now),
  }));
}

/** The stored records that a document review is about, as text to compare. */
function subjectOf(application: Found, review: DocumentReview): string {
  const { documents = [], requests = [] } = application?.applicationDocuments ?? {};
  if (review.action !== 'REQUEST_ADDITIONAL')
    return JSON.stringify(documents.find(({ id }) => id === review.documentId));
  const ofType = ({ type }: { type: string }) => type === review.documentType;
  return JSON.stringify([application?.status, documents.filter(ofType), requests.filter(ofType)]);
}

function isReviewSaved(
  review: DocumentReview,
  { applicationDocuments: { documents, requests } }: TenantApplicationDetail,
): boolean {
  if (review.action === 'REQUEST_ADDITIONAL') {
    return requests.some(
      (one) => one.type === review.documentType && one.status === 'OPEN' && sameText(one.comment, review.comment),
    );
  }
  const document = documents.find(({ id }) => id === review.documentId);
  if (review.action === 'ACCEPT') return document?.reviewStatus === 'ACCEPTED';
  return document?.reviewStatus === 'REPLACEMENT_REQUESTED' && sameText(document.reviewComment, review.comment);
}

type Decision = {
  /** The application that the user has seen: the server refuses the decision if it has changed since. */
  onView: TenantApplicationDetail;
  decision: 'approve' | 'reject';
  payload: ApplicationDecisionPayload;
};

/** Query keys of the lists that show the applicant after an approval. */
const partnersKey = { MERCHANT_APPLICATION: qk.tenant.merchants(), DRIVER_APPLICATION: ['tenant', 'drivers'] };

export function useDecideApplication(reviewed: ApplicationRef) {
  const stepFor = (session: MobileSession, { onView, decision, payload }: Decision): Step => {
    let isRefused = false;
    return {
      intent: { decision, payload },
      send: async () => {
        await decideTenantApplication(session, reviewed, onView, decision, payload).catch((error) => {
          isRefused = isConflict(error);
          throw error;
        });
      },
      // After a 409 the decision on the server is that of a colleague, who may have agreed to other terms.
      isDone: ({ status }) => !isRefused && status === (decision === 'approve' ? 'APPROVED' : 'REJECTED'),
    };
  };
  return useReviewStep(reviewed, stepFor, [partnersKey[reviewed.type]]);
}
