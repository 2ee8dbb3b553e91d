import { StyleSheet } from 'react-native';
import { useI18n } from '../../language/I18nProvider';
import { font } from '../../theme/fonts';
import { useTheme } from '../../theme/useTheme';
import { mobileV2Palette } from '../v2/palette';

/** Colours and texts for this kit and for the screens that use it. */
export function useCodUI() {
  const { theme, isDark } = useTheme();
  const { language } = useI18n();
  const ar = language === 'ar';
  return {
    theme,
    language,
    ar,
    palette: mobileV2Palette(isDark, theme),
    t: (english: string, arabic: string): string => (ar ? arabic : english),
  };
}

/** Colour over the screen behind a sheet or a list of options. */
export const COD_SCRIM = '#030B19AA';

export const codStyles = StyleSheet.create({
  card: { gap: 16, padding: 20, borderRadius: 22 },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 },
  title: { ...font.bold, fontSize: 19, lineHeight: 29 },
});
