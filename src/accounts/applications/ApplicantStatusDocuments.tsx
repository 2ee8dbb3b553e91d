/*
 * Renders the documents section of an application: a card for each type that
 * applicantDocumentTypes returns, with the uploads of that type, the reviewer's open requests and,
 * where allowed, an upload button. Nothing is fetched or stored here. The application comes in as
 * a prop, and presses go back to the parent, onUpload with the type and onOpen with the whole
 * document. For each upload, stateOf picks the status text and DocumentLines lays it out.
 */
import { StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { RegistrationSection } from '@/ui/kits/registration/RegistrationSection';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { applicantCopy, applicantDocumentLabel } from './applicant.copy';
import {
  applicantDocumentTypes,
  canUploadApplicantDocument,
  currentDocument,
  type OwnApplication,
} from './applications';
import { type ApplicationDocument, isCurrent, isReadable } from './documents';

type ApplicantDocumentsProps = {
  application: OwnApplication;
  onUpload: (type: string) => unknown;
  onOpen: (document: ApplicationDocument) => unknown;
};

/** What has been sent, what the reviewer says of it, and what is still wanted. */
export function ApplicantStatusDocuments({ application, onUpload, onOpen }: ApplicantDocumentsProps) {
  const { language } = useI18n();
  const copy = applicantCopy[language];
  // The list covers the whole application, so the line for an empty one stands above the cards. An
  // upload whose type is not among applicantDocumentTypes gets no card.
  const { documents, requests } = application.documents;
  return (
    <RegistrationSection title={copy.documents} hint={copy.fileHint}>
      {documents.length === 0 && <Line text={copy.noDocuments} />}
      {applicantDocumentTypes(application).map((type) => {
        // Titles the card and completes the spoken label of its button, because the visible label
        // is the same on each card.
        const name = applicantDocumentLabel(type, language);
        // The "Not uploaded" line depends on currentDocument, not on the uploads listed below it,
        // so both can show at once.
        return (
          <Card key={type} title={name}>
            {!currentDocument(application, type) && <Line text={copy.missing} />}
            {documents
              .filter((document) => document.type === type)
              .map((document) => (
                <DocumentLines
                  key={document.id}
                  document={document}
                  state={stateOf(document, application, language)}
                  onOpen={() => onOpen(document)}
                />
              ))}
            {requests
              .filter((request) => request.type === type && request.status === 'OPEN')
              .map(({ comment }) => (
                <Correction key={comment} comment={comment} />
              ))}
            {canUploadApplicantDocument(application, type) && (
              <Button
                icon="cloud-upload-outline"
                label={copy.upload}
                spokenLabel={`${copy.upload}: ${name}`}
                onPress={() => onUpload(type)}
              />
            )}
          </Card>
        );
      })}
    </RegistrationSection>
  );
}

/**
 * The state comes as finished text, because choosing it takes the status of the application, which
 * is not passed on.
 */
type DocumentLinesProps = { document: ApplicationDocument; state: string; onOpen: () => unknown };

function DocumentLines({ document, state, onOpen }: DocumentLinesProps) {
  const { language } = useI18n();
  const { fileName, type, reviewComment } = document;
  const copy = applicantCopy[language];
  return (
    <View style={styles.document}>
      <Line text={fileName} isStrong />
      <Line text={state} />
      {reviewComment && <Correction comment={reviewComment} />}
      {isReadable(document) && (
        <Button
          kind="secondary"
          icon="open-outline"
          label={copy.open}
          spokenLabel={`${copy.open}: ${applicantDocumentLabel(type, language)}`}
          onPress={onOpen}
        />
      )}
    </View>
  );
}

function stateOf(document: ApplicationDocument, { status }: OwnApplication, language: Language): string {
  const copy = applicantCopy[language];
  // Has to come first: a file that is no longer current reads as replaced or revoked, even if its
  // review status is still ACCEPTED.
  if (!isCurrent(document)) return copy.history;
  const { reviewStatus } = document;
  if (reviewStatus === 'ACCEPTED') return copy.accepted;
  if (reviewStatus === 'REPLACEMENT_REQUESTED') return copy.replacement;
  // Any other review status ends here. In a draft nothing has been sent yet, so the text points to
  // continuing the registration instead of promising a review.
  return status === 'DRAFT' ? copy.uploadedToDraft : copy.pendingReview;
}

function Correction({ comment }: { comment: string }) {
  const { language } = useI18n();
  // The label follows the language of the app, while the comment stays as it was written, so it
  // goes through inOwnDirection before both share a line.
  return <Line text={`${applicantCopy[language].correction}: ${inOwnDirection(comment)}`} isStrong />;
}

function Line({ text, isStrong = false }: { text: string; isStrong?: boolean }) {
  const { theme } = useTheme();
  // Later styles win: strong replaces the regular font that line has set, so it has to follow it.
  return (
    <Text style={[styles.line, isStrong && styles.strong, { color: isStrong ? theme.text : theme.textSecondary }]}>
      {text}
    </Text>
  );
}

const styles = StyleSheet.create({
  document: { gap: 8 },
  line: { ...font.regular, fontSize: 14, lineHeight: 23 },
  strong: { ...font.medium },
});
