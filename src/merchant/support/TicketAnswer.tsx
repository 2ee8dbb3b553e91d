import { useState } from 'react';
import { StyleSheet } from 'react-native';
import type { SupportAttachment } from '@/business/support/ticket';
import { LONGEST } from '@/business/support/tickets.api';
import { isConflict } from '@/core/apiError';
import { SupportAttachments } from '@/tickets/SupportAttachments';
import { supportActionCopy } from '@/tickets/tickets.copy';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { useLateArrival } from '@/ui/commands/useLateArrival';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Button } from '@/ui/controls/Button';
import { Text } from '@/ui/controls/Text';
import { TextField } from '@/ui/controls/TextField';
import { useI18n } from '@/ui/language/I18nProvider';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { supportCopy } from './merchantSupport.copy';
import { canMerchantUpdateTicket, isNew, type MerchantSupportTicket } from './merchantTickets';
import type { TicketUpdate } from './merchantTickets.api';
import { isUpdated } from './merchantTickets.queries';

/** An unsent answer or correction. Fields that were not changed keep the ticket's values. */
export type Answer = {
  subject?: string;
  description?: string;
  relatedOrderId?: string;
  note: string;
  files: SupportAttachment[];
  /** The ticket as it was when the user began to write. Undefined after a refusal, which has told of a newer one. */
  seen?: MerchantSupportTicket;
  /** The answer was sent as it is here. If the reply was lost, a later read of the ticket shows whether it arrived. */
  sent?: TicketUpdate;
};

export const emptyAnswer: Answer = { note: '', files: [] };

export function isTouched({ note, files, seen, sent, ...typed }: Answer): boolean {
  return note.trim() !== '' || files.length > 0 || Object.values(typed).some((value) => value !== undefined);
}

type TicketAnswerProps = {
  ticket: MerchantSupportTicket;
  answer: Answer;
  onChange: (changed: Partial<Answer>) => void;
  isBusy: boolean;
  onSave: (update: TicketUpdate) => Promise<unknown>;
  onSaved: () => void;
  onDelete: () => unknown;
};

/** The form with which a store corrects a new ticket, or answers a question of its operator. */
export function TicketAnswer({ ticket, answer, onChange, isBusy, ...on }: TicketAnswerProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = supportCopy[language];
  const { attempt, outcome, setOutcome } = useOutcome(
    copy.saveUpdate,
    (refusal) => (isConflict(refusal) ? supportActionCopy[language].conflict : undefined),
    ticket.subject,
  );
  const [isUploading, setIsUploading] = useState(false);
  // "Ticket updated" is about the last answer, and the file is for the next one.
  if (isUploading && outcome?.isDone) setOutcome(undefined);
  const subject = answer.subject ?? ticket.subject;
  const description = answer.description ?? ticket.description;
  const relatedOrderId = answer.relatedOrderId ?? ticket.relatedOrderId ?? '';

  async function save() {
    const texts = { subject: subject.trim(), description: description.trim() };
    if (!texts.subject || !texts.description) return setOutcome({ text: copy.missingFields, isDone: false });
    const update = {
      ...texts,
      relatedOrderId: relatedOrderId.trim() || undefined,
      updateNote: answer.note.trim() || undefined,
      noteAttachments: answer.files.length > 0 ? answer.files : undefined,
    };
    await attempt(() => on.onSave(update), copy.updateSuccess);
  }

  const { seen, sent } = answer;
  useLateArrival(!isBusy && seen !== undefined && sent !== undefined && isUpdated(ticket, seen, sent), () => {
    on.onSaved();
    setOutcome({ text: copy.updateSuccess, isDone: true });
  });

  const isLocked = !canMerchantUpdateTicket(ticket);
  const locked = isLocked && <Text style={[styles.text, { color: theme.textSecondary }]}>{copy.updateLocked}</Text>;
  // Text that was typed before the operator moved the ticket on stays readable.
  if (isLocked && !isTouched(answer)) {
    return (
      <>
        {locked}
        <CommandOutcome outcome={outcome} isEdited={false} />
      </>
    );
  }
  return (
    <>
      <TextField
        label={copy.subject}
        disabled={isBusy}
        value={subject}
        maxLength={LONGEST.subject}
        onChangeText={(typed) => onChange({ subject: typed })}
      />
      <TextField
        multiline
        label={copy.description}
        disabled={isBusy}
        value={description}
        maxLength={LONGEST.description}
        onChangeText={(typed) => onChange({ description: typed })}
      />
      <TextField
        optional
        label={copy.relatedOrder}
        disabled={isBusy}
        value={relatedOrderId}
        onChangeText={(typed) => onChange({ relatedOrderId: typed })}
      />
      <TextField
        multiline
        label={copy.updateNote}
        placeholder={copy.responsePlaceholder}
        disabled={isBusy}
        value={answer.note}
        onChangeText={(note) => onChange({ note })}
      />
      <SupportAttachments
        ticketId={ticket.id}
        files={answer.files}
        onChange={(files) => onChange({ files })}
        disabled={isBusy}
        onBusyChange={setIsUploading}
      />
      <CommandOutcome outcome={outcome} isEdited={isTouched(answer)} />
      {locked}
      <Button label={copy.saveUpdate} busy={isBusy} disabled={isUploading || isLocked} onPress={save} />
      {isNew(ticket) && (
        <Button kind="danger" label={copy.deleteTitle} disabled={isBusy || isUploading} onPress={on.onDelete} />
      )}
    </>
  );
}

const styles = StyleSheet.create({ text: { ...font.regular, fontSize: 14, lineHeight: 23 } });
