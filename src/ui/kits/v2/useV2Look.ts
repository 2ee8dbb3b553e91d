import { useI18n } from '../../language/I18nProvider';
import { useTheme } from '../../theme/useTheme';
import { mobileV2Palette } from './palette';

/** Colours and language for this kit and for the screens that use it. */
export function useV2Look() {
  const { language } = useI18n();
  const { theme, isDark } = useTheme();
  return { language, palette: mobileV2Palette(isDark, theme) };
}
