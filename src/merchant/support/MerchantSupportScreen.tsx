/*
 * Lets a store ask its operator for help and follow its tickets, on four tabs. What is on view is
 * local state, while the new ticket and the unsent answers are drafts kept by their own hooks.
 * Each answer remembers the version of the ticket it was begun on, and saving sends that version
 * along so that a change by somebody else is noticed. Requests are awaited here, and a draft is
 * cleared only after its request has succeeded. A failed request leaves the typed text in place.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { hasStatus, isConflict } from '@/core/apiError';
import { useFormDraft } from '@/core/formDraft';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { Chip, ChipRow } from '@/ui/controls/Chip';
import { EmptyState } from '@/ui/controls/EmptyState';
import { premiumAlert, premiumToast } from '@/ui/dialogs/premiumDialog';
import { errorText } from '@/ui/dialogs/safeMessage';
import { useI18n } from '@/ui/language/I18nProvider';
import { Page } from '@/ui/page/Page';
import { SubjectContext } from '@/ui/page/pressGuard';
import { ScrollIntoView } from '@/ui/page/ScrollIntoView';
import { ReadNotice, ReadView } from '@/ui/reads/ReadView';
import { RefreshButton } from '@/ui/widgets/RefreshButton';
import { useMerchantResponsive } from '../workspace/merchantFrame';
import { MerchantTicketCard } from './MerchantTicketCard';
import { supportCopy } from './merchantSupport.copy';
import type { MerchantSupportTicket } from './merchantTickets';
import type { NewTicket, TicketUpdate } from './merchantTickets.api';
import {
  useCreateMerchantTicket,
  useDeleteMerchantTicket,
  useMerchantTicket,
  useMerchantTickets,
  useUpdateMerchantTicket,
} from './merchantTickets.queries';
import { NewTicketForm } from './NewTicketForm';
import { newForm, useNewTicketDraft } from './newTicketDraft';
import { Guidance, SupportOverview } from './SupportOverview';
import { type Answer, emptyAnswer, isTouched, TicketAnswer } from './TicketAnswer';
import { TicketThread } from './TicketThread';

/**
 * Sets the order of the chips. Each id is also the key of its label in the copy and a value that
 * `tab` may have in the address.
 */
const tabs = ['home', 'create', 'tickets', 'help'] as const;

const noAnswers = (): Record<string, Answer> => ({});

/** The version of the ticket that an answer is about. */
const seenIn = (answer: Answer | undefined, latest: MerchantSupportTicket) =>
  (answer && isTouched(answer) && answer.seen) || latest;

/**
 * Tab and ticket share one state, so that both can change in one step. An empty `shownId` means
 * that no ticket is chosen.
 */
type Visited = {
  tab: (typeof tabs)[number];
  shownId: string;
  /** Counts the presses on tickets: each one scrolls to the ticket, also when it is already on view. */
  press: number;
};

/** Window width from which list and ticket stand side by side, each as wide as a phone. */
const ROOM_FOR_TWO = 720;

