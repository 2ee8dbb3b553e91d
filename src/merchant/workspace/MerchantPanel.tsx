import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { borderRadius, shadows, spacing } from '@/ui/theme/commerceTokens';
import { useTheme } from '@/ui/theme/useTheme';

/** The ground of one part of a page. */
export function MerchantPanel({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) {
  const { theme, isDark } = useTheme('merchant');
  return (
    <View
      style={[
        styles.panel,
        !isDark && shadows.sm,
        { backgroundColor: theme.card, borderColor: theme.cardBorder },
        style,
      ]}
    >
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { padding: spacing.lg, borderWidth: 1, borderRadius: borderRadius.xl },
});
