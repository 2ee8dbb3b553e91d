/*
 * Lays out the profile page as a column of sections. The screen reads the user, language and theme
 * from hooks, and tenantMenus turns the first two into titled groups of entries, which Section
 * captions in the same way as the language choice. The avatar, the language and theme choices and
 * the geography section get no props from here. Sizes and fonts are in the static style sheet,
 * while theme colours are added during rendering.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ProfileGeographySection } from '@/accounts/geography/ProfileGeographySection';
import { useAuth } from '@/core/auth/AuthProvider';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { LanguageChoice } from '@/ui/language/LanguageChoice';
import { Page } from '@/ui/page/Page';
import { spacing } from '@/ui/theme/baseTokens';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { ThemePreferenceSelector } from '@/ui/theme/ThemePreferenceSelector';
import { useTheme } from '@/ui/theme/useTheme';
import { EditableUserAvatar } from '@/ui/widgets/EditableUserAvatar';
import { MenuCard } from '@/ui/widgets/MenuCard';
import { SignOutButton } from '@/ui/widgets/SignOutButton';
import { tenantPresentation } from '../kit/tenantPresentation';
import { tenantMenus } from './tenantMenus';

/** The user's profile and preferences, and a menu of all screens of the console. */
export function TenantProfileScreen() {
  // The user can be absent, hence the optional chaining below: the name and email then stay empty
  // while the rest of the page still renders.
  const { user } = useAuth();
  // The translation function serves only the language heading; menu titles arrive ready from
  // tenantMenus, which is given the language itself.
  const { language, t } = useI18n();
  const { theme } = useTheme();

  // Menu titles serve as React keys, so they have to be unique within a language.
  return (
    <Page>
      <View style={styles.person}>
        <EditableUserAvatar />
        <Text accessibilityRole="header" style={[styles.name, { color: theme.text }]}>
          {user?.name}
        </Text>
        <Text style={[styles.email, { color: theme.textSecondary }]}>{user?.email}</Text>
      </View>
      <Section title={t('settings.language')}>
        <LanguageChoice />
      </Section>
      <ThemePreferenceSelector />
      {tenantMenus(language, user).map(({ title, entries }) => (
        <Section key={title} title={title}>
          <MenuCard entries={entries} rowStyle={tenantPresentation.menuItem} />
        </Section>
      ))}
      <SignOutButton
        color={baseColors.error}
        style={[
          tenantPresentation.button,
          styles.signOut,
          { backgroundColor: theme.card, borderColor: theme.cardBorder },
        ]}
      />
      <ProfileGeographySection />
    </Page>
  );
}

/**
 * Puts a caption, marked as a heading, above its content and spaces the two evenly. It reads the
 * theme itself, so callers pass just a title and children.
 */
function Section({ title, children }: { title: string; children: ReactNode }) {
  const { theme } = useTheme();
  return (
    <View style={styles.section}>
      <Text role="heading" style={[styles.caption, { color: theme.textSecondary }]}>
        {title}
      </Text>
      {children}
    </View>
  );
}

/**
 * Created once when the module loads, so colours that depend on the theme cannot be kept here. The
 * components add them as a later entry of the style array, which wins over earlier ones. That is
 * why signOut sets only a border width and gets its border colour in the screen.
 */
const styles = StyleSheet.create({
  person: { alignItems: 'center', gap: spacing.xs },
  name: { ...font.bold, marginTop: spacing.sm, fontSize: 24, lineHeight: 38, textAlign: 'center' },
  email: { ...font.regular, fontSize: 14, lineHeight: 23, textAlign: 'center' },
  section: { gap: spacing.sm },
  caption: { ...font.semibold, paddingHorizontal: spacing.xs, fontSize: 13, lineHeight: 21 },
  signOut: { borderWidth: 1 },
});
