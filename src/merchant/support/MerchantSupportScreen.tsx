import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { hasStatus, isConflict } from '@/core/apiError';
import { randomUuid } from '@/platform/randomId';
import { ticketActionCopy } from '@/tickets/tickets.copy';
import { useFailureDialog } from '@/ui/commands/useFailureDialog';
import { useOutcome } from '@/ui/commands/useOutcome';
import { Chip, ChipRow } from '@/ui/controls/Chip';
import { EmptyState } from '@/ui/controls/EmptyState';
import { confirmDiscard } from '@/ui/dialogs/confirmDiscard';
import { premiumAlert, premiumToast } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { SubjectContext } from '@/ui/page/ground';
import { Page } from '@/ui/page/Page';
import { Revealed } from '@/ui/page/Revealed';
import { ReadView } from '@/ui/reads/ReadView';
import { useReadOnFocus } from '@/ui/reads/useReadOnFocus';
import { RefreshButton } from '@/ui/widgets/RefreshButton';
import { useMerchantResponsive } from '../workspace/merchantFrame';
import { MerchantTicketCard } from './MerchantTicketCard';
import { supportCopy } from './merchantSupport.copy';
import type { MerchantTicket } from './merchantTickets';
import type { NewTicket } from './merchantTickets.api';
import {
  findCreated,
  useCreateMerchantTicket,
  useDeleteMerchantTicket,
  useMerchantTicket,
  useMerchantTickets,
  useUpdateMerchantTicket,
} from './merchantTickets.queries';
import { NewTicketForm } from './NewTicketForm';
import { Guidance, SupportOverview } from './SupportOverview';
import { emptyAnswer, isTouched, TicketAnswer } from './TicketAnswer';
import { TicketThread } from './TicketThread';

const tabs = ['home', 'create', 'tickets', 'help'] as const;

const newForm = () => ({
  form: randomUuid(),
  ticket: { subject: '', description: '', category: 'CATALOG', priority: 'medium' } as NewTicket,
});

/** Beside each other, list and ticket each have the width of a phone. */
const ROOM_FOR_TWO = 720;

