/*
 * Builds the support page: the ticket on view, the list below it and, except for the support role,
 * a card for a new ticket. Link parameters, presses on rows and newly created tickets all end up
 * in the `chosen` state, from which the id on view is derived. That id drives the detail query,
 * and the list entry stands in until the detail has data. Beginning an answer fixes the current
 * id, so that a reordered list cannot replace the ticket under the writer.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Ticket } from '@/business/support/ticket';
import { hasStatus } from '@/core/apiError';
import { Card } from '@/ui/controls/Card';
import { EmptyState } from '@/ui/controls/EmptyState';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection, localeText } from '@/ui/locale/locale';
import { Page } from '@/ui/page/Page';
import { Revealed } from '@/ui/page/Revealed';
import { ScopedProofOfDelivery } from '@/ui/proof/ScopedProofOfDelivery';
import { ReadView } from '@/ui/reads/ReadView';
import { useReadOnFocus } from '@/ui/reads/useReadOnFocus';
import { useSession } from '@/ui/reads/useSession';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { NewTicketCard } from './NewTicketCard';
import { TicketAnswerForm } from './TicketAnswerForm';
import { TicketFiles } from './TicketFiles';
import { priorityLabel, sourceTypeLabel, statusLabel, ticketActionCopy } from './tickets.copy';
import { useTicket, useTickets } from './tickets.queries';
import { workspaceCopy } from './ticketWorkspace.copy';

/** What somebody has asked the support, or what the support has been asked. */
export function TicketWorkspace() {
  const { language } = useI18n();
  const copy = workspaceCopy[language];
  const texts = ticketActionCopy[language];
  const role = useSession()?.role;
  const { ticketId = '', notificationId = '' } = useLocalSearchParams<{ ticketId: string; notificationId: string }>();
  // The notification is part of the link, so a second message about the same ticket counts as a
  // new one: "t1 n1" turns into "t1 n2".
  const link = `${ticketId.trim()} ${notificationId}`;
  /** Each press leads to the ticket, and so does each message about one. */
  const [chosen, setChosen] = useState({ link, id: ticketId.trim(), press: 0 });
  // Setting state while rendering makes React render again at once with the new ticket. The stored
  // link then equals the current one, which ends the repetition. An earlier choice and its press
  // count are dropped here.
  if (chosen.link !== link) setChosen({ link, id: ticketId.trim(), press: 0 });
  // Leaves `press` as it is, so the key of `Revealed` stays the same and the form in which the
  // user has begun to write is not mounted anew.
  const keep = (id: string) => setChosen((last) => ({ ...last, id }));

  const tickets = useTickets();
  // Without a choice, the first ticket of the list is on view and can change with each refetch.
  // While there is no list either, the id is empty and the detail section is left out.
  const id = chosen.id || tickets.data?.[0]?.id || '';
  const choose = (next: string) => {
    // Pressing the ticket on view changes nothing. The current link is stored along with the
    // choice, as otherwise the comparison above would undo it on the next render.
    if (next !== id) setChosen(({ press }) => ({ link, id: next, press: press + 1 }));
  };
  // A ticket that is on view only because it comes first in the list is not wrapped in `Revealed`.
  const isAskedFor = ticketId !== '' || chosen.press > 0;
  // The error is taken out of the read that `ReadView` gets, and only selects the failure title:
  // 403 and 404 give the text for an unavailable ticket.
  const { error, ...detail } = useTicket(id);
  useReadOnFocus(tickets.refetch);
  const shown = { ...detail, data: detail.data ?? tickets.data?.find((ticket) => ticket.id === id) };
  // With an empty id the second entry is just an empty string, which `Promise.all` accepts, so
  // only the list is read again.
  const refresh = () => Promise.all([tickets.refetch(), id && detail.refetch()]);

  return (
    <Page
      title={copy.title}
      subtitle={role === 'customer' || role === 'driver' ? copy[role] : undefined}
      icon="chatbubbles-outline"
      onRefresh={refresh}
    >
      {id !== '' && (
        <ReadView
          read={shown}
          failure={{ title: hasStatus(error, 403, 404) ? texts.unavailable : copy.loadFailed, retry: texts.retry }}
        >
          {(ticket) => {
            // The key gives each ticket its own instance, so local state of the answer form does
            // not pass from one ticket to the next.
            const detail = <TicketDetail key={ticket.id} ticket={ticket} onBegin={() => keep(ticket.id)} />;
            return isAskedFor ? <Revealed key={`${link} ${chosen.press}`}>{detail}</Revealed> : detail;
          }}
        </ReadView>
      )}
      <Card title={copy.queue}>
        <ReadView
          read={tickets}
          failure={{ title: copy.loadFailed, retry: texts.retry }}
          empty={<EmptyState icon="chatbubbles-outline" title={copy.noTickets} />}
        >
          {(all) =>
            all.map((ticket) => (
              <TicketRow key={ticket.id} ticket={ticket} isShown={ticket.id === id} onPress={() => choose(ticket.id)} />
            ))
          }
        </ReadView>
      </Card>
      {role !== 'support' && <NewTicketCard onCreated={(ticket) => choose(ticket.id)} />}
    </Page>
  );
}

