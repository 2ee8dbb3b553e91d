/*
 * Draws the end of the sidebar: the choice of theme, the choice of language and the button for
 * signing out. The language switch writes to the same provider from which both components read
 * their language, so no state is kept here. Signing out goes through a dialog, which is handed the
 * `logout` function and a warning instead of `logout` being called on the press.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { useAuth } from '@/core/auth/AuthProvider';
import { Text } from '@/ui/controls/Text';
import { confirmPremiumLogout } from '@/ui/dialogs/premiumDialog';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { HomeThemeControl } from '@/ui/widgets/HomeThemeControl';
import { useSignOutWarning } from '../profile/useSignOutWarning';
import { merchantAccent, merchantAccentContrast, merchantDanger } from './merchantColors';

/**
 * The codes on the language switch are not part of this table, since they read the same in both
 * languages.
 */
const copy = copyByLanguage({
  appearance: { ar: 'المظهر', en: 'Appearance' },
  language: { ar: 'اللغة', en: 'Language' },
  logout: { ar: 'تسجيل الخروج', en: 'Sign out' },
});

/**
 * The sidebar puts this either below its list or inside it, so it sets no height of its own and
 * marks its start with a line.
 */
export function MerchantSidebarControls() {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const { logout } = useAuth();
  // A hook has to run during rendering, so the warning is obtained here and not when the button is
  // pressed.
  const warning = useSignOutWarning();
  const text = copy[language];
  const heading = [styles.heading, { color: theme.textTertiary }];

  return (
    <View style={[styles.controls, { borderTopColor: theme.border }]}>
      <Text style={heading}>{text.appearance}</Text>
      <HomeThemeControl compact />
      <Text style={heading}>{text.language}</Text>
      <LanguageSwitch label={text.language} />
      <ActionPressable label={text.logout} onPress={() => confirmPremiumLogout(logout, warning)} style={styles.logout}>
        <Ionicons name="log-out-outline" size={20} color={merchantDanger} />
        <Text style={styles.logoutLabel}>{text.logout}</Text>
      </ActionPressable>
    </View>
  );
}

/**
 * The visible heading is a separate text, so the same words are passed in as the label of the
 * radio group.
 */
function LanguageSwitch({ label }: { label: string }) {
  const { language, setLanguage } = useI18n();
  const { theme } = useTheme('merchant');
  return (
    <View
      role="radiogroup"
      aria-label={label}
      style={[styles.languages, { backgroundColor: theme.surfaceSecondary, borderColor: theme.border }]}
    >
      {(['ar', 'en'] as const).map((code) => {
        // The choice is derived from the current language, so the switch also follows a change
        // made elsewhere.
        const isChosen = code === language;
        // The fill and the ink change together, because the contrast colour is meant for the
        // accent behind it. An option that is not chosen has no fill and shows the ground of the
        // group. `checked` states the choice apart from the colours.
        return (
          <ActionPressable
            key={code}
            role="radio"
            label={code.toUpperCase()}
            checked={isChosen}
            onPress={() => setLanguage(code)}
            style={[styles.language, isChosen && { backgroundColor: merchantAccent }]}
          >
            <Text style={[styles.code, { color: isChosen ? merchantAccentContrast : theme.textSecondary }]}>
              {code.toUpperCase()}
            </Text>
          </ActionPressable>
        );
      })}
    </View>
  );
}

/**
 * `flex: 1` gives the two languages equal halves. `textTransform` changes the English headings
 * alone, as Arabic has no capitals. The sign-out label may shrink, so that it wraps in a narrow
 * sidebar instead of running out of it.
 */
const styles = StyleSheet.create({
  controls: { gap: spacing.xs, paddingTop: spacing.sm, borderTopWidth: 1 },
  heading: { ...font.semibold, fontSize: 11, lineHeight: 20, textTransform: 'uppercase' },
  languages: { flexDirection: 'row', padding: 3, borderWidth: 1, borderRadius: borderRadius.full },
  language: { flex: 1, alignItems: 'center', justifyContent: 'center', borderRadius: borderRadius.full },
  code: { ...font.semibold, fontSize: 13, lineHeight: 21 },
  logout: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, paddingHorizontal: spacing.sm },
  logoutLabel: { ...font.semibold, flexShrink: 1, color: merchantDanger, fontSize: 14, lineHeight: 23 },
});
