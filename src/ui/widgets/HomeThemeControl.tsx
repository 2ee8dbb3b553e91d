/*
 * Offers the light and the dark scheme as a pair of radio buttons. The mark follows the scheme on
 * screen, while a press writes the preference through useTheme; the next render then brings the
 * new scheme back and moves the mark. There is no entry for returning to the device's setting.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Text } from '../controls/Text';
import { copyByLanguage } from '../language/copyTable';
import { useI18n } from '../language/I18nProvider';
import { borderRadius, spacing } from '../theme/baseTokens';
import { font } from '../theme/fonts';
import { inkOnTint } from '../theme/palettes';
import { useTheme } from '../theme/useTheme';
import { ActionPressable } from './ActionPressable';

const copy = copyByLanguage({
  light: { ar: 'فاتح', en: 'Light' },
  dark: { ar: 'داكن', en: 'Dark' },
  group: { ar: 'مظهر التطبيق', en: 'App appearance' },
});

/**
 * The const assertion keeps the keys as literal types, so they can index the copy table and be
 * compared with the shown scheme. The order here is the order on screen.
 */
const options = [
  { key: 'light', icon: 'sunny-outline' },
  { key: 'dark', icon: 'moon-outline' },
] as const;

/**
 * Switches between the light and the dark scheme. It marks the visible scheme, also when the phone's setting has
 * selected it.
 */
export function HomeThemeControl({ compact = false }: { compact?: boolean }) {
  const { language } = useI18n();
  const { theme, isDark, setThemePreference } = useTheme();
  // Derived from isDark and not from a stored preference, so exactly one option is marked even
  // before the person has chosen.
  const shown = isDark ? 'dark' : 'light';

  return (
    <View
      role="radiogroup"
      aria-label={copy[language].group}
      style={[
        styles.row,
        compact && styles.compactRow,
        { backgroundColor: theme.surfaceSecondary, borderColor: theme.border },
      ]}
    >
      {options.map(({ key, icon }) => {
        const isChecked = key === shown;
        // The marked option is filled with the tint, so its icon and caption need the ink meant
        // for that background.
        const ink = isChecked ? inkOnTint(theme) : theme.textSecondary;
        return (
          <ActionPressable
            key={key}
            role="radio"
            label={copy[language][key]}
            checked={isChecked}
            hitSlop={{ top: 4, bottom: 4 }}
            onPress={() => setThemePreference(key)}
            style={[styles.option, compact && styles.compactOption, isChecked && { backgroundColor: theme.tint }]}
          >
            <Ionicons name={icon} size={18} color={ink} />
            <Text style={[styles.label, compact && styles.compactLabel, { color: ink }]}>{copy[language][key]}</Text>
          </ActionPressable>
        );
      })}
    </View>
  );
}

/**
 * An option is at least 36 high in the regular layout, and the hit slop of 4 above and below
 * brings its touch area to 44. The compact styles follow the regular ones in each style list, so
 * they override only the values they name.
 */
const styles = StyleSheet.create({
  row: {
    alignSelf: 'flex-start',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    minHeight: 44,
    padding: 5,
    borderWidth: 1,
    borderRadius: borderRadius.full,
  },
  compactRow: { minHeight: 40 },
  option: {
    minHeight: 36,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 5,
    paddingHorizontal: spacing.md,
    borderRadius: borderRadius.full,
  },
  compactOption: { minHeight: 44, paddingHorizontal: 16 },
  label: { ...font.semibold, fontSize: 12, lineHeight: 19 },
  compactLabel: { fontSize: 13, lineHeight: 21 },
});
