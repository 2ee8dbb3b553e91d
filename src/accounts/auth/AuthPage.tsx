import Ionicons from '@expo/vector-icons/Ionicons';
import { useRouter } from 'expo-router';
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { KeyboardAwareScrollView } from '@/platform/keyboard';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Language } from '@/core/market';
import { useI18n } from '@/ui/language/I18nProvider';
import { borderRadius, spacing } from '@/ui/theme/baseTokens';
import { useTheme } from '@/ui/theme/useTheme';

const backLabel: Record<Language, string> = { ar: 'رجوع', en: 'Back' };

type AuthPageProps = { maxWidth: number; footer?: ReactNode; children: ReactNode };

/** The page of a signed-out form: a way back and one column that stays clear of the keyboard. */
export function AuthPage({ maxWidth, footer, children }: AuthPageProps) {
  const router = useRouter();
  const { language, isRTL } = useI18n();
  const { theme } = useTheme();
  const insets = useSafeAreaInsets();

  // A link or a replaced route can open the page as the first one, with nothing behind it.
  const goBack = () => (router.canGoBack() ? router.back() : router.replace('/(auth)/role-select'));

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
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={backLabel[language]}
          onPress={goBack}
          style={({ pressed }) => [
            styles.back,
            { backgroundColor: pressed ? theme.surfaceSecondary : theme.surface, borderColor: theme.border },
          ]}
        >
          <Ionicons name={isRTL ? 'arrow-forward' : 'arrow-back'} size={22} color={theme.text} />
        </Pressable>
        <View style={styles.body}>{children}</View>
        {footer}
      </View>
    </KeyboardAwareScrollView>
  );
}

const styles = StyleSheet.create({
  content: { flexGrow: 1, alignItems: 'center', paddingHorizontal: spacing.xl },
  column: { flexGrow: 1, width: '100%' },
  back: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 46,
    height: 46,
    borderWidth: 1,
    borderRadius: borderRadius.lg,
  },
  body: { flexGrow: 1, justifyContent: 'center', gap: spacing.xxl, paddingVertical: spacing.xxl },
});