type TicketRowProps = { ticket: Ticket; isShown: boolean; onPress: () => void };

function TicketRow({ ticket, isShown, onPress }: TicketRowProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { subject, sourceType, priority, status } = ticket;
  const facts = [
    statusLabel(status, language),
    sourceTypeLabel(sourceType, language),
    priorityLabel(priority, language),
  ].join(' · ');
  return (
    <ActionPressable
      label={`${subject}, ${facts}`}
      aria-selected={isShown}
      onPress={onPress}
      style={[styles.row, { borderColor: isShown ? theme.tint : theme.border }]}
    >
      <Line text={inOwnDirection(subject)} />
      <Line quiet text={facts} />
    </ActionPressable>
  );
}

function TicketDetail({ ticket, onBegin }: { ticket: Ticket; onBegin: () => void }) {
  const { language } = useI18n();
  const copy = workspaceCopy[language];
  const texts = ticketActionCopy[language];
  // Support can still answer a closed ticket, where others see a notice instead of the form. The
  // proof of delivery is for the others only.
  const isAgent = useSession('support') !== null;
  const { relatedOrderId, resolutionNotes, messages } = ticket;
  const timeOf = (moment: string) => formatDate(moment, 'dateAndTime', language);
  return (
    <Card title={inOwnDirection(ticket.subject)}>
      <Line text={ticket.description} />
      <Line quiet text={`${timeOf(ticket.createdAt)} · ${statusLabel(ticket.status, language)}`} />
      <TicketFiles files={ticket.attachments} />
      {relatedOrderId && <Line quiet text={`${texts.relatedOrder}: ${inOwnDirection(relatedOrderId)}`} />}
      {relatedOrderId && !isAgent && <ScopedProofOfDelivery orderId={relatedOrderId} />}
      {resolutionNotes && <Line text={`${texts.resolution}: ${inOwnDirection(resolutionNotes)}`} />}
      {messages.map(({ id, authorName, authorRole, message, createdAt, attachments }) => (
        <View key={id} style={styles.message}>
          <Line
            quiet
            text={`${inOwnDirection(authorName || sourceTypeLabel(authorRole, language))} · ${timeOf(createdAt)}`}
          />
          <Line text={message} />
          <TicketFiles files={attachments} />
        </View>
      ))}
      {ticket.status === 'CLOSED' && !isAgent ? (
        <Line quiet text={copy.replyUnavailable} />
      ) : (
        <TicketAnswerForm ticket={ticket} onBegin={onBegin} />
      )}
    </Card>
  );
}

function Line({ text, quiet = false }: { text: string; quiet?: boolean }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  // Later styles win: the language's text style can override the base font and line height, and
  // the colour comes last.
  return (
    <Text style={[styles.text, localeText(language), { color: quiet ? theme.textSecondary : theme.text }]}>{text}</Text>
  );
}

const styles = StyleSheet.create({
  row: { gap: 2, padding: 12, borderWidth: 1, borderRadius: 14 },
  message: { gap: 6 },
  text: { ...font.regular, fontSize: 15, lineHeight: 25 },
});
