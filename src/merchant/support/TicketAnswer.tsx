import { useState } from 'react';
import { StyleSheet } from 'react-native';
import type { TicketFile } from '@/business/support/ticket';
import { TicketFiles } from '@/tickets/TicketFiles';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import type { Outcome } from '@/ui/commands/useOutcome';
import { Button } from '@/ui/controls/Button';
import { Text } from '@/ui/controls/Text';
import { TextField } from '@/ui/controls/TextField';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { supportCopy } from './merchantSupport.copy';
import { canUpdate, isNew, type MerchantTicket } from './merchantTickets';

/** What the store has typed and attached. All that it has not touched stays as the ticket has it. */
export type Answer = {
  ticketId: string;
  subject?: string;
  description?: string;
  relatedOrderId?: string;
  note: string;
  files: TicketFile[];
};

export const emptyAnswer = (ticketId = ''): Answer => ({ ticketId, note: '', files: [] });

export function isTouched({ ticketId: _, note, files, ...typed }: Answer): boolean {
  return note.trim() !== '' || files.length > 0 || Object.values(typed).some((value) => value !== undefined);
}

type TicketAnswerProps = {
  ticket: MerchantTicket;
  answer: Answer;
  onChange: (changed: Partial<Answer>) => void;
  isBusy: boolean;
  outcome: Outcome | undefined;
  onReadAgain: () => unknown;
  onSave: () => unknown;
  onDelete: () => unknown;
};

/** Corrects a new ticket, and answers when the support has asked for more. */
export function TicketAnswer({ ticket, answer, onChange, isBusy, outcome, ...on }: TicketAnswerProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = supportCopy[language];
  const [isUploading, setIsUploading] = useState(false);
  const isLocked = !canUpdate(ticket);
  const locked = isLocked && (
    <Text style={[styles.text, localeText(language), { color: theme.textSecondary }]}>{copy.updateLocked}</Text>
  );
  // What somebody was typing when the operator went on stays where it was.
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
        value={answer.subject ?? ticket.subject}
        onChangeText={(subject) => onChange({ subject })}
      />
      <TextField
        multiline
        label={copy.description}
        disabled={isBusy}
        value={answer.description ?? ticket.description}
        onChangeText={(description) => onChange({ description })}
      />
      <TextField
        optional
        label={copy.relatedOrder}
        disabled={isBusy}
        value={answer.relatedOrderId ?? ticket.relatedOrderId ?? ''}
        onChangeText={(relatedOrderId) => onChange({ relatedOrderId })}
      />
      <TextField
        multiline
        label={copy.updateNote}
        placeholder={copy.responsePlaceholder}
        disabled={isBusy}
        value={answer.note}
        onChangeText={(note) => onChange({ note })}
      />
      <TicketFiles
        key={ticket.id}
        ticketId={ticket.id}
        files={answer.files}
        onChange={(files) => onChange({ files })}
        disabled={isBusy}
        onBusyChange={setIsUploading}
      />
      <CommandOutcome outcome={outcome} isEdited={isTouched(answer)} onRetry={on.onReadAgain} />
      {locked}
      <Button label={copy.saveUpdate} busy={isBusy} disabled={isUploading || isLocked} onPress={on.onSave} />
      {isNew(ticket) && (
        <Button kind="danger" label={copy.deleteTitle} disabled={isBusy || isUploading} onPress={on.onDelete} />
      )}
    </>
  );
}

const styles = StyleSheet.create({ text: { ...font.regular, fontSize: 14, lineHeight: 23 } });
