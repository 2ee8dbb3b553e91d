import { useLocalSearchParams } from 'expo-router';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { SupportAttachment, SupportStatus, SupportTicket } from '@/business/support/ticket';
import { hasStatus, isConflict } from '@/core/apiError';
import { useFormDraft } from '@/core/formDraft';
import { unlessForbidden } from '@/ui/commands/commandFailure';
import { useLateArrival } from '@/ui/commands/useLateArrival';
import { useOutcome } from '@/ui/commands/useOutcome';
import { useI18n } from '@/ui/language/I18nProvider';
import { supportActionCopy } from './tickets.copy';
import { isAnswered, useReplySupportTicket, useSupportTicket, useSupportTickets } from './tickets.queries';

/** An unsent answer, with the ticket as it was when the user began to write. */
export type Draft = {
  seen: SupportTicket;
  text: string;
  files: SupportAttachment[];
  status?: SupportStatus;
  /**
   * The answer was sent as it is here. If the server's reply was lost, a later read of the ticket shows whether it
   * arrived.
   */
  isSent?: boolean;
};

const isWritten = (draft: Draft | undefined) =>
  draft !== undefined && (draft.text.trim() !== '' || draft.files.length > 0);

const useDraft = (id: string) => useFormDraft<Draft | undefined>(`answer to ticket ${id}`, () => undefined);

/** Whether the user has begun an answer to the ticket and not sent it. */
export const useHasDraft = (id: string) => isWritten(useDraft(id)[0]);

const answerOf = ({ text, files, status }: Draft) => ({ message: text, attachments: files, status });

const oneText = (parameter: string | string[] | undefined) => (typeof parameter === 'string' ? parameter.trim() : '');

/**
 * State of a support screen: the ticket list, the ticket on view and the answer to it. The ticket stays on view until the
 * user chooses another one or a notification opens one. Each ticket keeps its own unsent answer.
 */
export function useTicketOnView(answerTitle: string) {
  const { language } = useI18n();
  const { ticketId, notificationId } = useLocalSearchParams<{ ticketId?: string; notificationId?: string }>();
  const linked = oneText(ticketId);
  /** Counts the presses on tickets: each one scrolls to the ticket, also when it is already on view. */
  const [{ id, press }, setChosen] = useState({ id: linked, press: 0 });
  const [kept, setDraft] = useDraft(id);
  const [isUploading, setIsUploading] = useState(false);

  const tickets = useSupportTickets();
  const first = tickets.data?.[0]?.id;
  if (id === '' && first) setChosen({ id: first, press });
  const detail = useSupportTicket(id);
  // The list, from which a quick user begins, may hold less of the same version than the ticket itself.
  const seen = detail.data?.updatedAt === kept?.seen.updatedAt ? detail.data : undefined;
  const draft = kept && seen ? { ...kept, seen } : kept;

  const { mutateAsync: answer, isPending } = useReplySupportTicket(id);
  const { attempt, outcome, setOutcome } = useOutcome(
    answerTitle,
    (refusal) =>
      isConflict(refusal)
        ? supportActionCopy[language].conflict
        : unlessForbidden(supportActionCopy[language].failed)(refusal),
    draft?.seen.subject,
  );
  const isBusy = isPending || isUploading;

  function turnTo(next: string) {
    setChosen((last) => ({ id: next, press: last.press + 1 }));
    if (next !== id) setOutcome(undefined);
  }

  const link = `${linked} ${oneText(notificationId)}`;
  const followed = useRef('');
  const follow = useEffectEvent((next: string) => {
    if (followed.current === next) return;
    followed.current = next;
    if (linked) turnTo(linked);
  });
  useEffect(() => {
    if (!isBusy) follow(link);
  }, [link, isBusy]);

  async function send() {
    if (!draft) return;
    setDraft(() => ({ ...draft, isSent: true }));
    await attempt(async () => {
      await answer({ seen: draft.seen, answer: answerOf(draft) });
      // Text that was typed while the answer was on its way is kept.
      setDraft((last) => (last?.isSent ? undefined : last));
    });
  }

  const hasArrived =
    draft?.isSent === true && !isPending && !!detail.data && isAnswered(detail.data, draft.seen, answerOf(draft));
  useLateArrival(hasArrived, () => {
    setDraft(() => undefined);
    setOutcome(undefined);
  });

  return {
    tickets,
    id,
    press,
    detail: { ...detail, data: detail.data ?? tickets.data?.find((ticket) => ticket.id === id) },
    /** The server says that the ticket is gone or belongs to somebody else. */
    isUnavailable: hasStatus(detail.error, 403, 404),
    /** Shows another ticket, and without an id the first one of the list. */
    turnTo,
    refresh: () => Promise.all([tickets.refetch(), id && detail.refetch()]),
    draft,
    change: (ticket: SupportTicket, changed: Partial<Draft>) => {
      setOutcome(undefined);
      setDraft((last) => ({
        text: '',
        files: [],
        status: last?.status,
        ...(last && isWritten(last) ? last : { seen: ticket }),
        isSent: false,
        ...changed,
      }));
    },
    cancel: () => {
      setOutcome(undefined);
      setDraft(() => undefined);
    },
    isWriting: isWritten(draft),
    /** The ticket has changed since the user began to write. */
    isOutdated: (ticket: SupportTicket) => !isPending && isWritten(draft) && draft?.seen.updatedAt !== ticket.updatedAt,
    send,
    outcome,
    isPending,
    isUploading,
    setIsUploading,
  };
}

export type TicketOnView = ReturnType<typeof useTicketOnView>;
