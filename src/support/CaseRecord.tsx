/*
 * Draws one support case for reading, split into a head with the question and a record with
 * everything around it. Both parts get the whole ticket from their parent and change nothing in
 * it. They are separate so that the parent can scroll to the head, and mount it anew, without
 * touching the record.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { type ComponentRef, useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import type { SupportTicket } from '@/business/support/ticket';
import { screenReader } from '@/platform/screenReader';
import { SupportAttachments } from '@/tickets/SupportAttachments';
import { SupportGeographyContext } from '@/tickets/SupportGeographyContext';
import { TicketEntry, useAuthorOf } from '@/tickets/TicketEntry';
import { TicketLine, WrittenText } from '@/tickets/TicketLine';
import { TicketBadge } from '@/tickets/TicketRow';
import { priorityLabel, sourceTypeLabel, statusLabel, supportActionCopy } from '@/tickets/tickets.copy';
import { Card } from '@/ui/controls/Card';
import type { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection, withWholeNumbers } from '@/ui/locale/locale';
import { useTheme } from '@/ui/theme/useTheme';
import { caseCopy } from './supportCase.copy';

/**
 * The question itself. With `takesFocus`, a screen reader continues here after a case was chosen in the list, which
 * stands further down on a phone.
 */
export function CaseHead({ ticket, takesFocus }: { ticket: SupportTicket; takesFocus: boolean }) {
  // Card puts this ref on its title, which gives the screen reader a place to continue from.
  const title = useRef<ComponentRef<typeof Text>>(null);
  // The title exists only after the first render, so focus moves in an effect. It runs on mount
  // and when `takesFocus` changes. If one case is chosen after another, `takesFocus` stays true,
  // and the effect runs again only because the screen mounts the head under a new key.
  useEffect(() => {
    if (takesFocus && title.current) screenReader.focus(title.current);
  }, [takesFocus]);
  return (
    <Card
      titleRef={title}
      title={inOwnDirection(withWholeNumbers(ticket.subject))}
      action={<TicketBadge status={ticket.status} />}
    >
      <WrittenText text={ticket.description} />
      <SupportAttachments files={ticket.attachments} />
    </Card>
  );
}

/** Everything else about the case: its state, order, location and conversation. */
export function CaseRecord({ ticket }: { ticket: SupportTicket }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = caseCopy[language];
  const texts = supportActionCopy[language];
  // A hook returns the function that names an author, because hooks cannot be called inside the
  // loop over the messages.
  const authorOf = useAuthorOf();
  // Without a related order, both the location and the order card are left out, so no location is
  // asked for. The resolution card likewise needs its text. The timeline starts with the
  // description as an entry that is done, then lists the messages in the order of the array. Only
  // the last message is marked as current: of three, indexes 0 and 1 are done and 2 is current.
  // Without messages, no entry is current.
  const { status, relatedOrderId, resolutionNotes, messages } = ticket;
  const dated = (at: string) => formatDate(at, 'dayAndTime', language);
  return (
    <>
      <Card
        small
        title={copy.scoped}
        subtitle={copy.scopedBody}
        action={<Ionicons name="shield-checkmark-outline" size={22} color={theme.tint} />}
      />
      <Card title={copy.context}>
        <View style={styles.cells}>
          <Cell label={copy.source} value={sourceTypeLabel(ticket.sourceType, language)} />
          <Cell label={copy.priority} value={priorityLabel(ticket.priority, language)} />
          <Cell label={copy.status} value={statusLabel(status, language)} />
        </View>
        <View>
          <TicketLine text={`${copy.opened}: ${dated(ticket.createdAt)}`} />
          <TicketLine text={`${copy.updated}: ${dated(ticket.updatedAt)}`} />
        </View>
      </Card>
      {relatedOrderId && (
        <>
          <SupportGeographyContext ticketId={ticket.id} />
          <Card small title={texts.relatedOrder}>
            <TicketLine copyable text={relatedOrderId} />
          </Card>
        </>
      )}
      {resolutionNotes && (
        <Card title={texts.resolution}>
          <WrittenText text={resolutionNotes} />
        </Card>
      )}
      <Card title={copy.timeline}>
        <TicketEntry mark="done" title={copy.received} text={ticket.description} at={ticket.createdAt} />
        {messages.map((message, index) => (
          <TicketEntry
            key={message.id}
            mark={index < messages.length - 1 ? 'done' : 'current'}
            title={authorOf(message)}
            text={message.message}
            at={message.createdAt}
            files={message.attachments}
          />
        ))}
      </Card>
    </>
  );
}

/**
 * One fact about the case, with its label above the value.
 */
function Cell({ label, value }: { label: string; value: string }) {
  const { theme } = useTheme();
  return (
    <View style={[styles.cell, { backgroundColor: theme.surfaceSecondary }]}>
      <TicketLine quiet text={label} />
      <TicketLine text={value} />
    </View>
  );
}

/**
 * Cells grow to fill their row and wrap when it is too narrow. Three of them need at least 3 × 90
 * + 2 × 8 = 286, so on less than that the last one moves to a second line.
 */
const styles = StyleSheet.create({
  cells: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  cell: { flexGrow: 1, minWidth: 90, padding: 10, borderRadius: 14 },
});
