/*
 * Draws a row of small cards of equal width, one for each count, coloured by the theme and with
 * figures written for the chosen language. It holds no state: what it shows follows from its
 * props, the theme and the language.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';

/**
 * The label is also the React key of its card, so two counts in one row must not share a label.
 */
type Count = { icon: IconName; color: string; count: number; label: string };

/** Figures side by side above a list, each with an icon and a label. */
export function CountRow({ counts }: { counts: Count[] }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  // Each card is one element to a screen reader, so that the figure and its label are read
  // together.
  return (
    <View style={styles.row}>
      {counts.map(({ icon, color, count, label }) => (
        <View
          key={label}
          accessible
          style={[styles.count, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}
        >
          <View style={styles.figure}>
            <Ionicons name={icon} size={18} color={color} />
            <Text style={[styles.number, { color: theme.text }]}>{formatCount(count, language)}</Text>
          </View>
          <Text numberOfLines={2} style={[styles.label, { color: theme.textSecondary }]}>
            {label}
          </Text>
        </View>
      ))}
    </View>
  );
}

/**
 * Tabular digits keep a number from shifting sideways as it changes.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: spacing.sm },
  count: {
    flex: 1,
    alignItems: 'center',
    paddingHorizontal: 2,
    paddingVertical: spacing.xs,
    borderWidth: 1,
    borderRadius: borderRadius.md,
  },
  figure: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  number: { ...font.bold, fontSize: 18, lineHeight: 27, fontVariant: ['tabular-nums'] },
  label: { ...font.medium, fontSize: 11, lineHeight: 17, textAlign: 'center' },
});
