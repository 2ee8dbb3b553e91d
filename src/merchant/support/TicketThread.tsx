/*
 * Lays out one ticket for reading: the description and its files, a panel of properties, the
 * notes, and the resolution if there is one. TicketThread only reads the ticket it is given;
 * whatever acts on it comes in as children and is drawn last, inside the same card. Panel gives
 * the inner sections a common frame and heading. Codes for category, priority and author role are
 * turned into labels in the current language on the way.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SupportAttachments } from '@/tickets/SupportAttachments';
import { TicketEntry } from '@/tickets/TicketEntry';
import { TicketLine, WrittenText } from '@/tickets/TicketLine';
import { priorityLabel, supportActionCopy } from '@/tickets/tickets.copy';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection, withWholeNumbers } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { MerchantTicketBadge } from './MerchantTicketCard';
import { authorLabel, categoryLabels, supportCopy } from './merchantSupport.copy';
import type { MerchantSupportTicket } from './merchantTickets';

/** A store's ticket with its conversation. */
export function TicketThread({ ticket, children }: { ticket: MerchantSupportTicket; children: ReactNode }) {
  const { language } = useI18n();
  const copy = supportCopy[language];
  const { subject, category, status, priority, createdAt, updatedAt, relatedOrderId, resolutionNotes, notes } = ticket;
  // An empty result from formatDate becomes '-', so that the label before it is not left without a
  // value.
  const dated = (at: string) => formatDate(at, 'dateAndTime', language) || '-';
  // Notes appear in the order in which the ticket holds them, without sorting. A note's id can be
  // an empty string, so the key falls back to its index; otherwise two such notes would share a
  // key. The note's createdAt is renamed to at, which keeps it apart from the ticket's own date.
  return (
    <Card
      title={withWholeNumbers(subject)}
      subtitle={categoryLabels[language][category]}
      action={<MerchantTicketBadge status={status} size="md" />}
    >
      <WrittenText text={ticket.description} />
      <SupportAttachments files={ticket.attachments} />
      <Panel title={copy.properties}>
        <TicketLine text={`${copy.priority}: ${priorityLabel(priority, language)}`} />
        <TicketLine text={`${copy.created}: ${dated(createdAt)}`} />
        <TicketLine text={`${copy.updated}: ${dated(updatedAt)}`} />
        {relatedOrderId && <TicketLine text={`${copy.relatedOrder}: ${inOwnDirection(relatedOrderId)}`} />}
      </Panel>
      <Panel title={copy.timeline}>
        {notes.length === 0 && <TicketLine quiet text={copy.noNotes} />}
        {notes.map(({ id, authorRole, createdAt: at, message, attachments }, index) => (
          <TicketEntry
            key={id || index}
            title={authorLabel(authorRole, language)}
            text={message}
            at={at}
            files={attachments}
          />
        ))}
      </Panel>
      {resolutionNotes && (
        <Panel title={supportActionCopy[language].resolution}>
          <WrittenText text={resolutionNotes} />
        </Panel>
      )}
      {children}
    </Card>
  );
}

/**
 * Callers pass conditional lines as children, and one that evaluates to false or undefined takes
 * no space. The heading role lets screen readers announce the title as a heading.
 */
function Panel({ title, children }: { title: string; children: ReactNode }) {
  const { theme } = useTheme();
  return (
    <View style={[styles.panel, { backgroundColor: theme.surfaceSecondary }]}>
      <Text role="heading" style={[styles.heading, { color: theme.text }]}>
        {title}
      </Text>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { gap: 8, padding: 14, borderRadius: 18 },
  heading: { ...font.semibold, fontSize: 14, lineHeight: 23 },
});
