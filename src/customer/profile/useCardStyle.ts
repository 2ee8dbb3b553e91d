/*
 * Builds the box of a card from the current theme; in the dark theme the spread of false adds no
 * shadow.
 */
import type { ViewStyle } from 'react-native';
import { borderRadius, shadows, spacing } from '@/ui/theme/commerceTokens';
import { useTheme } from '@/ui/theme/useTheme';

/** Style of the cards on the profile. */
export function useCardStyle(): ViewStyle {
  const { theme, isDark } = useTheme();
  return {
    padding: spacing.lg,
    borderWidth: 1,
    borderRadius: borderRadius.xl,
    borderColor: theme.cardBorder,
    backgroundColor: theme.card,
    ...(!isDark && shadows.sm),
  };
}
