/*
 * Lays out the driver's settings page: who is signed in, the language, the theme, the menu, the
 * sign-out button and the geography section. The screen itself holds no state. Language, theme and
 * user come from hooks, so a change made through one of the controls on the page redraws it with
 * the new values. The menu entries are built anew from the language at each render.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet } from 'react-native';
import { ProfileGeographySection } from '@/accounts/geography/ProfileGeographySection';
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
import { driverPresentation } from '@/ui/widgets/pagePresentation';
import { SignOutButton } from '@/ui/widgets/SignOutButton';
import { driverMenu } from './driverMenu';

/**
 * Just the subtitle is kept here; the title and the language caption come from the shared
 * dictionary through `t`.
 */
const copy = copyByLanguage({
  subtitle: { ar: 'حسابك وتفضيلاتك، بكل سهولة', en: 'Your account, your preferences' },
});

export function DriverProfileScreen() {
  // `language` picks the local subtitle and the menu labels, while `t` looks up the shared texts.
  const { language, t } = useI18n();
  const { theme } = useTheme();
  return (
    <Page title={t('common.settings')} subtitle={copy[language].subtitle} icon="person-outline">
      <Identity />
      <Card>
        <Text role="heading" style={[styles.caption, { color: theme.text }]}>
          {t('settings.language')}
        </Text>
        <LanguageChoice />
      </Card>
      <ThemePreferenceSelector />
      <MenuCard entries={driverMenu(language)} />
      <SignOutButton
        color={baseColors.error}
        style={[
          driverPresentation.button,
          styles.signOut,
          { backgroundColor: theme.card, borderColor: theme.cardBorder },
        ]}
      />
      <ProfileGeographySection />
    </Page>
  );
}

/**
 * The user can be absent, for instance around a sign-out, so name and email are read with `?.` and
 * stay blank instead of failing.
 */
function Identity() {
  const { user } = useAuth();
  return (
    <LinearGradient colors={[baseColors.navyMid, baseColors.navy]} style={styles.identity}>
      <EditableUserAvatar showLabel={false} />
      <Text style={styles.name}>{user?.name}</Text>
      <Text style={styles.email}>{user?.email}</Text>
    </LinearGradient>
  );
}

/**
 * Colours that depend on the theme cannot stand in this static sheet and are added where the
 * styles are used; `signOut` therefore has a border width but no colour. Name and email can be
 * fixed to white, because the gradient behind them uses base colours that do not follow the theme.
 */
const styles = StyleSheet.create({
  identity: { alignItems: 'center', gap: 4, padding: 24, borderRadius: 26 },
  name: { ...font.bold, marginTop: 10, color: baseColors.white, fontSize: 22, lineHeight: 36, textAlign: 'center' },
  email: { ...font.regular, color: baseColors.white, opacity: 0.75, fontSize: 14, lineHeight: 23, textAlign: 'center' },
  caption: { ...font.bold, fontSize: 15, lineHeight: 24 },
  signOut: { borderWidth: 1 },
});
