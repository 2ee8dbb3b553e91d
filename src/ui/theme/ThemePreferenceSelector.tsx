/*
 * Draws a settings card with three chips for the phone's own scheme, light and dark. It holds no
 * choice of its own: the theme hook supplies both the current preference and the setter, and the
 * chip row is wired directly to the two. The card takes its own colours from the same hook.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '../controls/Text';
import { copyByLanguage } from '../language/copyTable';
import { useI18n } from '../language/I18nProvider';
import { localeView } from '../locale/locale';
import { ChoiceChips } from '../widgets/ChoiceChips';
import { borderRadius, fontSize, spacing } from './baseTokens';
import { font } from './fonts';
import { useTheme } from './useTheme';

const copy = copyByLanguage({
  title: { ar: 'المظهر', en: 'Appearance' },
  hint: { ar: 'اختر مظهر التطبيق', en: 'Choose the app theme' },
  system: { ar: 'النظام', en: 'System' },
  light: { ar: 'فاتح', en: 'Light' },
  dark: { ar: 'داكن', en: 'Dark' },
});

/**
 * Lets the user choose the colour scheme. It marks the choice, so "System" stays marked whatever scheme the phone uses.
 */
export function ThemePreferenceSelector() {
  const { language } = useI18n();
  const { theme, themePreference, setThemePreference } = useTheme();
  const text = copy[language];

  // The chip keys are the values of `ThemePreference` themselves, so a key can go to the setter
  // without translation. In the style array later entries win, so the card's styles override
  // `localeView` where both set a property.
  return (
    <View style={[localeView(language), styles.card, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
      <Text style={[styles.title, { color: theme.text }]}>{text.title}</Text>
      <Text style={[styles.hint, { color: theme.textSecondary }]}>{text.hint}</Text>
      <ChoiceChips
        label={text.title}
        choices={[
          { key: 'system', label: text.system, icon: 'phone-portrait-outline' },
          { key: 'light', label: text.light, icon: 'sunny-outline' },
          { key: 'dark', label: text.dark, icon: 'moon-outline' },
        ]}
        chosen={themePreference}
        onChoose={setThemePreference}
      />
    </View>
  );
}

/**
 * These sizes come from the base tokens, so the card's radius is 20, not the 22 of the commerce
 * tokens. The hint's margin of 8 adds to the gap of 4, which leaves 12 above the chips.
 */
const styles = StyleSheet.create({
  card: { borderWidth: 1, borderRadius: borderRadius.xl, padding: spacing.lg, gap: spacing.xs },
  title: { ...font.bold, fontSize: fontSize.md, lineHeight: 24 },
  hint: { ...font.regular, fontSize: fontSize.xs, lineHeight: 18, marginBottom: spacing.sm },
});
