/*
 * Carries the review of one application from start to decision, for drivers and merchants alike.
 * ReviewPage reads the application and hands it to Review, while the caller supplies the
 * applicant's card and the approval form as functions. Review owns the three commands, to start,
 * to review a document and to decide, and blocks its forms while one of them runs. Both decisions
 * go through submit, which tells the outcome and returns to the list. Rejection also remembers
 * which version of the application the reviewer had in view, so that a document arriving meanwhile
 * is not passed over.
 */
import { router } from 'expo-router';
import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ApplicationDecisionPayload, ApplicationRef } from '@/accounts/applications/review.api';
import { mayApprove, type TenantApplicationDetail } from '@/accounts/applications/tenantApplicationDetail';
import { isConflict } from '@/core/apiError';
import { useFormDraft } from '@/core/formDraft';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { TextField } from '@/ui/controls/TextField';
import { premiumToast } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { Page } from '@/ui/page/Page';
import { useIsStillHere } from '@/ui/page/useIsStillHere';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { TenantReadView } from '../kit/TenantReadView';
import { tenantMobileCopy } from '../tenantMobile.copy';
import { ApplicationDocumentReview } from './ApplicationDocumentReview';
import { stageOf } from './applications';
import { historyCopy, requestCopy } from './review.copy';
import { useDecideApplication, useReviewDocument, useStartReview, useTenantApplicationReview } from './review.queries';

export type TermsProps = {
  application: TenantApplicationDetail;
  /** Whether a request of the review is being sent. */
  busy: boolean;
  /** Whether the documents still prevent an approval. */
  isBlocked: boolean;
  /**
   * Does not reject when the approval fails: submit shows the dialog and resolves to the error, so
   * a form that needs the outcome must look at the result.
   */
  onApprove: (terms: ApplicationDecisionPayload) => Promise<unknown>;
};

type ReviewPageProps = {
  reviewed: ApplicationRef;
  /** The card with the applicant's details. */
  about: (application: TenantApplicationDetail) => ReactNode;
  /** The form for the terms of an approval. */
  terms: (props: TermsProps) => ReactNode;
};

/**
 * Serves both as the home of the page and as the place to go after a decision.
 */
const lists = {
  DRIVER_APPLICATION: '/(tenant)/driver-requests',
  MERCHANT_APPLICATION: '/(tenant)/merchant-requests',
} as const;

/** The review of one application, from its start to the decision. */
export function ReviewPage({ reviewed, about, terms }: ReviewPageProps) {
  const { language } = useI18n();
  const { menu } = tenantMobileCopy(language);
  const application = useTenantApplicationReview(reviewed);
  const title = reviewed.type === 'DRIVER_APPLICATION' ? menu.driverRequests : menu.merchantRequests;
  return (
    <Page title={title} home={lists[reviewed.type]} onRefresh={application.refetch}>
      <TenantReadView read={application} icon="document-text-outline">
        {(found) => <Review reviewed={reviewed} application={found} about={about} terms={terms} />}
      </TenantReadView>
    </Page>
  );
}

/**
 * Failures of starting and deciding are told here. The document command is passed on as it is,
 * since ApplicationDocumentReview catches and tells its failures itself.
 */
function Review({ reviewed, application, about, terms }: ReviewPageProps & { application: TenantApplicationDetail }) {
  const { language } = useI18n();
  const copy = requestCopy[language];
  const isStillHere = useIsStillHere();
  const tell = useFailureDialog();
  const start = useStartReview(reviewed);
  const review = useReviewDocument(reviewed);
  const decide = useDecideApplication(reviewed);
  // After the decision the start button and both forms go, while the history and the documents
  // stay.
  const isPending = application.status === 'PENDING';
  // One flag for the three commands, so a decision cannot be pressed while a document review is
  // still being sent.
  const busy = [start, review, decide].some((step) => step.isPending);
  // An empty name counts as missing: a business name of '' falls back to the applicant, and with
  // neither the messages go without a detail.
  const detail = application.businessName || application.applicantName || undefined;

  async function begin() {
    await start.mutateAsync(application).catch((error) => tell(copy.start, error, { detail }));
  }

  /** Resolves to the error, if the decision has failed. */
  async function submit(decision: 'approve' | 'reject', payload: ApplicationDecisionPayload, onView = application) {
    try {
      // An approval leaves onView at its default, the application on screen. A rejection may pass
      // an older one, with which the server can detect that the reviewer has missed something.
      await decide.mutateAsync({ onView, decision, payload });
    } catch (error) {
      // The decision is also the key of the dialog's title in the copy.
      tell(copy[decision], error, { detail });
      return error;
    }
    const done = decision === 'approve' ? copy.approved : copy.rejected;
    premiumToast(detail ? `${done}: ${inOwnDirection(detail)}` : done);
    // A user who has opened another screen meanwhile stays there.
    if (isStillHere()) router.replace(lists[reviewed.type]);
  }

  return (
    <>
      {isPending && stageOf(application) !== 'UNDER_REVIEW' && (
        <Button icon="play-outline" label={copy.start} disabled={busy} onPress={begin} />
      )}
      {about(application)}
      <ApplicationReviewHistory application={application} />
      <ApplicationDocumentReview
        type={reviewed.type}
        application={application}
        busy={busy}
        onReview={review.mutateAsync}
      />
      {isPending && (
        <>
          {terms({
            application,
            busy,
            isBlocked: !mayApprove(application),
            onApprove: (agreed) => submit('approve', agreed),
          })}
          <Rejection
            application={application}
            busy={busy}
            onReject={(reason, onView) => submit('reject', { reason }, onView)}
          />
        </>
      )}
    </>
  );
}

