/*
 * Draws the card in which a signed-out form stands and the row that tells of a failure. The card
 * passes its children through FieldOrder and knows nothing of what they send. The screen that
 * holds the failure decides when the row is mounted, usually as the last child of the card.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { LiveRegion } from '@/ui/controls/LiveRegion';
import { Text } from '@/ui/controls/Text';
import { FieldOrder } from '@/ui/input/fieldOrder';
import { borderRadius, fontSize, shadows, spacing } from '@/ui/theme/baseTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';

/** Holds the fields, the button and the failure of a signed-out form. */
export function AuthForm({ children }: { children: ReactNode }) {
  const { theme, isDark } = useTheme();
  // In the dark theme the shadow entry becomes false, which a React Native style array skips, so
  // the border alone sets the card off.
  return (
    <View style={[styles.card, !isDark && shadows.md, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
      <FieldOrder>{children}</FieldOrder>
    </View>
  );
}

/**
 * Has no empty state: callers mount it only while there is a message.
 */
export function AuthFailure({ message }: { message: string }) {
  const { colors } = useTheme();
  return (
    <LiveRegion role="alert" style={styles.failure}>
      <Ionicons name="alert-circle" size={20} color={colors.error} />
      <Text style={[styles.failureText, { color: colors.error }]}>{message}</Text>
    </LiveRegion>
  );
}

/**
 * The icon is 20 high, like one line of the message, so aligning both to the top keeps it beside
 * the first line when a long message wraps.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md, padding: spacing.lg, borderWidth: 1, borderRadius: borderRadius.xl },
  failure: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.sm },
  failureText: { flex: 1, ...font.medium, fontSize: fontSize.sm, lineHeight: 20 },
});
