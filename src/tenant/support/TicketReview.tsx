/*
 * Shows the form for a review that the parent owns: values are read from `review`, and each edit
 * goes out through `onChange` as a partial change. Which fields appear depends on the ticket the
 * review began from: incoming tickets get the status choice and, once resolved, a resolution
 * field, while drafts get subject and description. The note and the files are offered in every
 * case. The form does not check whether something is missing, since `buildTenantSupportPatch`
 * decides that from the same review.
 */
import { StyleSheet, View } from 'react-native';
import { SupportAttachments } from '@/tickets/SupportAttachments';
import { answerHints, supportActionCopy } from '@/tickets/tickets.copy';
import { Button } from '@/ui/controls/Button';
import { Chip, ChipRow } from '@/ui/controls/Chip';
import { Text } from '@/ui/controls/Text';
import { TextField } from '@/ui/controls/TextField';
import { useI18n } from '@/ui/language/I18nProvider';
import { font } from '@/ui/theme/fonts';
import { useStatusColors } from '@/ui/theme/useStatusColors';
import { useTheme } from '@/ui/theme/useTheme';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { deskCopy, deskStatusLabels } from './desk.copy';
import { offeredStatuses, type Review } from './review';
import { isDraft } from './tickets';

type TicketReviewProps = {
  /**
   * Unset optional fields mean "as in `base`". The form shows the base value for them but does not
   * copy it into the review, so merely opening the form does not make the review count as touched
   * in `isTouched`.
   */
  review: Review;
  /**
   * Carries only the field that was edited, such as `{ note }`. The receiver has to merge it into
   * the review; replacing the review with it would lose `base` and the other input.
   */
  onChange: (changed: Partial<Review>) => void;
  /**
   * A colleague has changed the ticket since the review was begun. It can be saved after the user has looked at the
   * change.
   */
  isOutdated: boolean;
  /**
   * Offered only while `isOutdated` is true. Until then the status, the files and saving are
   * locked, but the text fields stay open, so the user can go on writing.
   */
  onTakeOver: () => unknown;
  isBusy: boolean;
  /** An upload is running, so the form can neither be saved nor left. */
  isUploading: boolean;
  /**
   * Receives the busy state of the attachments. The parent has to feed it back as `isUploading`,
   * or the save and cancel buttons would not be held during an upload.
   */
  onUploading: (isUploading: boolean) => void;
  onSave: () => unknown;
  /**
   * Cancelling stays possible on an outdated review, unlike saving; only a running save or upload
   * holds it back.
   */
  onCancel: () => unknown;
};

/** The form with which the operator answers a ticket and sets its status. */
export function TicketReview({ review, onChange, isOutdated, isBusy, isUploading, ...on }: TicketReviewProps) {
  const { language } = useI18n();
  const signals = useStatusColors();
  const { theme } = useTheme();
  const copy = deskCopy[language];
  const { base } = review;
  const isIncoming = base.direction === 'INCOMING';
  // The user's choice comes before the ticket's status. A ticket in WAITING_CUSTOMER with no
  // choice made selects no chip, because that status is not among `offeredStatuses`, and the note
  // can still be sent with the status unchanged.
  const status = review.status ?? base.status;
  // Requests to the platform are the operator's own.
  const hint = isIncoming ? answerHints(base.sourceType, status, language) : undefined;
  const quiet = [styles.text, { color: theme.textSecondary }];

  // Field values fall back with `??`, not `||`, so a subject the user has emptied stays empty
  // instead of springing back to the old one; building the patch then answers `textsRequired`.
  // Choosing another status than RESOLVED hides the resolution field without clearing
  // `review.resolution`, so the text is there again when RESOLVED is chosen once more.
  return (
    <View style={styles.form}>
      <View>
        <Text role="heading" style={[styles.heading, { color: theme.text }]}>
          {copy.triageTitle}
        </Text>
        <Text style={quiet}>{copy.triageDesc}</Text>
      </View>
      {isOutdated && (
        <>
          <Text role="alert" style={[styles.text, { color: signals.warning }]}>
            {supportActionCopy[language].conflict}
          </Text>
          <Button
            kind="secondary"
            label={supportActionCopy[language].reviewLatest}
            disabled={isBusy}
            onPress={on.onTakeOver}
          />
        </>
      )}
      {isIncoming ? (
        <ChipRow label={copy.status}>
          {offeredStatuses.map((offered) => (
            <Chip
              key={offered}
              role="radio"
              label={deskStatusLabels[language][offered]}
              selected={offered === status}
              disabled={isBusy || isOutdated}
              onPress={() => onChange({ status: offered })}
            />
          ))}
        </ChipRow>
      ) : (
        <Text style={quiet}>{copy.escalationHint}</Text>
      )}
      {isDraft(base) && (
        <>
          <TextField
            label={copy.subject}
            maxLength={200}
            disabled={isBusy}
            value={review.subject ?? base.subject}
            onChangeText={(subject) => onChange({ subject })}
          />
          <TextField
            multiline
            label={copy.problemContext}
            maxLength={10_000}
            disabled={isBusy}
            value={review.description ?? base.description}
            onChangeText={(description) => onChange({ description })}
          />
        </>
      )}
      {isIncoming && status === 'RESOLVED' && (
        <TextField
          multiline
          label={copy.finalResolution}
          hint={hint}
          placeholder={copy.updatePlaceholder}
          maxLength={10_000}
          disabled={isBusy}
          value={review.resolution ?? base.resolutionNotes}
          onChangeText={(resolution) => onChange({ resolution })}
        />
      )}
      <TextField
        multiline
        label={copy.note}
        hint={hint}
        placeholder={copy.updatePlaceholder}
        maxLength={5_000}
        disabled={isBusy}
        value={review.note}
        onChangeText={(note) => onChange({ note })}
      />
      <SupportAttachments
        ticketId={base.id}
        files={review.files}
        onChange={(files) => onChange({ files })}
        disabled={isBusy || isOutdated}
        onBusyChange={on.onUploading}
      />
      <View style={buttonRow}>
        <Button
          kind="secondary"
          label={copy.cancel}
          disabled={isBusy || isUploading}
          onPress={on.onCancel}
          style={inButtonRow(2)}
        />
        <Button
          label={copy.save}
          disabled={isBusy || isUploading || isOutdated}
          onPress={on.onSave}
          style={inButtonRow(2)}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: 14 },
  heading: { ...font.semibold, fontSize: 15, lineHeight: 25 },
  text: { ...font.regular, fontSize: 13, lineHeight: 22 },
});
