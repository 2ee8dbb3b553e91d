/*
 * Lays out a single ticket in full: its facts, then the description, files and conversation, and
 * last the final resolution. Everything is read from the `ticket` prop and nothing is fetched or
 * changed here, so the view is as fresh as the ticket it is given. Actions stay with the parent,
 * which passes them as children to be placed at the bottom of the card. The status badge is shared
 * with the ticket card, so both give a status the same color.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { displayFinancialReference } from '@/finance/financialReference';
import { SupportAttachments } from '@/tickets/SupportAttachments';
import { TicketEntry } from '@/tickets/TicketEntry';
import { TicketLine, WrittenText } from '@/tickets/TicketLine';
import { supportActionCopy } from '@/tickets/tickets.copy';
import { Card } from '@/ui/controls/Card';
import { Section } from '@/ui/controls/Section';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection, withWholeNumbers } from '@/ui/locale/locale';
import { useTheme } from '@/ui/theme/useTheme';
import { Fact, Facts } from '../kit/Fact';
import { tenantPresentation } from '../kit/tenantPresentation';
import { deskCopy, sourceLabels } from './desk.copy';
import { StatusBadge } from './TicketCard';
import { isWithPlatform, type TenantSupportTicket } from './tickets';

type TicketDetailProps = {
  /**
   * `notes` and `attachments` have to be arrays even when empty, because their length is read
   * without a check to decide on the "none yet" lines.
   */
  ticket: TenantSupportTicket;
  /** The buttons for the ticket. */
  children: ReactNode;
};

/** A ticket with its facts, files and conversation. */
export function TicketDetail({ ticket, children }: TicketDetailProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = deskCopy[language];
  // Shared by the description, every note and the resolution. The resolution puts its own style
  // after this array, and the later background color wins.
  const panel = [tenantPresentation.inset, styles.panel, { backgroundColor: theme.surfaceSecondary }];
  // The fallbacks differ on purpose of type: `??` puts a dash only for a null or undefined
  // reporter or store, while `||` also does so for an empty description. An empty
  // `resolutionNotes` hides its whole section instead. A note without an id is keyed by its
  // position, which identifies it only as long as the order of the notes stays the same.
  return (
    <Card
      title={withWholeNumbers(ticket.subject)}
      subtitle={inOwnDirection(displayFinancialReference(ticket.id))}
      action={<StatusBadge status={ticket.status} />}
    >
      {isWithPlatform(ticket) && <TicketLine text={copy.withPlatform} />}
      <Facts>
        <Fact label={copy.source} value={sourceLabels[language][ticket.sourceType]} />
        <Fact label={copy.reporter} value={ticket.reporter ?? '-'} />
        <Fact label={copy.store} value={ticket.store ?? '-'} />
        <Fact label={copy.created} value={formatDate(ticket.createdAt, 'dateAndTime', language)} />
        {ticket.relatedOrder && (
          <Fact
            wide
            selectable
            label={supportActionCopy[language].relatedOrder}
            value={inOwnDirection(ticket.relatedOrder)}
          />
        )}
      </Facts>
      <Section title={copy.problemContext}>
        <View style={panel}>
          <WrittenText text={ticket.description || '-'} />
        </View>
      </Section>
      <Section title={copy.attachments}>
        {ticket.attachments.length === 0 && <TicketLine quiet text={copy.noAttachments} />}
        <SupportAttachments files={ticket.attachments} />
      </Section>
      <Section title={copy.thread}>
        {ticket.notes.length === 0 && <TicketLine quiet text={copy.noNotes} />}
        {ticket.notes.map(({ id, authorName, createdAt, message, attachments }, index) => (
          <View key={id || index} style={panel}>
            <TicketEntry title={inOwnDirection(authorName)} text={message} at={createdAt} files={attachments} />
          </View>
        ))}
      </Section>
      {ticket.resolutionNotes !== '' && (
        <Section title={copy.finalResolution}>
          <View style={[panel, styles.resolution]}>
            <WrittenText text={ticket.resolutionNotes} />
          </View>
        </Section>
      )}
      {children}
    </Card>
  );
}

/**
 * The resolution tint is fixed and does not follow the theme; being mostly transparent, it takes
 * on the color of the card behind it.
 */
const styles = StyleSheet.create({
  panel: { gap: 6, padding: 14 },
  resolution: { backgroundColor: 'rgba(0, 212, 170, 0.12)' },
});
