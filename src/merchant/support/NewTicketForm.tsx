/*
 * Draws the form for a new support ticket and tidies what was typed before handing it over. The
 * form keeps no draft of its own: an edit leaves through onChange as a partial with one field, and
 * the new value returns in the ticket prop. On press, send trims the texts, stops with a message
 * if a required one is blank, and otherwise gives a cleaned copy to onSend inside attempt. While
 * isBusy is set, the inputs are disabled.
 */
import { ticketPriorities } from '@/business/support/ticket';
import { LONGEST } from '@/business/support/tickets.api';
import { priorityLabel } from '@/tickets/tickets.copy';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Labelled } from '@/ui/controls/Labelled';
import { TextField } from '@/ui/controls/TextField';
import { useI18n } from '@/ui/language/I18nProvider';
import { ChoiceChips } from '@/ui/widgets/ChoiceChips';
import { categoryLabels, supportCopy } from './merchantSupport.copy';
import { ticketCategories } from './merchantTickets';
import type { NewTicket } from './merchantTickets.api';

type NewTicketFormProps = {
  ticket: NewTicket;
  /**
   * Carries only the field that was edited, so the parent has to merge it into the ticket;
   * replacing the ticket with it would lose the other fields.
   */
  onChange: (changed: Partial<NewTicket>) => void;
  isBusy: boolean;
  onSend: (ticket: NewTicket) => Promise<unknown>;
};

export function NewTicketForm({ ticket, onChange, isBusy, onSend }: NewTicketFormProps) {
  const { language } = useI18n();
  const copy = supportCopy[language];
  const { attempt, outcome, setOutcome } = useOutcome(copy.submit);

  async function send() {
    const subject = ticket.subject.trim();
    const description = ticket.description.trim();
    // A subject of three spaces trims to '' and stops here, so onSend is not called and the typed
    // text stays as it was.
    if (!subject || !description) return setOutcome({ text: copy.missingFields, isDone: false });
    // An id that is absent, empty or only spaces becomes undefined, while " 42 " becomes "42".
    const relatedOrderId = ticket.relatedOrderId?.trim() || undefined;
    // The cleaned values must follow the spread, or the untrimmed ones from the ticket would
    // replace them.
    await attempt(() => onSend({ ...ticket, subject, description, relatedOrderId }));
  }

  return (
    <Card title={copy.create}>
      <TextField
        label={copy.subject}
        disabled={isBusy}
        value={ticket.subject}
        maxLength={LONGEST.subject}
        onChangeText={(subject) => onChange({ subject })}
      />
      <Labelled label={copy.category}>
        <ChoiceChips
          label={copy.category}
          choices={ticketCategories.map((key) => ({ key, label: categoryLabels[language][key] }))}
          chosen={ticket.category}
          disabled={isBusy}
          onChoose={(category) => onChange({ category })}
        />
      </Labelled>
      <Labelled label={copy.priority}>
        <ChoiceChips
          label={copy.priority}
          choices={ticketPriorities.map((key) => ({ key, label: priorityLabel(key, language) }))}
          chosen={ticket.priority}
          disabled={isBusy}
          onChoose={(priority) => onChange({ priority })}
        />
      </Labelled>
      <TextField
        optional
        label={copy.relatedOrder}
        disabled={isBusy}
        value={ticket.relatedOrderId ?? ''}
        onChangeText={(relatedOrderId) => onChange({ relatedOrderId })}
      />
      <TextField
        multiline
        label={copy.description}
        disabled={isBusy}
        value={ticket.description}
        maxLength={LONGEST.description}
        onChangeText={(description) => onChange({ description })}
      />
      <CommandOutcome outcome={outcome} isEdited={false} />
      <Button label={copy.submit} busy={isBusy} onPress={send} />
    </Card>
  );
}
