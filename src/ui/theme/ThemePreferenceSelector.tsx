import Ionicons from '@expo/vector-icons/Ionicons';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Language } from '@/core/market';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeRowDirection, localeText, localeView } from '@/ui/locale/locale';
import type { ThemePreference } from './appTheme';
import { borderRadius, fontSize, spacing } from './baseTokens';
import { font } from './fonts';
import { useTheme } from './useTheme';

const copyTable: Record<Language, { title: string; hint: string } & Record<ThemePreference, string>> = {
  ar: { title: 'المظهر', hint: 'اختر مظهر التطبيق', system: 'النظام', light: 'فاتح', dark: 'داكن' },
  en: { title: 'Appearance', hint: 'Choose the app theme', system: 'System', light: 'Light', dark: 'Dark' },
};

const options = [
  { key: 'system', icon: 'phone-portrait-outline' },
  { key: 'light', icon: 'sunny-outline' },
  { key: 'dark', icon: 'moon-outline' },
] as const;

/** Shows the choice, not its effect: "System" stays marked whatever the device's own setting is. */
export function ThemePreferenceSelector() {
  const { language } = useI18n();
  const { theme, themePreference, setThemePreference } = useTheme();
  const copy = copyTable[language];
  const textStyle = localeText(language);

  return (
    <View style={[localeView(language), styles.card, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
      <Text style={[textStyle, styles.title, { color: theme.text }]}>{copy.title}</Text>
      <Text style={[textStyle, styles.hint, { color: theme.textSecondary }]}>{copy.hint}</Text>
      <View style={[styles.options, { flexDirection: localeRowDirection(language) }]}>
        {options.map(({ key, icon }) => {
          const isSelected = key === themePreference;
          const color = isSelected ? theme.tint : theme.textSecondary;
          const chipColors = isSelected
            ? { backgroundColor: `${theme.tint}18`, borderColor: theme.tint }
            : { backgroundColor: theme.surfaceSecondary, borderColor: theme.border };
          return (
            <Pressable
              key={key}
              accessibilityRole="button"
              accessibilityState={{ selected: isSelected }}
              onPress={() => setThemePreference(key)}
              style={[styles.chip, chipColors]}
            >
              <Ionicons name={icon} size={18} color={color} />
              <Text style={[styles.label, { color }]}>{copy[key]}</Text>
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { borderWidth: 1, borderRadius: borderRadius.xl, padding: spacing.lg, gap: spacing.xs },
  title: { ...font.bold, fontSize: fontSize.md, lineHeight: 24 },
  hint: { ...font.regular, fontSize: fontSize.xs, lineHeight: 18, marginBottom: spacing.sm },
  options: { flexWrap: 'wrap', gap: spacing.sm },
  chip: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.xs,
    minHeight: 44,
    minWidth: 88,
    paddingHorizontal: spacing.md,
    borderWidth: 1,
    borderRadius: borderRadius.lg,
  },
  label: { ...font.semibold, fontSize: fontSize.sm, lineHeight: 20 },
});
