import { useI18n } from '../../language/I18nProvider';
import { useTheme } from '../../theme/useTheme';
import { mobileV2Palette } from './palette';

/** Palette and language: the parts of this kit take them as props. */
export function useV2Look() {
  const { language } = useI18n();
  const { theme, isDark } = useTheme();
  return { language, palette: mobileV2Palette(isDark, theme) };
}