/** Where a store asks its operator for help, and answers when he asks back. */
export function MerchantSupportScreen() {
  const { language } = useI18n();
  const copy = supportCopy[language];
  const hasColumns = useMerchantResponsive().contentWidth >= ROOM_FOR_TWO;
  const { ticketId } = useLocalSearchParams<{ ticketId?: string }>();

  const tickets = useMerchantTickets();
  useReadOnFocus(tickets.refetch);
  const { mutateAsync: create, isPending: isCreating } = useCreateMerchantTicket();
  const update = useUpdateMerchantTicket();
  const remove = useDeleteMerchantTicket();
  const tellFailure = useFailureDialog();
  const creation = useOutcome(copy.createError);
  const saving = useOutcome(copy.updateError, (refusal) =>
    isConflict(refusal) ? ticketActionCopy[language].conflict : undefined,
  );

  const [tab, setTab] = useState<(typeof tabs)[number]>(ticketId ? 'tickets' : 'home');
  const [{ form, ticket: typed }, setForm] = useState(newForm);
  /** Each press leads to the ticket, also one on the ticket that is shown. */
  const [shownId, setShownId] = useState({ id: ticketId ?? '', press: 0 });
  const [answer, setAnswer] = useState(emptyAnswer(ticketId));

  const detail = useMerchantTicket(shownId.id);
  useReadOnFocus(detail.refetch);
  const shown = detail.data ?? tickets.data?.find(({ id }) => id === shownId.id);
  const isBusy = update.isPending || remove.isPending;

  const refresh = () => Promise.all([tickets.refetch(), shownId.id && detail.refetch()]);

  function show(id: string) {
    setShownId(({ press }) => ({ id, press: press + 1 }));
    if (id !== answer.ticketId) {
      setAnswer(emptyAnswer(id));
      saving.setOutcome(undefined);
    }
    setTab('tickets');
  }

  function turnTo({ id }: MerchantTicket) {
    if (id !== answer.ticketId && isTouched(answer)) confirmDiscard(language, () => show(id));
    else show(id);
  }

  async function send() {
    const subject = typed.subject.trim();
    const description = typed.description.trim();
    if (!subject || !description) return creation.setOutcome({ text: copy.missingFields, isDone: false });
    const ticket = { ...typed, subject, description, relatedOrderId: typed.relatedOrderId?.trim() || undefined };
    await creation.attempt(async () => {
      const created = findCreated(await create({ ticket, form }), ticket);
      setForm(newForm());
      premiumToast(copy.createSuccess);
      if (created) show(created.id);
    });
  }

  async function save(seen: MerchantTicket) {
    const subject = (answer.subject ?? seen.subject).trim();
    const description = (answer.description ?? seen.description).trim();
    if (!subject || !description) return saving.setOutcome({ text: copy.missingFields, isDone: false });
    const changed = {
      ...{ subject, description },
      relatedOrderId: (answer.relatedOrderId ?? seen.relatedOrderId)?.trim() || undefined,
      updateNote: answer.note.trim() || undefined,
      noteAttachments: answer.files.length > 0 ? answer.files : undefined,
    };
    await saving.attempt(async () => {
      await update.mutateAsync({ seen, update: changed });
      setAnswer((last) => (last.ticketId === seen.id ? emptyAnswer(seen.id) : last));
    }, copy.updateSuccess);
  }

  function askToDelete(seen: MerchantTicket) {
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
              setShownId(({ press }) => ({ id: '', press }));
              setAnswer(emptyAnswer());
              premiumToast(copy.deleteDone);
            } catch (error) {
              tellFailure(copy.deleteError, error, { detail: seen.subject });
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
      failure={{ title: copy.loadError, body: tickets.error?.message }}
      empty={<EmptyState icon="help-buoy-outline" title={copy.empty} />}
    >
      {(all) =>
        all.map((ticket) => (
          <SubjectContext key={ticket.id} value={ticket.id}>
            <MerchantTicketCard
              ticket={ticket}
              isShown={ticket.id === shownId.id}
              isBlocked={isBusy}
              onShow={() => turnTo(ticket)}
            />
          </SubjectContext>
        ))
      }
    </ReadView>
  );

  const isGone = hasStatus(detail.error, 403, 404);
  const thread =
    shownId.id === '' || isGone ? (
      <EmptyState icon="chatbubbles-outline" title={isGone ? copy.gone : copy.noSelection} />
    ) : (
      <ReadView read={{ ...detail, data: shown }} failure={{ title: copy.ticketError, body: detail.error?.message }}>
        {(ticket) => (
          <Revealed key={`${ticket.id} ${shownId.press}`}>
            <SubjectContext value={ticket.id}>
              <TicketThread ticket={ticket}>
                <TicketAnswer
                  ticket={ticket}
                  answer={answer}
                  onChange={(changed) => setAnswer((last) => ({ ...last, ...changed }))}
                  isBusy={isBusy}
                  outcome={saving.outcome}
                  onReadAgain={detail.refetch}
                  onSave={() => save(ticket)}
                  onDelete={() => askToDelete(ticket)}
                />
              </TicketThread>
            </SubjectContext>
          </Revealed>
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
          <Chip key={id} role="tab" label={copy[id]} selected={id === tab} onPress={() => setTab(id)} />
        ))}
      </ChipRow>
      {tab === 'home' && (
        <SupportOverview tickets={tickets.data} onCreate={() => setTab('create')} onTickets={() => setTab('tickets')} />
      )}
      {tab === 'create' && (
        <NewTicketForm
          ticket={typed}
          onChange={(changed) => setForm((last) => ({ ...last, ticket: { ...last.ticket, ...changed } }))}
          isBusy={isCreating}
          outcome={creation.outcome}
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

const styles = StyleSheet.create({
  parts: { gap: 16 },
  columns: { flexDirection: 'row', alignItems: 'flex-start' },
  column: { flex: 1, minWidth: 0 },
  list: { gap: 12 },
});
