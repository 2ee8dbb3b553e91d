/*
 * Lets a reviewer work through the documents of one application: open a file, accept it, ask for a
 * replacement or request a further document. ApplicationDocumentReview derives from the
 * application what is missing, pending, already requested and still on offer, and hands its
 * sendReview to the cards. An action travels from a card through sendReview to the onReview prop;
 * a failure is shown on the way, and the card learns from a boolean whether to clear its comment.
 * Comments are kept as form drafts under keys that contain the id of the document or application,
 * so they do not mix.
 */
import { StyleSheet, View } from 'react-native';
import { applicantDocumentLabel } from '@/accounts/applications/applicant.copy';
import { DocumentFile } from '@/accounts/applications/DocumentFile';
import { type ApplicationDocument, isCurrent, isReadable } from '@/accounts/applications/documents';
import type { ReviewedType } from '@/accounts/applications/review.api';
import type { DocumentReview, TenantApplicationDetail } from '@/accounts/applications/tenantApplicationDetail';
import { useFormDraft } from '@/core/formDraft';
import type { Language } from '@/core/market';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { EmptyState } from '@/ui/controls/EmptyState';
import { Text } from '@/ui/controls/Text';
import { TextField } from '@/ui/controls/TextField';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { Badge, type BadgeProps } from '@/ui/widgets/Badge';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { ChoiceChips } from '@/ui/widgets/ChoiceChips';
import { applicationDocumentCopy } from './review.copy';

/**
 * Limits both comment fields. It counts the text as typed, including outer spaces that are trimmed
 * before sending.
 */
const LONGEST_COMMENT = 1000;
/**
 * Drafts take functions for their first value and for updates, so this one serves both to begin a
 * comment and to clear it.
 */
const nothing = () => '';

/**
 * Document types that the operator can request for each type of application. The server decides which of them are
 * mandatory.
 */
const requiredApplicationDocumentTypes = {
  MERCHANT_APPLICATION: ['BUSINESS_REGISTRATION', 'OWNER_ID', 'VAT_CERTIFICATE'],
  DRIVER_APPLICATION: ['LICENSE', 'ID', 'PLATE'],
} as const;

type ApplicationDocumentReviewProps = {
  /**
   * Renamed to kind inside the component, where type means the type of a document.
   */
  type: ReviewedType;
  application: TenantApplicationDetail;
  /** Whether a request of the review is being sent. */
  busy: boolean;
  /**
   * Must reject on failure, because sendReview treats a promise that resolves as success.
   */
  onReview: (review: DocumentReview) => Promise<unknown>;
};

