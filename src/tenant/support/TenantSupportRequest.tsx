/*
 * Lets the operator write a request to the platform and send it. The draft holds the texts
 * together with an id and a start time, and these go out with the request, so a repeated attempt
 * carries the same id. Success closes the sheet, starts a new draft and hands the created ticket
 * to the parent.
 */
import { useState } from 'react';
import { z } from 'zod';
import { useFormDraft } from '@/core/formDraft';
import { serverNow } from '@/core/serverClock';
import { randomUuid } from '@/platform/randomId';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { unlessForbidden } from '@/ui/commands/commandFailure';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Button } from '@/ui/controls/Button';
import { Sheet } from '@/ui/controls/Sheet';
import { TextField } from '@/ui/controls/TextField';
import { useI18n } from '@/ui/language/I18nProvider';
import { platformRequestCopy } from './desk.copy';
import type { TenantSupportTicket } from './tickets';
import { useTenantSupportCreateTicket } from './tickets.queries';

/** `isSent` is true from the first attempt to send it: it may have arrived. */
const newForm = () => ({ form: randomUuid(), since: serverNow(), subject: '', description: '', isSent: false });

/**
 * A draft fits this only while `isSent` is false, so one that has been through an attempt does not
 * match, even if its texts are complete.
 */
const unsent = z.object({
  form: z.string(),
  since: z.number(),
  subject: z.string(),
  description: z.string(),
  isSent: z.literal(false),
});

/** The button and sheet for a new request to the platform. Typed text is kept until it has been sent. */
export function TenantSupportRequest({ onCreated }: { onCreated: (ticket: TenantSupportTicket) => unknown }) {
  const { language } = useI18n();
  const copy = platformRequestCopy[language];
  const { mutateAsync, isPending } = useTenantSupportCreateTicket();
  const { outcome, attempt } = useOutcome(copy.title, unlessForbidden(copy.failed));
  const [isOpen, setIsOpen] = useState(false);
  const [{ form, since, ...typed }, setForm] = useFormDraft('request to the platform', newForm, unsent);
  // Trimmed for sending and for the button, while the fields show the text as typed: '  Printers '
  // goes out as 'Printers', and a subject of spaces leaves the button disabled.
  const request = { subject: typed.subject.trim(), description: typed.description.trim() };
  // Editing keeps `form`, `since` and `isSent` as they are.
  const change = (changed: Partial<typeof request>) => setForm((last) => ({ ...last, ...changed }));

  const send = () => {
    // Marked before the request starts, because a failure does not prove that the server received
    // nothing.
    setForm((last) => ({ ...last, isSent: true }));
    return attempt(async () => {
      // If this throws, the lines below do not run: the sheet stays open with its texts, and the
      // next press sends the same `form` and `since`.
      const created = await mutateAsync({ request, form, since });
      setIsOpen(false);
      setForm(newForm);
      if (created) onCreated(created);
    });
  };

  return (
    <>
      <Button icon="help-buoy-outline" label={copy.title} onPress={() => setIsOpen(true)} />
      <Sheet
        visible={isOpen}
        title={copy.title}
        busy={isPending}
        onClose={() => setIsOpen(false)}
        footer={<Button label={copy.send} disabled={!request.subject || !request.description} onPress={send} />}
      >
        <TextField
          label={copy.subject}
          maxLength={200}
          disabled={isPending}
          value={typed.subject}
          onChangeText={(subject) => change({ subject })}
        />
        <TextField
          multiline
          label={copy.description}
          maxLength={10_000}
          disabled={isPending}
          value={typed.description}
          onChangeText={(description) => change({ description })}
        />
        <CommandOutcome outcome={outcome} isEdited={false} />
      </Sheet>
    </>
  );
}
