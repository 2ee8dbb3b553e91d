import { useState } from 'react';
import type { Ticket, TicketFile, TicketStatus } from '@/business/support/ticket';
import { isResolution, LONGEST } from '@/business/support/tickets.api';
import { isConflict } from '@/core/apiError';
import { CommandOutcome } from '@/ui/commands/CommandOutcome';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/controls/Card';
import { Chip, ChipRow } from '@/ui/controls/Chip';
import { TextField } from '@/ui/controls/TextField';
import { useI18n } from '@/ui/language/I18nProvider';
import { useSession } from '@/ui/reads/useSession';
import { TicketFiles } from './TicketFiles';
import { statusLabel, ticketActionCopy } from './tickets.copy';
import { useAnswerTicket } from './tickets.queries';
import { workspaceCopy } from './ticketWorkspace.copy';

const decisions = ['UNDER_REVIEW', 'IN_PROGRESS', 'RESOLVED'] as const satisfies TicketStatus[];

type Draft = { seen?: Ticket; text: string; files: TicketFile[]; status?: TicketStatus };
const blank: Draft = { text: '', files: [] };

/** An answer to one ticket. The support says with it how far the case is. */
export function TicketAnswerForm({ ticket, onBegin }: { ticket: Ticket; onBegin: () => void }) {
  const { language } = useI18n();
  const copy = workspaceCopy[language];
  const texts = ticketActionCopy[language];
  const isAgent = useSession('support') !== null;
  const { mutateAsync: answer, isPending } = useAnswerTicket(ticket.id);
  const { attempt, outcome, setOutcome } = useOutcome(copy.reply, (refusal) =>
    isConflict(refusal) ? texts.conflict : texts.failed,
  );
  const [draft, setDraft] = useState(blank);
  const [isUploading, setIsUploading] = useState(false);
  const { seen = ticket, text, files, status } = draft;
  const isOutdated = !isPending && seen.updatedAt !== ticket.updatedAt;
  const resolves = isAgent && isResolution(seen, status);
  const longest = resolves ? LONGEST.resolution : LONGEST.note;

  const change = (changed: Partial<Draft>) => {
    setOutcome(undefined);
    setDraft((last) => ({ ...last, seen: last.seen ?? ticket, ...changed }));
    onBegin();
  };
  const send = () =>
    attempt(async () => {
      await answer({ seen, answer: { message: text, attachments: files, status } });
      setDraft(blank);
    });

  return (
    <>
      {isAgent && (
        <ChipRow>
          {decisions.map((decision) => (
            <Chip
              key={decision}
              label={statusLabel(decision, language)}
              selected={decision === status}
              disabled={isPending}
              onPress={() => change({ status: decision === status ? undefined : decision })}
            />
          ))}
        </ChipRow>
      )}
      <TextField
        multiline
        label={resolves ? texts.resolutionHint : copy.composerHint}
        value={text}
        maxLength={longest}
        disabled={isPending}
        onChangeText={(typed) => change({ text: typed })}
      />
      <TicketFiles
        files={files}
        ticketId={ticket.id}
        disabled={isPending}
        onBusyChange={setIsUploading}
        onChange={(changed) => change({ files: changed })}
      />
      {isOutdated ? (
        <Card small title={texts.conflict}>
          <Button kind="secondary" label={texts.reviewLatest} onPress={() => change({ seen: ticket })} />
        </Card>
      ) : (
        <CommandOutcome outcome={outcome} isEdited={false} />
      )}
      <Button
        icon="send-outline"
        label={status ? texts.saveUpdate : copy.reply}
        disabled={isOutdated || isUploading || !text.trim() || text.trim().length > longest}
        onPress={send}
      />
    </>
  );
}
