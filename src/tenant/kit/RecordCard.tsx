/*
 * Draws one entry of a list as a card that is pressable as a whole: texts and badges on one side,
 * a chevron on the other. The parent passes finished texts, and `onPress` decides what opens; the
 * card keeps no state. Screen readers get one label for the card, put together from the title and
 * the badges unless the parent passes its own.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { useLook } from '@/ui/controls/look';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { isOneWord, localeChevron } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Badge, type BadgeProps } from '@/ui/widgets/Badge';

type RecordCardProps = {
  title: string;
  /** Phone number or email address of the person or store. */
  contact: string;
  /**
   * The label of a badge is also its React key, so two badges of one card must not have the same
   * label.
   */
  badges?: BadgeProps[];
  /**
   * Each line is its own React key, so the lines of one card must differ from each other.
   */
  lines?: string[];
  /** Label for screen readers, where several cards have the same title. */
  spokenLabel?: string;
  onPress: () => unknown;
};

/** Card of a person, store or application in a list, which opens its details. */
export function RecordCard({ title, contact, badges = [], lines = [], spokenLabel, onPress }: RecordCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { card } = useLook();
  const quiet = [styles.text, { color: theme.textSecondary }];
  // The title "Sara" with the badges "Active" and "Open" is spoken as "Sara · Active · Open". The
  // contact and the lines are not part of that label, so cards that differ only there need
  // `spokenLabel`.
  return (
    <ActionPressable
      label={spokenLabel ?? [title, ...badges.map(({ label }) => label)].join(' · ')}
      onPress={onPress}
      style={[card.frame, styles.card]}
    >
      <View style={styles.texts}>
        <Text style={[styles.title, { color: theme.text }]}>{title}</Text>
        <Text fits={isOneWord(contact)} style={quiet}>
          {contact}
        </Text>
        {badges.length > 0 && (
          <View style={styles.badges}>
            {badges.map((badge) => (
              <Badge key={badge.label} size="md" {...badge} />
            ))}
          </View>
        )}
        {lines.map((line) => (
          <Text key={line} style={quiet}>
            {line}
          </Text>
        ))}
      </View>
      <Ionicons name={localeChevron(language)} size={18} color={theme.textTertiary} />
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', borderWidth: 1 },
  texts: { flex: 1, gap: 4 },
  title: { ...font.bold, fontSize: 16, lineHeight: 26 },
  text: { ...font.regular, fontSize: 13, lineHeight: 22 },
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: 6, paddingVertical: 4 },
});