/** The applicant's documents. The reviewer can open, accept or reject each one, and request others. */
export function ApplicationDocumentReview({ type: kind, application, busy, onReview }: ApplicationDocumentReviewProps) {
  const { language } = useI18n();
  const copy = applicationDocumentCopy[language];
  const tell = useFailureDialog();
  const { missingTypes, pendingReviewTypes, approvalReady, requests, documents } = application.applicationDocuments;
  // Once the application has been decided, the documents stay on view but the fields and buttons
  // that change them disappear.
  const isOpen = application.status === 'PENDING';

  /** Sends a review. Resolves to false after a failure, which is shown in a dialog. */
  async function sendReview(title: string, review: DocumentReview): Promise<boolean> {
    try {
      // The await keeps a rejection inside this try; returning the promise directly would let it
      // pass the catch.
      await onReview(review);
      return true;
    } catch (error) {
      // A request for an additional document carries no documentId, so its failure is told without
      // a document name. The other two actions name the document by its type, if it is still in
      // the list.
      const type = 'documentId' in review ? documents.find(({ id }) => id === review.documentId)?.type : undefined;
      tell(title, error, { detail: type && applicantDocumentLabel(type, language) });
      return false;
    }
  }

  const wanted = requests.filter(({ status }) => status === 'OPEN');
  // Offers the types that have neither a current document nor an open request. For a merchant with
  // a current BUSINESS_REGISTRATION and an open request for VAT_CERTIFICATE, OWNER_ID alone
  // remains. Documents that are no longer current do not count, so their type can be requested
  // again.
  const offered = requiredApplicationDocumentTypes[kind].filter(
    (type) => ![...documents.filter(isCurrent), ...wanted].some((one) => one.type === type),
  );

  return (
    <Card title={copy.title} subtitle={approvalReady ? copy.ready : copy.blocked}>
      {missingTypes.map((type) => (
        <Line key={type} text={`${copy.missing}: ${applicantDocumentLabel(type, language)}`} />
      ))}
      {pendingReviewTypes.map((type) => (
        <Line key={type} text={`${copy.pending}: ${applicantDocumentLabel(type, language)}`} />
      ))}
      {documents.length === 0 && <EmptyState icon="document-outline" title={copy.empty} body={copy.emptyHint} />}
      {documents.map((document) => (
        <DocumentCard
          key={document.id}
          document={document}
          isRequired={application.applicationDocuments.requiredTypes.includes(document.type)}
          isOpen={isOpen}
          busy={busy}
          onReview={sendReview}
        />
      ))}
      {wanted.map(({ type, comment }) => (
        <Card small key={type} title={applicantDocumentLabel(type, language)} subtitle={copy.requests}>
          <Line text={inOwnDirection(comment)} />
        </Card>
      ))}
      {isOpen && offered.length > 0 && (
        <AdditionalRequest applicationId={application.id} offered={offered} busy={busy} onReview={sendReview} />
      )}
    </Card>
  );
}

/**
 * Unlike the onReview prop of the whole section, this one reports a failure as false, after the
 * dialog has been shown.
 */
type ReviewActionProps = { busy: boolean; onReview: (title: string, review: DocumentReview) => Promise<boolean> };
type DocumentCardProps = ReviewActionProps & { document: ApplicationDocument; isRequired: boolean; isOpen: boolean };

/**
 * The file can be opened whenever isReadable allows it, but a review needs an open application and
 * a current document. An accepted document cannot be accepted again, yet a replacement can still
 * be requested for it.
 */
function DocumentCard({ document, isRequired, isOpen, busy, onReview }: DocumentCardProps) {
  const { language } = useI18n();
  const copy = applicationDocumentCopy[language];
  const [typed, setTyped] = useFormDraft(`comment on document ${document.id}`, nothing);
  const { id: documentId, type, fileName, mimeType, sizeBytes, reviewStatus, reviewComment } = document;
  const name = applicantDocumentLabel(type, language);
  // A comment of spaces alone counts as empty. That disables the request for a replacement, which
  // needs a reason, while an acceptance is then sent with no comment at all.
  const comment = typed.trim();
  // Takes the part after the slash and rounds the size up: application/pdf with 1500 bytes gives
  // "PDF · 2 KB", and a file of a few bytes still shows 1 KB.
  const format = `${mimeType.split('/').at(-1)?.toUpperCase()} · ${Math.ceil(sizeBytes / 1024)} KB`;

  // After a failure the text stays in the field, so the reviewer can try again without retyping
  // it.
  async function sendReview(title: string, review: DocumentReview) {
    // The comment that was sent is now shown above the field.
    if (await onReview(title, review)) setTyped(nothing);
  }

  return (
    <Card
      small
      title={name}
      subtitle={isRequired ? copy.required : copy.optional}
      action={<State document={document} />}
    >
      <Line text={`${inOwnDirection(fileName)} · ${inOwnDirection(format)}`} />
      {reviewComment && <Line text={inOwnDirection(reviewComment)} />}
      {isReadable(document) && <DocumentFile document={document} name={name} />}
      {isOpen && isCurrent(document) && (
        <>
          <TextField
            multiline
            hidesLabel
            label={`${copy.comment}: ${name}`}
            placeholder={copy.comment}
            value={typed}
            onChangeText={(text) => setTyped(() => text)}
            maxLength={LONGEST_COMMENT}
          />
          <View style={buttonRow}>
            <Button
              label={copy.accept}
              spokenLabel={`${copy.accept}: ${name}`}
              disabled={busy || reviewStatus === 'ACCEPTED'}
              onPress={() => sendReview(copy.accept, { action: 'ACCEPT', documentId, comment: comment || undefined })}
              style={inButtonRow(2)}
            />
            <Button
              kind="secondary"
              label={copy.replace}
              spokenLabel={`${copy.replace}: ${name}`}
              disabled={busy || comment === ''}
              onPress={() => sendReview(copy.replace, { action: 'REQUEST_REPLACEMENT', documentId, comment })}
              style={inButtonRow(2)}
            />
          </View>
        </>
      )}
    </Card>
  );
}

