import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { KeyboardAwareScrollView } from '@/platform/keyboard';
import { spacing } from '@/ui/theme/baseTokens';
import { useTheme } from '@/ui/theme/useTheme';
import { BackButton } from '@/ui/widgets/BackButton';

type AuthPageProps = { maxWidth: number; footer?: ReactNode; children: ReactNode };

/** The page of a signed-out form: a way back and one column that stays clear of the keyboard. */
export function AuthPage({ maxWidth, footer, children }: AuthPageProps) {
  const { theme } = useTheme();
  const insets = useSafeAreaInsets();

  return (
    <KeyboardAwareScrollView
      keyboardShouldPersistTaps="handled"
      showsVerticalScrollIndicator={false}
      bottomOffset={spacing.xxl}
      style={{ backgroundColor: theme.background }}
      contentContainerStyle={[
        styles.content,
        { paddingTop: insets.top + spacing.md, paddingBottom: insets.bottom + spacing.xxl },
      ]}
    >
      <View style={[styles.column, { maxWidth }]}>
        <BackButton home="/(auth)/role-select" />
        <View style={styles.body}>{children}</View>
        {footer}
      </View>
    </KeyboardAwareScrollView>
  );
}

const styles = StyleSheet.create({
  content: { flexGrow: 1, alignItems: 'center', paddingHorizontal: spacing.xl },
  column: { flexGrow: 1, width: '100%' },
  body: { flexGrow: 1, justifyContent: 'center', gap: spacing.xxl, paddingVertical: spacing.xxl },
});
