import { Stack } from 'expo-router';
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { StatusBar } from '@/platform/StatusBar';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText } from '@/ui/locale/locale';
import { fontSize, spacing } from '@/ui/theme/baseTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { BackButton } from '@/ui/widgets/BackButton';

export function LegalLayout() {
  const { isDark } = useTheme();
  return (
    <>
      <StatusBar style={isDark ? 'light' : 'dark'} />
      <Stack screenOptions={{ headerShown: false, animation: 'slide_from_right' }} />
    </>
  );
}

function usePageFrame() {
  const insets = useSafeAreaInsets();
  const { width } = useWindowDimensions();
  return {
    top: insets.top + 12,
    bottom: insets.bottom + 32,
    maxWidth: width >= 1100 ? 1080 : width >= 768 ? 900 : 680,
  };
}

/** The page of every legal screen: a header with the way back, and one scrolling column. */
export function LegalPage({ title, children }: { title: string; children: ReactNode }) {
  const { theme } = useTheme();
  const { top, bottom, maxWidth } = usePageFrame();
  return (
    <ScrollView
      showsVerticalScrollIndicator={false}
      style={{ backgroundColor: theme.background }}
      contentContainerStyle={[styles.content, { paddingTop: top, paddingBottom: bottom }]}
    >
      <View style={[styles.column, { maxWidth }]}>
        <PageHeader title={title} />
        {children}
      </View>
    </ScrollView>
  );
}

function PageHeader({ title }: { title: string }) {
  const { language } = useI18n();
  const { theme } = useTheme();

  return (
    <View style={styles.header}>
      <BackButton style={styles.back} />
      <Text
        accessibilityRole="header"
        numberOfLines={2}
        style={[styles.title, localeText(language), { color: theme.text }]}
      >
        {title}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  content: { flexGrow: 1, alignItems: 'center', paddingHorizontal: 16 },
  column: { width: '100%', gap: spacing.lg },
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  back: { width: 44, height: 44 },
  title: { flex: 1, ...font.bold, fontSize: fontSize.xl, lineHeight: 30 },
});
