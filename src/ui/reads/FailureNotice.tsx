/*
 * Draws one row with an icon, a message and a retry button in the colours of the theme. It holds
 * no state and does not know what failed: whoever draws it decides when it appears and what the
 * button does. The alert role and the live region let a screen reader announce it without moving
 * the focus.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Text } from '../controls/Text';
import { borderRadius, spacing } from '../theme/commerceTokens';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { ActionPressable } from '../widgets/ActionPressable';

/**
 * Also the contract for a `Notice` that replaces this one in `ReadView`. `onRetry` may return
 * anything, such as the promise of a refetch.
 */
export type FailureNoticeProps = { title: string; retry: string; onRetry: () => unknown };

/** A notice above content that could not be read again, with a retry button. */
export function FailureNotice({ title, retry, onRetry }: FailureNoticeProps) {
  const { theme } = useTheme();
  return (
    <View
      role="alert"
      accessibilityLiveRegion="polite"
      style={[styles.row, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}
    >
      <Ionicons name="cloud-offline-outline" size={20} color={theme.textSecondary} />
      <Text style={[styles.title, { color: theme.text }]}>{title}</Text>
      <ActionPressable label={retry} onPress={onRetry} style={styles.retry} blockedStyle={styles.busy}>
        <Text style={[styles.caption, { color: theme.tint }]}>{retry}</Text>
      </ActionPressable>
    </View>
  );
}

/**
 * The automatic margin pushes the button to the far end of its line, also when it has wrapped
 * below the title.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: spacing.sm,
    paddingStart: spacing.lg,
    paddingEnd: spacing.sm,
    paddingVertical: spacing.xs,
    borderWidth: 1,
    borderRadius: borderRadius.lg,
  },
  // Next to a long button label, the title takes a line of its own.
  title: {
    ...font.medium,
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 150,
    paddingVertical: spacing.sm,
    fontSize: 14,
    lineHeight: 22,
  },
  retry: { marginStart: 'auto', justifyContent: 'center', paddingHorizontal: spacing.sm },
  busy: { opacity: 0.5 },
  caption: { ...font.semibold, fontSize: 14, lineHeight: 22 },
});
