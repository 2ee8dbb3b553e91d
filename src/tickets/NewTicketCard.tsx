/*
 * Draws the form for a new ticket and sends it. The typed fields live in the state from
 * useNewTicket, together with the ticket list as it stood when the first attempt was made. A press
 * runs submit, which records that list before the request goes out and hands the answer to finish.
 * If the answer is lost, the current list is compared with the recorded one, and a ticket found
 * that way goes through the same finish.
 */
import { useState } from 'react';
import type { SupportAttachment, SupportTicket } from '@/business/support/ticket';
import { LONGEST } from '@/business/support/tickets.api';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { unlessForbidden } from '@/ui/commands/commandFailure';
import { useLateArrival } from '@/ui/commands/useLateArrival';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { TextField } from '@/ui/controls/TextField';
import { useI18n } from '@/ui/language/I18nProvider';
import { useSession } from '@/ui/reads/useSession';
import { blankQuestion, useNewTicket } from './newTicket';
import { SupportAttachments } from './SupportAttachments';
import { supportActionCopy } from './tickets.copy';
import { newTicketIn, useCreateSupportTicket, useSupportTickets } from './tickets.queries';
import { workspaceCopy } from './ticketWorkspace.copy';

export function NewTicketCard({ onCreated }: { onCreated: (ticket: SupportTicket) => void }) {
  const { language } = useI18n();
  const copy = workspaceCopy[language];
  const isCustomer = useSession('customer') !== null;
  const { data: tickets } = useSupportTickets();
  const { mutateAsync: create, isPending } = useCreateSupportTicket();
  const { attempt, outcome, setOutcome } = useOutcome(copy.create, unlessForbidden(supportActionCopy[language].failed));
  const [{ form, subject, description, files, known }, setTyped] = useNewTicket();
  const [isUploading, setIsUploading] = useState(false);

  // An edit clears the last outcome but leaves form and known alone, so an earlier attempt can
  // still be recognised.
  const change = (typed: { subject?: string; description?: string; files?: SupportAttachment[] }) => {
    setOutcome(undefined);
    setTyped((last) => ({ ...last, ...typed }));
  };

  async function submit() {
    // A repeated attempt keeps the list of the first one. A newer list could already hold the
    // ticket from that attempt, which would then count as known and never be found.
    const before = known ?? tickets;
    setTyped((last) => ({ ...last, known: before, isSent: true }));
    // Spreading false adds nothing, so a driver's request has no attachments key at all.
    const ticket = { subject, description, ...(isCustomer && { attachments: files }) };
    // Because finish runs inside the attempt, a failed request skips it and the form keeps its
    // text.
    await attempt(async () => finish(await create({ ticket, form, known: before })));
  }

  // The form is also cleared when there is no created ticket; the parent is just not told.
  function finish(created: SupportTicket | undefined) {
    // Text that was typed while the ticket was on its way is kept.
    setTyped((last) => (last.subject === subject && last.description === description ? blankQuestion() : last));
    if (created) onCreated(created);
  }

  // During a request the search is off, since the answer itself leads to finish. Without a
  // recorded list there is nothing to compare with.
  const arrived = known && !isPending ? newTicketIn(tickets, { subject, description }, known) : undefined;
  useLateArrival(arrived !== undefined, () => {
    setOutcome(undefined);
    finish(arrived);
  });

  return (
    <Card title={copy.newTicket}>
      <TextField
        label={copy.subject}
        value={subject}
        maxLength={LONGEST.subject}
        disabled={isPending}
        onChangeText={(text) => change({ subject: text })}
      />
      <TextField
        multiline
        label={copy.message}
        value={description}
        maxLength={LONGEST.description}
        disabled={isPending}
        onChangeText={(text) => change({ description: text })}
      />
      {isCustomer && (
        <SupportAttachments
          files={files}
          about={copy.newTicket}
          disabled={isPending}
          onBusyChange={setIsUploading}
          onChange={(changed) => change({ files: changed })}
        />
      )}
      <CommandOutcome outcome={outcome} isEdited={false} />
      <Button
        icon="send-outline"
        label={copy.create}
        disabled={isUploading || !subject.trim() || !description.trim()}
        onPress={submit}
      />
    </Card>
  );
}
