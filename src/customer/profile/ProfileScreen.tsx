/*
 * Puts the profile page together: the header card, the saved address, the choice of language and
 * theme, the shortcuts, the sign-out and the app's version. The screen keeps no state of its own.
 * A pressed chip goes straight to the setter from `useI18n` or `useTheme`, and the new value comes
 * back through the same hook, to this page and to the header.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { appVersion } from '@/platform/appVersion';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { Page } from '@/ui/page/Page';
import { commerceBrand, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { ChoiceChips } from '@/ui/widgets/ChoiceChips';
import { SignOutButton } from '@/ui/widgets/SignOutButton';
import { ProfileHeader } from './ProfileHeader';
import { ProfileShortcuts } from './ProfileShortcuts';
import { screenCopy } from './profile.copy';
import { SavedAddressCard } from './SavedAddressCard';
import { useCardStyle } from './useCardStyle';

export function ProfileScreen() {
  const { language, setLanguage, t } = useI18n();
  const { theme, isDark, themePreference, setThemePreference } = useTheme();
  const copy = screenCopy[language];
  // The same card style that the header and the shortcuts use, here for the sign-out button.
  const card = useCardStyle();

  // The key of a chip is the value handed to the setter and compared with `chosen`, so it has to
  // be a valid language or preference. The theme chips follow `themePreference` and not `isDark`:
  // with 'system' chosen on a dark device, 'system' stays marked, not 'dark'. A dash stands in for
  // the version when `appVersion` is null or undefined.
  return (
    <Page heading={<ProfileHeader />}>
      <SavedAddressCard />
      <Section title={copy.language}>
        <ChoiceChips
          label={copy.language}
          choices={[
            { key: 'ar', label: 'AR' },
            { key: 'en', label: 'EN' },
          ]}
          chosen={language}
          onChoose={setLanguage}
        />
      </Section>
      <Section title={copy.chooseTheme}>
        <ChoiceChips
          label={copy.chooseTheme}
          choices={[
            { key: 'system', label: copy.system },
            { key: 'light', label: copy.light },
            { key: 'dark', label: copy.dark },
          ]}
          chosen={themePreference}
          onChoose={setThemePreference}
        />
      </Section>
      <Section title={copy.quickActions}>
        <ProfileShortcuts />
      </Section>
      <SignOutButton color={isDark ? baseColors.error : commerceBrand.error} style={card} />
      <Text style={[styles.version, { color: theme.textTertiary }]}>
        {t('settings.version')} {appVersion ?? '—'}
      </Text>
    </Page>
  );
}

/**
 * Adds only a heading and the gap below it; the content brings its own surface. The chips get the
 * same title again as their `label`, because the heading is not tied to them.
 */
function Section({ title, children }: { title: string; children: ReactNode }) {
  const { theme } = useTheme();
  return (
    <View style={styles.section}>
      <Text role="heading" style={[styles.heading, { color: theme.text }]}>
        {title}
      </Text>
      {children}
    </View>
  );
}

/**
 * `gap` sets the distance between heading and content, so neither needs a margin.
 */
const styles = StyleSheet.create({
  section: { gap: spacing.md },
  heading: { ...font.bold, fontSize: 17, lineHeight: 27 },
  version: { ...font.regular, fontSize: 12, lineHeight: 20, textAlign: 'center' },
});
