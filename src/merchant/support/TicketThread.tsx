import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { TicketFiles } from '@/tickets/TicketFiles';
import { priorityLabel, ticketActionCopy } from '@/tickets/tickets.copy';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection, localeText } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { MerchantTicketBadge } from './MerchantTicketCard';
import { authorLabel, categoryLabels, supportCopy } from './merchantSupport.copy';
import type { MerchantTicket } from './merchantTickets';

/** What the store has asked, and all that was answered. */
export function TicketThread({ ticket, children }: { ticket: MerchantTicket; children: ReactNode }) {
  const { language } = useI18n();
  const copy = supportCopy[language];
  const { subject, category, status, priority, createdAt, updatedAt, relatedOrderId, resolutionNotes, notes } = ticket;
  const dated = (at: string) => formatDate(at, 'dateAndTime', language) || '-';
  return (
    <Card
      title={subject}
      subtitle={categoryLabels[language][category]}
      action={<MerchantTicketBadge status={status} size="md" />}
    >
      <Line text={inOwnDirection(ticket.description)} />
      <TicketFiles files={ticket.attachments} />
      <Panel title={copy.properties}>
        <Line text={`${copy.priority}: ${priorityLabel(priority, language)}`} />
        <Line text={`${copy.created}: ${dated(createdAt)}`} />
        <Line text={`${copy.updated}: ${dated(updatedAt)}`} />
        {relatedOrderId && <Line text={`${copy.relatedOrder}: ${inOwnDirection(relatedOrderId)}`} />}
      </Panel>
      <Panel title={copy.timeline}>
        {notes.length === 0 && <Line quiet text={copy.noNotes} />}
        {notes.map(({ id, authorRole, createdAt: at, message, attachments }, index) => (
          <View key={id || index} style={styles.note}>
            <Line quiet text={`${authorLabel(authorRole, language)} · ${dated(at)}`} />
            {message !== '' && <Line text={inOwnDirection(message)} />}
            <TicketFiles files={attachments} />
          </View>
        ))}
      </Panel>
      {resolutionNotes && (
        <Panel title={ticketActionCopy[language].resolution}>
          <Line text={inOwnDirection(resolutionNotes)} />
        </Panel>
      )}
      {children}
    </Card>
  );
}

function Panel({ title, children }: { title: string; children: ReactNode }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <View style={[styles.panel, { backgroundColor: theme.surfaceSecondary }]}>
      <Text role="heading" style={[styles.heading, localeText(language), { color: theme.text }]}>
        {title}
      </Text>
      {children}
    </View>
  );
}

function Line({ text, quiet = false }: { text: string; quiet?: boolean }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const color = quiet ? theme.textSecondary : theme.text;
  return <Text style={[styles.text, localeText(language), { color }]}>{text}</Text>;
}

const styles = StyleSheet.create({
  panel: { gap: 8, padding: 14, borderRadius: 18 },
  heading: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  note: { gap: 4 },
  text: { ...font.regular, fontSize: 14, lineHeight: 23 },
});
