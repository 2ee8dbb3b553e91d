import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import type { SupportAttachment, SupportTicketMessage } from '@/business/support/ticket';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { baseColors } from '@/ui/theme/palettes';
import { SupportAttachments } from './SupportAttachments';
import { TicketLine, WrittenText } from './TicketLine';
import { sourceTypeLabel } from './tickets.copy';

type TicketEntryProps = {
  title: string;
  text: string;
  at: string;
  files?: SupportAttachment[];
  /** Draws the entry as a step of a timeline. The last step is marked as the current one. */
  mark?: 'done' | 'current';
};

/** One message of a ticket's conversation. */
export function TicketEntry({ title, text, at, files = [], mark }: TicketEntryProps) {
  const { language } = useI18n();
  return (
    <View style={styles.entry}>
      {mark && (
        <Ionicons
          name={mark === 'done' ? 'checkmark-circle' : 'ellipse'}
          size={mark === 'done' ? 20 : 12}
          color={mark === 'done' ? baseColors.success : baseColors.info}
          style={styles.mark}
        />
      )}
      <View style={styles.texts}>
        <TicketLine quiet text={`${title} · ${formatDate(at, 'dayAndTime', language)}`} />
        {text !== '' && <WrittenText text={text} />}
        <SupportAttachments files={files} />
      </View>
    </View>
  );
}

/** The author's name, or the role when the message has no name. */
export function useAuthorOf() {
  const { language } = useI18n();
  return ({ authorName, authorRole }: SupportTicketMessage) =>
    authorName ? inOwnDirection(authorName) : sourceTypeLabel(authorRole, language);
}

const styles = StyleSheet.create({
  entry: { flexDirection: 'row', gap: 10 },
  mark: { width: 20, marginTop: 3, textAlign: 'center' },
  texts: { flex: 1, gap: 6 },
});
