/*
 * Draws one ticket as a pressable row with its subject, a second line and a status badge. The
 * second line comes from the caller, and a stored draft for the ticket can add a remark to it.
 * That line and the status also go into the row's spoken label, so what is read aloud matches what
 * is seen.
 */
import { StyleSheet, View } from 'react-native';
import type { SupportStatus, SupportTicket } from '@/business/support/ticket';
import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection, withWholeNumbers } from '@/ui/locale/locale';
import { SubjectContext } from '@/ui/page/pressGuard';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Badge } from '@/ui/widgets/Badge';
import { TicketLine } from './TicketLine';
import { statusLabel, supportActionCopy } from './tickets.copy';
import { useHasDraft } from './useTicketOnView';

type TicketRowProps = {
  ticket: SupportTicket;
  /** A second line that tells tickets with the same subject apart. */
  about: string;
  isShown: boolean;
  disabled: boolean;
  onPress: () => unknown;
};

export function TicketRow({ ticket: { id, subject, status }, isShown, disabled, onPress, ...row }: TicketRowProps) {
  const { language } = useI18n();
  const hasUnsentAnswer = useHasDraft(id);
  // The remark is left out for the ticket on view. Elsewhere a second line of "Soup" becomes "Soup
  // · Your answer is not sent yet" in English.
  const about = hasUnsentAnswer && !isShown ? `${row.about} · ${supportActionCopy[language].unsent}` : row.about;
  const { theme } = useTheme();
  const colors = isShown
    ? { borderColor: theme.tint, backgroundColor: `${theme.tint}18` }
    : { borderColor: theme.border };
  return (
    <SubjectContext value={id}>
      <ActionPressable
        label={`${subject}, ${about}, ${statusLabel(status, language)}`}
        aria-selected={isShown}
        disabled={disabled}
        onPress={onPress}
        style={[styles.row, colors]}
      >
        <View style={styles.texts}>
          <TicketLine text={inOwnDirection(withWholeNumbers(subject))} />
          <TicketLine quiet text={about} />
        </View>
        <TicketBadge status={status} />
      </ActionPressable>
    </SubjectContext>
  );
}

export function TicketBadge({ status }: { status: SupportStatus }) {
  const { language } = useI18n();
  const isOver = status === 'RESOLVED' || status === 'CLOSED';
  // Used only while the case is not over: NEW and each WAITING_ status give `warning`, while
  // CLOSED gives `success` whatever this holds.
  const underWay = status === 'IN_PROGRESS' ? 'info' : 'warning';
  return <Badge label={statusLabel(status, language)} variant={isOver ? 'success' : underWay} />;
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: 10, padding: 12, borderWidth: 1, borderRadius: 14 },
  texts: { flex: 1, gap: 2 },
});