function ApplicationReviewHistory({ application: { reviewHistory } }: { application: TenantApplicationDetail }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  // Follows the hooks, which must run in the same order at every render. Without history there is
  // no card, rather than an empty one.
  if (reviewHistory.length === 0) return null;
  const quiet = [styles.text, { color: theme.textSecondary }];
  return (
    <Card title={requestCopy[language].history}>
      {reviewHistory.map(({ status, at, reason }) => (
        <View key={`${status} ${at}`}>
          <Text style={[styles.step, { color: theme.text }]}>{historyCopy[language][status]}</Text>
          <Text style={quiet}>{formatDate(at, 'dateAndTime', language)}</Text>
          {reason && <Text style={quiet}>{inOwnDirection(reason)}</Text>}
        </View>
      ))}
    </Card>
  );
}

type RejectionProps = {
  application: TenantApplicationDetail;
  busy: boolean;
  /** Resolves to the error, if it has failed. */
  onReject: (reason: string, onView: TenantApplicationDetail) => Promise<unknown>;
};

type Reason = {
  typed: string;
  /** The application as it was when the reason was begun, or after a refusal, which has told of what is new. */
  seen?: TenantApplicationDetail;
};
/**
 * A function, because the draft takes one both for its first value and for a reset after a
 * rejection that succeeded.
 */
const noReason = (): Reason => ({ typed: '' });

/**
 * Compares ids in one direction. With d1 and d2 seen, a list of d1, d2 and d3 is new, but a
 * changed review status or a document that is gone is not.
 */
function hasNewDocument(now: TenantApplicationDetail, seen: TenantApplicationDetail): boolean {
  const known = seen.applicationDocuments.documents.map(({ id }) => id);
  return now.applicationDocuments.documents.some(({ id }) => !known.includes(id));
}

function Rejection({ application, busy, onReject }: RejectionProps) {
  const { language } = useI18n();
  const copy = requestCopy[language];
  const [{ typed, seen }, setReason] = useFormDraft(`reason to reject ${application.id}`, noReason);
  const reason = typed.trim();

  useEffect(() => {
    // Runs after every render but acts only when there is text and no remembered version. The
    // first letter typed thus stores the application then on screen, and the update makes the
    // condition false, which ends the cycle. It also stores a fresh version after a conflict has
    // cleared the old one.
    if (typed && !seen) setReason((last) => ({ ...last, seen: application }));
  });

  // Say the reason was begun when d1 was the sole document. If d2 has arrived since, the version
  // from then is sent; if the reviewer has merely accepted d1, the present one is.
  async function reject() {
    // The server refuses the old version. The reviewer's own steps since have changed the version, but no document.
    const error = await onReject(reason, seen && hasNewDocument(application, seen) ? seen : application);
    // Success clears the text as well. A conflict keeps the text and forgets the version, so the
    // next attempt is judged against what is on screen after the refusal. Other failures leave
    // both, and a retry sends the same reason.
    if (!error) setReason(noReason);
    else if (isConflict(error)) setReason((last) => ({ ...last, seen: undefined }));
  }

  return (
    <Card title={copy.reject}>
      <TextField
        multiline
        label={copy.reason}
        value={typed}
        onChangeText={(text) => setReason((last) => ({ typed: text, seen: text ? last.seen : undefined }))}
        maxLength={1000}
      />
      <Button kind="danger" label={copy.reject} disabled={busy || reason === ''} onPress={reject} />
    </Card>
  );
}

const styles = StyleSheet.create({
  step: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  text: { ...font.regular, fontSize: 13, lineHeight: 22 },
});
