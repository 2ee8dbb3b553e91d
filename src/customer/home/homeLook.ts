import { useWindowDimensions } from 'react-native';
import { useI18n } from '@/ui/language/I18nProvider';
import { pageWidths } from '@/ui/page/pageFrame';
import { commerceBrand, spacing } from '@/ui/theme/commerceTokens';
import { commerceDark, commerceLight } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { marketplaceCopy, screenCopy } from './home.copy';

/** Width that the side navigation of a tablet takes from the page. */
export const BESIDE_RAIL = 210;

function customerHomePalette(isDark: boolean) {
  const colors = isDark ? commerceDark : commerceLight;
  return {
    background: colors.background,
    card: colors.card,
    cardElevated: colors.surface,
    border: colors.border,
    rail: colors.surface,
    text: colors.text,
    muted: colors.textSecondary,
    faint: colors.textTertiary,
    blue: commerceBrand.primary,
    blueSoft: isDark ? '#143050' : '#E7F0FF',
    cyan: colors.tint,
    /** The brand's own green is too dark for texts on a dark card. */
    green: isDark ? '#8CC5A6' : commerceBrand.success,
  };
}

/** What every section of the home is drawn with: language, texts, colours and available width. */
export function useHomeLook() {
  const { language } = useI18n();
  const { theme, isDark } = useTheme();
  const { width } = useWindowDimensions();
  const isCompact = width <= 360;
  const isTablet = width >= 760;
  const gridSize = width >= 390 ? 4 : 3;
  const page = Math.min(isTablet ? width - BESIDE_RAIL : width, pageWidths.wide) - 2 * spacing.xl;
  return {
    language,
    copy: screenCopy(language),
    marketCopy: marketplaceCopy(language),
    theme,
    isDark,
    palette: customerHomePalette(isDark),
    /** On the smallest phones, what stands side by side elsewhere stands one below the other. */
    isCompact,
    isTablet,
    /** Number of stores in a row. */
    gridSize,
    /** Width of one store in such a row, with the gap beside it. */
    storeWidth: isCompact ? page : page / gridSize,
  };
}
