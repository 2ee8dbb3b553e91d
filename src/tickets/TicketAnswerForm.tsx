/*
 * Draws the controls for one answer without keeping the draft itself. Text and files come from
 * shown.draft, and edits go back through shown.change along with the ticket they belong to.
 * Sending is left to shown.send, which needs no arguments because the draft is already held there.
 */
import type { SupportTicket } from '@/business/support/ticket';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { TextField } from '@/ui/controls/TextField';
import { useI18n } from '@/ui/language/I18nProvider';
import { ScrollIntoView } from '@/ui/page/ScrollIntoView';
import { SupportAttachments } from './SupportAttachments';
import { TicketLine } from './TicketLine';
import { supportActionCopy } from './tickets.copy';
import type { TicketOnView } from './useTicketOnView';

type TicketAnswerFormProps = {
  ticket: SupportTicket;
  shown: TicketOnView;
  label: string;
  hint?: string | string[];
  longest: number;
  /** The label of the send button. */
  action: string;
  /** The reason why the ticket takes no more answers. What was typed before stays readable. */
  closed?: string;
};

/**
 * The form for an answer. When the ticket has changed since the user began to write, it asks to look at the change
 * first.
 */
export function TicketAnswerForm({ ticket, shown, label, hint, longest, action, closed }: TicketAnswerFormProps) {
  const { language } = useI18n();
  const texts = supportActionCopy[language];
  const { isPending, isUploading, outcome } = shown;
  // Before the first edit there may be no draft, which reads as an empty answer.
  const { text, files } = shown.draft ?? { text: '', files: [] };
  // A closed ticket never asks for a review, as nothing can be sent. Otherwise sending is blocked
  // until the button passes the current ticket as seen.
  const isOutdated = !closed && shown.isOutdated(ticket);
  // A conflict is no reason to lock: the text can still be edited while the change waits for
  // review.
  const isLocked = isPending || closed !== undefined;
  // The length is checked without outer spaces: with longest at 5, "abcde " may be sent and
  // "abcdef" may not. Spaces alone count as empty.
  return (
    <>
      <TextField
        multiline
        label={label}
        hint={hint}
        value={text}
        maxLength={longest}
        disabled={isLocked}
        onChangeText={(typed) => shown.change(ticket, { text: typed })}
      />
      <SupportAttachments
        key={ticket.id}
        files={files}
        ticketId={ticket.id}
        disabled={isLocked}
        onBusyChange={shown.setIsUploading}
        onChange={(changed) => shown.change(ticket, { files: changed })}
      />
      {isOutdated && (
        <ScrollIntoView>
          <Card small title={texts.conflict}>
            <Button
              kind="secondary"
              label={texts.reviewLatest}
              onPress={() => shown.change(ticket, { seen: ticket })}
            />
          </Card>
        </ScrollIntoView>
      )}
      {!isOutdated && !closed && <CommandOutcome outcome={outcome} isEdited={false} />}
      {closed ? (
        <TicketLine quiet text={closed} />
      ) : (
        <Button
          icon="send-outline"
          label={action}
          disabled={isOutdated || isUploading || !text.trim() || text.trim().length > longest}
          onPress={shown.send}
        />
      )}
    </>
  );
}