function State({ document }: { document: ApplicationDocument }) {
  return <Badge size="md" {...stateBadge(document, useI18n().language)} />;
}

function stateBadge(document: ApplicationDocument, language: Language): BadgeProps {
  const copy = applicationDocumentCopy[language];
  // Tested first, because a document that has been superseded should show that and not the outcome
  // of its own review.
  if (!isCurrent(document)) return { label: copy.past };
  // The constant assertion keeps the variants as literal types, which BadgeProps can check. A new
  // review status needs an entry here, or the lookup below finds no badge.
  const badges = {
    PENDING: { label: copy.pending, variant: 'warning' },
    ACCEPTED: { label: copy.accepted, variant: 'success' },
    REPLACEMENT_REQUESTED: { label: copy.replacement, variant: 'error' },
  } as const;
  return badges[document.reviewStatus];
}

type AdditionalRequestProps = ReviewActionProps & { applicationId: string; offered: readonly string[] };

function AdditionalRequest({ applicationId, offered, busy, onReview }: AdditionalRequestProps) {
  const { language } = useI18n();
  const copy = applicationDocumentCopy[language];
  // Holds the choice as it was made, even if it is no longer on offer; documentType below is the
  // value to use.
  const [chosen, setChosen] = useFormDraft<string | undefined>(`document wanted of ${applicationId}`, () => undefined);
  const [typed, setTyped] = useFormDraft(`why it is wanted of ${applicationId}`, nothing);
  // A type whose document has arrived meanwhile is no longer offered.
  const documentType = offered.find((type) => type === chosen);
  const comment = typed.trim();

  async function ask() {
    // The button is already disabled without a type, but the test also narrows documentType for
    // the compiler. After a success the choice stays in the draft: once the new request is listed
    // as open, its type leaves the offer, and documentType becomes undefined by itself.
    if (documentType && (await onReview(copy.additional, { action: 'REQUEST_ADDITIONAL', documentType, comment }))) {
      setTyped(nothing);
    }
  }

  return (
    <Card small title={copy.additional} subtitle={copy.additionalHint}>
      <ChoiceChips
        label={copy.additional}
        choices={offered.map((key) => ({ key, label: applicantDocumentLabel(key, language) }))}
        chosen={documentType}
        disabled={busy}
        onChoose={(type) => setChosen(() => type)}
      />
      <TextField
        multiline
        hidesLabel
        label={`${copy.comment}: ${copy.additional}`}
        placeholder={copy.comment}
        value={typed}
        onChangeText={(text) => setTyped(() => text)}
        maxLength={LONGEST_COMMENT}
      />
      <Button label={copy.request} disabled={busy || !documentType || comment === ''} onPress={ask} />
    </Card>
  );
}

/**
 * One quiet line of text, used for the gaps in the documents, file details and comments alike.
 */
function Line({ text }: { text: string }) {
  const { theme } = useTheme();
  return <Text style={[styles.line, { color: theme.textSecondary }]}>{text}</Text>;
}

const styles = StyleSheet.create({ line: { ...font.regular, fontSize: 13, lineHeight: 22 } });