/** The support screen of a store: overview, new ticket, its tickets and help. */
export function MerchantSupportScreen() {
  const { language } = useI18n();
  const copy = supportCopy[language];
  const hasColumns = useMerchantResponsive().contentWidth >= ROOM_FOR_TWO;
  // Both only set the first view. A ticket id wins over `tab`, and an unknown tab falls back to
  // `home`: `?tab=help` opens help, `?tab=help&ticketId=5` opens the tickets.
  const { ticketId, tab: asked } = useLocalSearchParams<{ ticketId?: string; tab?: string }>();

  const tickets = useMerchantTickets();
  const { mutateAsync: create, isPending: isCreating } = useCreateMerchantTicket();
  const update = useUpdateMerchantTicket();
  const remove = useDeleteMerchantTicket();
  const tellFailure = useFailureDialog();

  const { operator, keepOperator, draft, change: setForm } = useNewTicketDraft();
  const { form, ticket: typed } = draft;
  /** Unsent answers by ticket id. */
  const [answers, setAnswers] = useFormDraft('answers to the operator', noAnswers);
  const [{ tab, shownId, press }, setView] = useState<Visited>({
    tab: ticketId ? 'tickets' : (tabs.find((one) => one === asked) ?? 'home'),
    shownId: ticketId ?? '',
    press: 0,
  });
  const openTab = (opened: Visited['tab']) => setView((last) => ({ ...last, tab: opened }));

  const detail = useMerchantTicket(shownId);
  // The entry from the list stands in until the ticket itself has been read.
  const shown = detail.data ?? tickets.data?.find(({ id }) => id === shownId);
  const isBusy = update.isPending || remove.isPending;

  // With no ticket chosen, the second entry is just the empty string, and only the list is read
  // again.
  const refresh = () => Promise.all([tickets.refetch(), shownId && detail.refetch()]);
  // Merges a change into the answer of one ticket. The first change stores the version on view as
  // `seen`, and later ones keep it even if a newer version has been read since. Each change also
  // clears `sent` unless it sets it itself, which is how `save` can tell that something was typed
  // after sending.
  const write = (ticket: MerchantSupportTicket, changed: Partial<Answer>) =>
    setAnswers(({ [ticket.id]: answer = emptyAnswer, ...others }) => ({
      ...others,
      [ticket.id]: { ...answer, seen: seenIn(answer, ticket), sent: undefined, ...changed },
    }));
  const forget = (id: string) => setAnswers(({ [id]: _, ...others }) => others);

  // Clears the form only after `create` has succeeded. If it throws, the text stays for another
  // attempt, marked as sent once already. `create` also receives the tickets known so far.
  async function send(ticket: NewTicket) {
    setForm((last) => ({ ...last, isSent: true }));
    const created = await create({ ticket, form, operator, known: tickets.data });
    setForm(newForm);
    // Lets go of the operator that the first change to the form had fixed.
    keepOperator(undefined);
    premiumToast(copy.createSuccess);
    // The new ticket opens only if the user is still on the tab of the form.
    setView((last) =>
      created && last.tab === 'create' ? { tab: 'tickets', shownId: created.id, press: last.press + 1 } : last,
    );
  }

  // Sends the changes of an answer. Afterwards an answer that still carries `sent` is dropped as
  // done. One that was changed in the meantime has lost that mark, so it stays, but without
  // `seen`, because the save has made that version outdated.
  async function save(ticket: MerchantSupportTicket, changed: TicketUpdate) {
    // This may be older than `ticket`. If typing began on version 1 and a refresh brought version
    // 2, version 1 is sent and the server can refuse it.
    const seen = seenIn(answers[ticket.id], ticket);
    write(ticket, { sent: changed });
    try {
      await update.mutateAsync({ seen, update: changed });
    } catch (error) {
      // Unties the answer from the outdated version. The next save then goes by the ticket on
      // view, so the user's second press can succeed. The error is thrown on, so the caller still
      // learns of the failure.
      if (isConflict(error)) write(ticket, { seen: undefined });
      throw error;
    }
    // Text that was typed while the answer was on its way is kept.
    setAnswers(({ [ticket.id]: answer, ...others }) =>
      answer && !answer.sent ? { ...others, [ticket.id]: { ...answer, seen: undefined } } : others,
    );
  }

  // `seen` is the version on view when the dialog opens. A newer one that arrives while the dialog
  // is open does not replace it.
  function askToDelete(seen: MerchantSupportTicket) {
    premiumAlert(
      copy.deleteTitle,
      copy.deleteBody,
      [
        { text: copy.cancel, style: 'cancel' },
        {
          text: copy.deleteTitle,
          style: 'destructive',
          onPress: async () => {
            try {
              await remove.mutateAsync(seen);
              // The user may have opened another ticket during the request, and that one stays
              // open.
              setView((last) => (last.shownId === seen.id ? { ...last, shownId: '' } : last));
              forget(seen.id);
              premiumToast(copy.deleteDone);
            } catch (error) {
              // Reports the failure here instead of throwing. The ticket stays chosen and its
              // unsent answer is kept, as both are given up only after the deletion.
              tellFailure(copy.deleteTitle, error, { refused: copy.deleteError, detail: seen.subject });
            }
          },
        },
      ],
      { detail: seen.subject },
    );
  }

  const list = (
    <ReadView
      read={tickets}
      failure={{ title: copy.loadError, body: errorText(tickets.error, language) }}
      empty={<EmptyState icon="help-buoy-outline" title={copy.empty} />}
    >
      {(all) =>
        all.map((ticket) => (
          <SubjectContext key={ticket.id} value={ticket.id}>
            <MerchantTicketCard
              ticket={ticket}
              isShown={ticket.id === shownId}
              hasUnsentAnswer={isTouched(answers[ticket.id] ?? emptyAnswer)}
              onShow={() => setView({ tab, shownId: ticket.id, press: press + 1 })}
            />
          </SubjectContext>
        ))
      }
    </ReadView>
  );

  // If the server denies the ticket or no longer has it, the entry that the list may still hold
  // must not be shown in its place.
  const isGone = hasStatus(detail.error, 403, 404);
  // A hint to choose a ticket makes sense only if there are some. With none, the list shows its
  // own empty state and this side stays blank.
  const hasChoice = (tickets.data?.length ?? 0) > 0;
  const thread =
    shownId === '' || isGone ? (
      (isGone || hasChoice) && <EmptyState icon="chatbubbles-outline" title={isGone ? copy.gone : copy.noSelection} />
    ) : (
      <ReadView
        read={{ ...detail, data: shown }}
        failure={{ title: copy.ticketError, body: errorText(detail.error, language) }}
      >
        {(ticket) => (
          <ScrollIntoView key={`${ticket.id} ${press}`}>
            <SubjectContext value={ticket.id}>
              <TicketThread ticket={ticket}>
                <TicketAnswer
                  ticket={ticket}
                  answer={answers[ticket.id] ?? emptyAnswer}
                  onChange={(changed) => write(ticket, changed)}
                  isBusy={isBusy}
                  onSave={(changed) => save(ticket, changed)}
                  onSaved={() => forget(ticket.id)}
                  onDelete={() => askToDelete(ticket)}
                />
              </TicketThread>
            </SubjectContext>
          </ScrollIntoView>
        )}
      </ReadView>
    );

  return (
    <Page
      title={copy.title}
      subtitle={copy.subtitle}
      width={tab === 'tickets' ? 'wide' : 'column'}
      actions={<RefreshButton label={copy.refresh} onPress={refresh} />}
      onRefresh={refresh}
    >
      <ChipRow>
        {tabs.map((id) => (
          <Chip key={id} role="tab" label={copy[id]} selected={id === tab} onPress={() => openTab(id)} />
        ))}
      </ChipRow>
      {tab === 'home' && (
        <>
          <ReadNotice read={{ ...tickets, data: tickets.data ?? [] }} failure={{ title: copy.loadError }} />
          <SupportOverview
            tickets={tickets.data}
            onCreate={() => openTab('create')}
            onTickets={() => openTab('tickets')}
          />
        </>
      )}
      {tab === 'create' && (
        <NewTicketForm
          ticket={typed}
          onChange={(changed) => {
            // Ties the draft to the operator for whom it is being written, so that it does not
            // turn up under another one after a switch.
            keepOperator(operator);
            setForm((last) => ({ ...last, ticket: { ...last.ticket, ...changed } }));
          }}
          isBusy={isCreating}
          onSend={send}
        />
      )}
      {tab === 'tickets' && (
        <View style={[styles.parts, hasColumns && styles.columns]}>
          <View style={[styles.list, hasColumns && styles.column]}>{list}</View>
          <View style={hasColumns && styles.column}>{thread}</View>
        </View>
      )}
      {tab === 'help' && <Guidance />}
    </Page>
  );
}

/**
 * `minWidth: 0` lets a column become narrower than its content, so a long text cannot push the
 * other column aside.
 */
const styles = StyleSheet.create({
  parts: { gap: 16 },
  columns: { flexDirection: 'row', alignItems: 'flex-start' },
  column: { flex: 1, minWidth: 0 },
  list: { gap: 12 },
});
