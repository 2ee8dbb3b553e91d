/*
 * Offers the language that is not in force as one small button. A press only calls `setLanguage`;
 * the button turns to the other choice once the new language has been applied.
 */
import { StyleSheet } from 'react-native';
import { Text } from '../controls/Text';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { ActionPressable } from '../widgets/ActionPressable';
import { useI18n } from './I18nProvider';

/**
 * Keyed by the language in force: with `ar` the button shows `EN`, has the label `English` and
 * sets `en`.
 */
const others = {
  ar: { language: 'en', label: 'English', sign: 'EN' },
  en: { language: 'ar', label: 'العربية', sign: 'ع' },
} as const;

/** Switches between Arabic and English. */
export function LanguageButton() {
  const { language, setLanguage } = useI18n();
  const { theme } = useTheme();
  const other = others[language];
  return (
    <ActionPressable
      label={other.label}
      onPress={() => setLanguage(other.language)}
      style={[styles.button, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}
    >
      <Text style={[styles.sign, { color: theme.text }]}>{other.sign}</Text>
    </ActionPressable>
  );
}

const styles = StyleSheet.create({
  button: { width: 46, height: 46, alignItems: 'center', justifyContent: 'center', borderWidth: 1, borderRadius: 15 },
  sign: { ...font.semibold, fontSize: 14, lineHeight: 23 },
});
