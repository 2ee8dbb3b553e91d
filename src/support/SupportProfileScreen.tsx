/*
 * Shows who is signed in, then the choices of language and theme, a menu and the button to sign
 * out. The user comes from useAuth and the colours from useTheme, while the cards for language and
 * theme get no props from here. The menu leads to screens by absolute routes; two of them, the
 * knowledge base and the settings, have no tab in SupportLayout, so their entries here matter.
 */
import { StyleSheet, View } from 'react-native';
import { useAuth } from '@/core/auth/AuthProvider';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { LanguageChoice } from '@/ui/language/LanguageChoice';
import { Page } from '@/ui/page/Page';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { ThemePreferenceSelector } from '@/ui/theme/ThemePreferenceSelector';
import { useTheme } from '@/ui/theme/useTheme';
import { EditableUserAvatar } from '@/ui/widgets/EditableUserAvatar';
import { MenuCard } from '@/ui/widgets/MenuCard';
import { SignOutButton } from '@/ui/widgets/SignOutButton';

const copy = copyByLanguage({
  tickets: { ar: 'التذاكر', en: 'Tickets' },
  knowledge: { ar: 'قاعدة المعرفة', en: 'Knowledge base' },
  settings: { ar: 'الإعدادات', en: 'Settings' },
  legal: { ar: 'المعلومات والشؤون القانونية', en: 'Legal & information' },
});

export function SupportProfileScreen() {
  const { language, t } = useI18n();
  const { theme } = useTheme();
  // The user can be absent, for which the optional chaining below leaves name and email empty
  // instead of throwing.
  const { user } = useAuth();
  // The menu labels come from the table above, but the title of the language card comes from the
  // shared texts through t.
  const text = copy[language];
  return (
    <Page>
      <View style={styles.identity}>
        <EditableUserAvatar />
        <Text style={[styles.name, { color: theme.text }]}>{user?.name}</Text>
        <Text style={[styles.email, { color: theme.textSecondary }]}>{user?.email}</Text>
      </View>
      <Card title={t('settings.language')}>
        <LanguageChoice />
      </Card>
      <ThemePreferenceSelector />
      <MenuCard
        entries={[
          { icon: 'chatbubbles-outline', label: text.tickets, route: '/support/tickets' },
          { icon: 'book-outline', label: text.knowledge, route: '/support/kb' },
          { icon: 'settings-outline', label: text.settings, route: '/support/settings' },
          { icon: 'information-circle-outline', label: text.legal, route: '/legal' },
        ]}
      />
      <SignOutButton color={baseColors.error} style={undefined} />
    </Page>
  );
}

/**
 * Colours are missing here because they depend on the theme and are added at render.
 */
const styles = StyleSheet.create({
  identity: { alignItems: 'center', gap: 4 },
  name: { ...font.bold, fontSize: 22, lineHeight: 36, textAlign: 'center' },
  email: { ...font.regular, fontSize: 14, lineHeight: 23, textAlign: 'center' },
});
