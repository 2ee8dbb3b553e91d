import type { ViewStyle } from 'react-native';
import { borderRadius, shadows, spacing } from '@/ui/theme/commerceTokens';
import { useTheme } from '@/ui/theme/useTheme';

/** The box that each part of the profile stands in. */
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
