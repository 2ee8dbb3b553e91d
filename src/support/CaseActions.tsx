/*
 * Offers the controls for adding a note to a case or changing its status. A chip or the note
 * button calls `shown.change`, and as long as `shown` holds a draft, an editor for it stands above
 * the controls. The draft and the progress of saving and uploading all live in `shown`, so these
 * components keep no state of their own and simply draw what it reports.
 */
import { View } from 'react-native';
import type { SupportStatus, SupportTicket } from '@/business/support/ticket';
import { isResolution, LONGEST } from '@/business/support/tickets.api';
import { TicketAnswerForm } from '@/tickets/TicketAnswerForm';
import { TicketLine } from '@/tickets/TicketLine';
import { answerHints, statusLabel, supportActionCopy } from '@/tickets/tickets.copy';
import type { TicketOnView } from '@/tickets/useTicketOnView';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Chip, ChipRow } from '@/ui/controls/Chip';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { ScrollIntoView } from '@/ui/page/ScrollIntoView';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { caseCopy } from './supportCase.copy';

/**
 * The statuses that support can choose here, in the order of the chips. `satisfies` lets the
 * compiler check each one against `SupportStatus`.
 */
const decisions = ['UNDER_REVIEW', 'IN_PROGRESS', 'RESOLVED'] as const satisfies SupportStatus[];

/** The buttons and the form with which support adds a note to a case and sets its status. */
export function CaseActions({ ticket, shown }: { ticket: SupportTicket; shown: TicketOnView }) {
  const { language } = useI18n();
  const copy = caseCopy[language];
  const texts = supportActionCopy[language];
  // A plain note is a draft whose status is undefined, so whether an editor is open depends on
  // `draft` and not on its status. The status is also the editor's key: going from a note to
  // RESOLVED mounts a new editor, which is scrolled to again.
  const { draft } = shown;
  // While a save or an upload runs, the chips and the note button are off, so that the draft is
  // not exchanged underneath it.
  const isBusy = shown.isPending || shown.isUploading;
  // The same text stands below the buttons and in the dialog of the escalation button. That button
  // only shows the text and sends nothing, which is why it stays enabled during a save.
  const escalation = ticket.escalatedToSuperAdmin ? texts.alreadyEscalated : texts.escalationUnavailable;
  return (
    <>
      {draft && (
        <ScrollIntoView key={draft.status}>
          <CaseEditor ticket={ticket} shown={shown} status={draft.status} />
        </ScrollIntoView>
      )}
      <Card>
        <ChipRow label={copy.status}>
          {decisions.map((status) => (
            <Chip
              key={status}
              label={statusLabel(status, language)}
              selected={status === draft?.status}
              disabled={isBusy}
              onPress={() => shown.change(ticket, { status })}
            />
          ))}
        </ChipRow>
        <View style={buttonRow}>
          <Button
            kind="secondary"
            icon="document-text-outline"
            label={copy.addNote}
            disabled={isBusy}
            onPress={() => shown.change(ticket, { status: undefined })}
            style={inButtonRow(2)}
          />
          <Button
            kind="secondary"
            icon="arrow-up-outline"
            label={copy.escalate}
            onPress={() => premiumAlert(escalation)}
            style={inButtonRow(2)}
          />
        </View>
        <TicketLine quiet text={escalation} />
      </Card>
    </>
  );
}

/**
 * An undefined `status` means a note that leaves the status as it is.
 */
type CaseEditorProps = { ticket: SupportTicket; shown: TicketOnView; status: SupportStatus | undefined };

function CaseEditor({ ticket, shown, status }: CaseEditorProps) {
  const { language } = useI18n();
  const copy = caseCopy[language];
  const texts = supportActionCopy[language];
  // The draft's own `seen` goes before the ticket as it is now loaded. The answer picks the
  // explanation, the label and the length limit together, so that a resolution is not held to the
  // limit of a note. A plain note on a case that is already resolved can count as a resolution
  // too.
  const resolves = isResolution(shown.draft?.seen ?? ticket, status);
  return (
    <Card title={status ? statusLabel(status, language) : copy.addNote}>
      <TicketLine quiet text={resolves ? texts.resolutionRequired : texts.noteRequired} />
      <TicketAnswerForm
        ticket={ticket}
        shown={shown}
        label={resolves ? texts.resolutionHint : copy.noteHint}
        hint={answerHints(ticket.sourceType, status ?? ticket.status, language)}
        longest={resolves ? LONGEST.resolution : LONGEST.note}
        action={status ? texts.saveUpdate : copy.saveNote}
      />
      <Button
        kind="secondary"
        label={texts.cancel}
        disabled={shown.isPending || shown.isUploading}
        onPress={shown.cancel}
      />
    </Card>
  );
}
