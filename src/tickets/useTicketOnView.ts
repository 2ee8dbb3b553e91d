import { useLocalSearchParams } from 'expo-router';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { SupportAttachment, SupportStatus, SupportTicket } from '@/business/support/ticket';
import { hasStatus, isConflict } from '@/core/apiError';
import { useFormDraft } from '@/core/formDraft';
import { unlessForbidden } from '@/ui/commands/commandFailure';
import { useLateArrival } from '@/ui/commands/useLateArrival';
import { useOutcome } from '@/ui/commands/useOutcome';
import { useI18n } from '@/ui/language/I18nProvider';
import { useReadOnFocus } from '@/ui/reads/useReadOnFocus';
import { supportActionCopy } from './tickets.copy';
import { isAnswered, useReplySupportTicket, useSupportTicket, useSupportTickets } from './tickets.queries';

/** What somebody is writing about a ticket, and the ticket as they saw it when they began. */
export type Draft = {
  seen: SupportTicket;
  text: string;
  files: SupportAttachment[];
  status?: SupportStatus;
  /** As it stands here, it has gone out. Without an answer, the ticket may show later that it has arrived. */
  isSent?: boolean;
};

const isWritten = (draft: Draft | undefined) =>
  draft !== undefined && (draft.text.trim() !== '' || draft.files.length > 0);

const useDraft = (id: string) => useFormDraft<Draft | undefined>(`answer to ticket ${id}`, () => undefined);

/** Somebody has begun to answer the ticket, and has not sent it. */
export const useHasDraft = (id: string) => isWritten(useDraft(id)[0]);

const answerOf = ({ text, files, status }: Draft) => ({ message: text, attachments: files, status });

const oneText = (parameter: string | string[] | undefined) => (typeof parameter === 'string' ? parameter.trim() : '');

/**
 * The tickets of whoever is signed in, the one on view, and the answer to it. A ticket stays on view until the person
 * turns to another one, or a message leads there. What is half written waits with its ticket.
 */
export function useTicketOnView(answerTitle: string) {
  const { language } = useI18n();
  const { ticketId, notificationId } = useLocalSearchParams<{ ticketId?: string; notificationId?: string }>();
  const linked = oneText(ticketId);
  /** Each press leads to the ticket, also one on the ticket that is shown. */
  const [{ id, press }, setChosen] = useState({ id: linked, press: 0 });
  const [draft, setDraft] = useDraft(id);
  const [isUploading, setIsUploading] = useState(false);

  const tickets = useSupportTickets();
  const first = tickets.data?.[0]?.id;
  if (id === '' && first) setChosen({ id: first, press });
  const detail = useSupportTicket(id);
  useReadOnFocus(tickets.refetch);
  useReadOnFocus(detail.refetch, id !== '');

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
      // Whoever has come back meanwhile may have written on.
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
    /** This account may not see it, or it is gone. */
    isUnavailable: hasStatus(detail.error, 403, 404),
    turnTo,
    /** Begins anew with the first one. */
    showFirst: () => turnTo(first ?? ''),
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
    /** It has changed since the person began to write. */
    isOutdated: (ticket: SupportTicket) => !isPending && isWritten(draft) && draft?.seen.updatedAt !== ticket.updatedAt,
    send,
    outcome,
    isPending,
    isUploading,
    setIsUploading,
  };
}

export type TicketOnView = ReturnType<typeof useTicketOnView>;
