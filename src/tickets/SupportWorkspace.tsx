/*
 * Puts together the support screen: the form for a new ticket, the list of tickets, and the ticket
 * on view with its conversation. The shared state comes from useTicketOnView: which ticket is
 * shown, its read, and the answer being written. Rows and newly created tickets change the view
 * through turnTo, and the read that follows fills TicketDetail. The same shown object is passed on
 * to the answer form, so the list knows when an answer or a file is on its way.
 */
import type { SupportTicket } from '@/business/support/ticket';
import { LONGEST } from '@/business/support/tickets.api';
import { Card } from '@/ui/controls/Card';
import { EmptyState } from '@/ui/controls/EmptyState';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection, withWholeNumbers } from '@/ui/locale/locale';
import { Page } from '@/ui/page/Page';
import { ScrollIntoView } from '@/ui/page/ScrollIntoView';
import { ScopedProofOfDelivery } from '@/ui/proof/ScopedProofOfDelivery';
import { ReadView } from '@/ui/reads/ReadView';
import { useSession } from '@/ui/reads/useSession';
import { HomeThemeControl } from '@/ui/widgets/HomeThemeControl';
import { UserAvatar } from '@/ui/widgets/UserAvatar';
import { NewTicketCard } from './NewTicketCard';
import { SupportAttachments } from './SupportAttachments';
import { SupportGeographyContext } from './SupportGeographyContext';
import { TicketAnswerForm } from './TicketAnswerForm';
import { TicketEntry, useAuthorOf } from './TicketEntry';
import { TicketLine, WrittenText } from './TicketLine';
import { TicketRow } from './TicketRow';
import { categoryLabel, priorityLabel, sourceTypeLabel, statusLabel, supportActionCopy } from './tickets.copy';
import { workspaceCopy } from './ticketWorkspace.copy';
import { UnavailableTicket } from './UnavailableTicket';
import { type TicketOnView, useTicketOnView } from './useTicketOnView';

/** The support screen of customers and drivers: their tickets, a form for a new one, and the conversation. */
export function SupportWorkspace() {
  const { language } = useI18n();
  const copy = workspaceCopy[language];
  const texts = supportActionCopy[language];
  // One screen serves both roles: without a customer session, the texts are those for drivers.
  const isCustomer = useSession('customer') !== null;
  // The rows are disabled while an answer is being sent or a file uploaded, so the user cannot
  // turn to another ticket halfway.
  const shown = useTicketOnView(copy.reply);
  const { tickets, id, press, detail, isUnavailable } = shown;

  // An unavailable ticket gets its own notice instead of the general failure. The key gives each
  // ticket a fresh TicketDetail, so state held inside it does not pass to the next ticket.
  const ticket = isUnavailable ? (
    <UnavailableTicket onRetry={detail.refetch} />
  ) : (
    <ReadView read={detail} failure={{ title: copy.loadFailed, retry: texts.retry }}>
      {(read) => <TicketDetail key={read.id} ticket={read} shown={shown} />}
    </ReadView>
  );
  // A change of this state scrolls the ticket into view again, so that a failure is seen, too.
  const stage = detail.data ? 'read' : detail.isError ? 'failed' : 'on its way';

  // A created ticket takes over the view only if no answer is being written; otherwise the ticket
  // with the unfinished answer stays. An empty id means that no ticket is chosen, and nothing is
  // drawn below the list. While press is 0 the ticket appears without scrolling. After that, a
  // move from "1 on its way" to "1 read" changes the key, so ScrollIntoView is mounted anew.
  return (
    <Page
      title={copy.title}
      subtitle={isCustomer ? copy.customer : copy.driver}
      icon="chatbubbles-outline"
      actions={isCustomer && <UserAvatar size={48} />}
      onRefresh={shown.refresh}
    >
      {isCustomer && <HomeThemeControl compact />}
      <NewTicketCard onCreated={(ticket) => !shown.isWriting && shown.turnTo(ticket.id)} />
      <Card title={copy.queue}>
        <ReadView
          read={tickets}
          failure={{ title: copy.loadFailed, retry: texts.retry }}
          empty={<EmptyState icon="chatbubbles-outline" title={copy.noTickets} />}
        >
          {(all) =>
            all.map((ticket) => (
              <TicketRow
                key={ticket.id}
                ticket={ticket}
                about={[sourceTypeLabel(ticket.sourceType, language), priorityLabel(ticket.priority, language)].join(
                  ' · ',
                )}
                isShown={ticket.id === id}
                disabled={shown.isPending || shown.isUploading}
                onPress={() => shown.turnTo(ticket.id)}
              />
            ))
          }
        </ReadView>
      </Card>
      {id !== '' && (press > 0 ? <ScrollIntoView key={`${press} ${stage}`}>{ticket}</ScrollIntoView> : ticket)}
    </Page>
  );
}

/**
 * The ticket's own files are passed without onChange, so they can be opened but not added to or
 * removed. The location and the proof of delivery are mounted only for a ticket with an order, as
 * they have nothing to look up without one.
 */
function TicketDetail({ ticket, shown }: { ticket: SupportTicket; shown: TicketOnView }) {
  const { language } = useI18n();
  const copy = workspaceCopy[language];
  // A hook, so it is called once here; the function it returns is a plain one and can be used
  // inside the loop over the messages.
  const authorOf = useAuthorOf();
  const { category, relatedOrderId, resolutionNotes, status } = ticket;
  // Serves as both flag and text: undefined means that the ticket still takes answers.
  const closed = status === 'CLOSED' ? copy.replyUnavailable : undefined;
  // A closed ticket ends with the line saying so. If an answer was being written when it closed,
  // the form stays instead and receives closed, which locks it but keeps the typed text in view.
  return (
    <Card title={inOwnDirection(withWholeNumbers(ticket.subject))}>
      <WrittenText text={ticket.description} />
      <TicketLine
        quiet
        text={`${formatDate(ticket.createdAt, 'dateAndTime', language)} · ${statusLabel(status, language)}`}
      />
      {category && <TicketLine quiet text={categoryLabel(category, language)} />}
      <SupportAttachments files={ticket.attachments} />
      {relatedOrderId && <SupportGeographyContext ticketId={ticket.id} />}
      {relatedOrderId && <ScopedProofOfDelivery orderId={relatedOrderId} />}
      {resolutionNotes && (
        <>
          <TicketLine quiet text={supportActionCopy[language].resolution} />
          <WrittenText text={resolutionNotes} />
        </>
      )}
      {ticket.messages.map((message) => (
        <TicketEntry
          key={message.id}
          title={authorOf(message)}
          text={message.message}
          at={message.createdAt}
          files={message.attachments}
        />
      ))}
      {closed && !shown.isWriting ? (
        <TicketLine quiet text={closed} />
      ) : (
        <TicketAnswerForm
          ticket={ticket}
          shown={shown}
          label={copy.composerHint}
          longest={LONGEST.note}
          action={copy.reply}
          closed={closed}
        />
      )}
    </Card>
  );
}
