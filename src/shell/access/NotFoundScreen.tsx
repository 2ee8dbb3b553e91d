import { Link, Stack } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { StatusBar } from '@/platform/StatusBar';
import { Text } from '@/ui/controls/Text';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';

const copy = copyByLanguage({
  title: { ar: 'عذرًا!', en: 'Oops!' },
  message: { ar: 'هذه الصفحة غير موجودة.', en: "This screen doesn't exist." },
  home: { ar: 'العودة إلى الصفحة الرئيسية', en: 'Go to home screen!' },
});

export function NotFoundScreen() {
  const { language } = useI18n();
  const { theme, isDark } = useTheme();
  const text = copy[language];

  return (
    <View style={[styles.screen, { backgroundColor: theme.background }]}>
      <Stack.Screen
        options={{
          title: text.title,
          headerStyle: { backgroundColor: theme.background },
          headerTintColor: theme.text,
        }}
      />
      <StatusBar style={isDark ? 'light' : 'dark'} />
      <Text accessibilityRole="header" style={[styles.message, { color: theme.text }]}>
        {text.message}
      </Text>
      <Link href="/" style={[styles.home, { color: theme.tint }]}>
        {text.home}
      </Link>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24, gap: 8 },
  message: { ...font.bold, fontSize: 20, lineHeight: 32, textAlign: 'center' },
  home: { ...font.medium, fontSize: 16, lineHeight: 26, paddingVertical: 12, textAlign: 'center' },
});
