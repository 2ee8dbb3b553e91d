/*
 * Draws one ticket in the list as a card that can be pressed, and the badge for its status, which
 * can also be used without the card. The card keeps no state: its owner says whether it is open
 * and whether an answer is waiting, and reacts to the press.
 */
import { StyleSheet, View } from 'react-native';
import { priorityLabel, supportActionCopy } from '@/tickets/tickets.copy';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { withWholeNumbers } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Badge, type BadgeProps } from '@/ui/widgets/Badge';
import { merchantAccent } from '../workspace/merchantColors';
import { categoryLabels, merchantStatusLabel, supportCopy } from './merchantSupport.copy';
import { type MerchantSupportTicket, tenantRequestedMoreInfo } from './merchantTickets';

/**
 * `isShown` marks the card whose ticket is open. It also hides the note about an unsent answer,
 * which is meant for tickets that are not open.
 */
type MerchantTicketCardProps = {
  ticket: MerchantSupportTicket;
  isShown: boolean;
  hasUnsentAnswer: boolean;
  onShow: () => unknown;
};

export function MerchantTicketCard({ ticket, isShown, hasUnsentAnswer, onShow }: MerchantTicketCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const copy = supportCopy[language];
  const { subject, category, priority, status, updatedAt } = ticket;
  const quiet = [styles.text, { color: theme.textSecondary }];
  // The label joins subject and status, as in `Printer · New`, so the two can be told without
  // seeing the badge. An update time that yields no text appears as a dash.
  return (
    <ActionPressable
      label={`${subject} · ${merchantStatusLabel(status, language)}`}
      aria-selected={isShown}
      onPress={onShow}
      style={[styles.card, { backgroundColor: theme.card, borderColor: isShown ? merchantAccent : theme.cardBorder }]}
    >
      <View style={styles.head}>
        <Text numberOfLines={2} style={[styles.subject, { color: theme.text }]}>
          {withWholeNumbers(subject)}
        </Text>
        <MerchantTicketBadge status={status} />
      </View>
      {tenantRequestedMoreInfo(ticket) && (
        <Text style={[styles.asked, { color: merchantAccent }]}>{copy.requestedInfo}</Text>
      )}
      <Text style={quiet}>{`${categoryLabels[language][category]} · ${priorityLabel(priority, language)}`}</Text>
      {hasUnsentAnswer && !isShown && <Text style={quiet}>{supportActionCopy[language].unsent}</Text>}
      <Text style={quiet}>{`${copy.updated}: ${formatDate(updatedAt, 'dateAndTime', language) || '-'}`}</Text>
    </ActionPressable>
  );
}

/**
 * Statuses that are not listed, such as NEW, get the `warning` variant. The keys are plain
 * strings, so a status unknown here still gets a badge.
 */
const variants: Record<string, BadgeProps['variant']> = {
  RESOLVED: 'success',
  CLOSED: 'success',
  UNDER_REVIEW: 'info',
  IN_PROGRESS: 'info',
};

/**
 * Takes the bare status instead of a ticket, and leaves the size to the default of `Badge` if none
 * is given.
 */
export function MerchantTicketBadge({ status, size }: { status: string; size?: BadgeProps['size'] }) {
  const { language } = useI18n();
  return <Badge label={merchantStatusLabel(status, language)} variant={variants[status] ?? 'warning'} size={size} />;
}

/**
 * `flex: 1` with `minWidth: 0` gives the subject the width that the badge leaves over and lets it
 * wrap there, up to the two lines it is allowed.
 */
const styles = StyleSheet.create({
  card: { gap: 4, padding: 16, borderWidth: 1, borderRadius: 20 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 10 },
  subject: { ...font.semibold, flex: 1, minWidth: 0, fontSize: 15, lineHeight: 24 },
  asked: { ...font.semibold, fontSize: 13, lineHeight: 21 },
  text: { ...font.regular, fontSize: 13, lineHeight: 21 },
});
