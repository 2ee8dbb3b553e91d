/*
 * Draws the small pill-shaped link that a section passes as its action. It only shows the label
 * and calls onPress, so the caller decides where the link leads.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { localeArrow } from '@/ui/locale/locale';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { useHomeLook } from './homeLook';

/** Link at the end of a section's title, to the full list of what the section shows in part. */
export function HomeSectionAction({ label, onPress }: { label: string; onPress: () => void }) {
  // The colours come from theme here, not from palette as in the section's own heading. The
  // language is needed for the arrow alone, which has to point the way the text reads.
  const { language, theme } = useHomeLook();
  return (
    <ActionPressable
      label={label}
      onPress={onPress}
      style={[styles.action, { backgroundColor: theme.card, borderColor: theme.border }]}
      pressedStyle={{ backgroundColor: theme.surfaceSecondary }}
    >
      <Text numberOfLines={1} style={[styles.label, { color: theme.tint }]}>
        {label}
      </Text>
      <Ionicons name={localeArrow(language)} size={16} color={theme.tint} />
    </ActionPressable>
  );
}

/**
 * The row has no width of its own: the pill is as wide as its label, the arrow and the padding.
 */
const styles = StyleSheet.create({
  action: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: spacing.md,
    borderWidth: 1,
    borderRadius: borderRadius.full,
  },
  label: { ...font.bold, fontSize: 13, lineHeight: 21 },
});
