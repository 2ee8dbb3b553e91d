/*
 * Draws one ticket as a pressable card and exports the status badge that the detail view shows as
 * well. The card keeps no state of its own: the ticket and its flags come in as props, and a press
 * hands the whole ticket back through a callback. Pressing the upper area shows the ticket, while
 * the buttons below start a review or, for a draft only, a deletion. Labels and colors are looked
 * up by language and theme on each render.
 */
import { StyleSheet, View } from 'react-native';
import type { SupportStatus } from '@/business/support/ticket';
import { displayFinancialReference } from '@/finance/financialReference';
import { supportActionCopy } from '@/tickets/tickets.copy';
import { Button } from '@/ui/controls/Button';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection, withWholeNumbers } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Badge } from '@/ui/widgets/Badge';
import { buttonRow, inButtonRow } from '@/ui/widgets/buttonRow';
import { tenantPresentation } from '../kit/tenantPresentation';
import { deskCopy, deskStatusLabels, sourceLabels } from './desk.copy';
import { isDraft, isWithPlatform, type TenantSupportTicket } from './tickets';

type TicketCardProps = {
  ticket: TenantSupportTicket;
  isShown: boolean;
  /**
   * Adds the unsent mark after the date, but only while the ticket is not the one shown. When
   * `isShown` is true the entry is false, `filter(Boolean)` drops it, and the date stands without
   * a trailing separator.
   */
  hasUnsentAnswer: boolean;
  /** A change is being saved, so no other ticket can be opened. */
  isBlocked: boolean;
  onShow: (ticket: TenantSupportTicket) => unknown;
  onReview: (ticket: TenantSupportTicket) => unknown;
  onDelete: (ticket: TenantSupportTicket) => unknown;
};

export function TicketCard({ ticket, isShown, hasUnsentAnswer, isBlocked, ...on }: TicketCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = deskCopy[language];
  const { id, subject, reporter, sourceType, status, createdAt } = ticket;
  const quiet = [styles.text, { color: theme.textSecondary }];
  // The appended `18` is a hexadecimal alpha of about 9 percent, so `theme.tint` has to be a
  // six-digit hex color: `#336699` becomes `#33669918`. A named or `rgb()` color would give an
  // invalid value here.
  const colors = isShown
    ? { borderColor: theme.tint, backgroundColor: `${theme.tint}18` }
    : { borderColor: theme.cardBorder, backgroundColor: theme.card };
  // Visible labels repeat from card to card, so the spoken one adds the subject: a ticket called
  // "Door" gives "Triage: Door" in English.
  const action = (label: string) => ({ label, spokenLabel: `${label}: ${subject}`, disabled: isBlocked });

  return (
    <View style={[tenantPresentation.inset, styles.card, colors]}>
      <ActionPressable
        label={`${subject} · ${deskStatusLabels[language][status]}`}
        aria-selected={isShown}
        disabled={isBlocked}
        onPress={() => on.onShow(ticket)}
        style={styles.about}
      >
        <View style={styles.head}>
          <Text numberOfLines={2} style={[styles.subject, { color: theme.text }]}>
            {withWholeNumbers(subject)}
          </Text>
          <StatusBadge status={status} />
        </View>
        <Text style={quiet}>{`${copy.reference}: ${inOwnDirection(displayFinancialReference(id))}`}</Text>
        <Text numberOfLines={1} style={quiet}>
          {`${copy.reporter}: ${reporter ? inOwnDirection(reporter) : sourceLabels[language][sourceType]}`}
        </Text>
        {isWithPlatform(ticket) && <Text style={quiet}>{copy.withPlatform}</Text>}
        <Text style={quiet}>
          {[
            formatDate(createdAt, 'dateAndTime', language),
            hasUnsentAnswer && !isShown && supportActionCopy[language].unsent,
          ]
            .filter(Boolean)
            .join(' · ')}
        </Text>
      </ActionPressable>
      <View style={buttonRow}>
        <Button kind="secondary" {...action(copy.edit)} onPress={() => on.onReview(ticket)} style={inButtonRow(2)} />
        {isDraft(ticket) && (
          <Button kind="danger" {...action(copy.delete)} onPress={() => on.onDelete(ticket)} style={inButtonRow(2)} />
        )}
      </View>
    </View>
  );
}

/**
 * RESOLVED and CLOSED win first and give `success`; of the rest, IN_PROGRESS gives `info` and
 * everything else, such as WAITING_CUSTOMER, falls through to `warning`. A status added later
 * therefore turns up as a warning unless it is named here.
 */
export function StatusBadge({ status }: { status: SupportStatus }) {
  const { language } = useI18n();
  const isOver = status === 'RESOLVED' || status === 'CLOSED';
  const underWay = status === 'IN_PROGRESS' ? 'info' : 'warning';
  return <Badge label={deskStatusLabels[language][status]} variant={isOver ? 'success' : underWay} />;
}

const styles = StyleSheet.create({
  card: { gap: 10, borderWidth: 1 },
  about: { gap: 2 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 10 },
  subject: { ...font.semibold, flex: 1, minWidth: 0, fontSize: 15, lineHeight: 24 },
  text: { ...font.regular, fontSize: 13, lineHeight: 21 },
});
