import { commerceBrand } from '../../theme/commerceTokens';
import { type ColorScheme, commerceDark, commerceLight } from '../../theme/palettes';

export const mobileV2 = {
  blue: '#2463EB',
  green: '#13A276',
  amber: '#E89116',
  red: '#D9535F',
  navy: '#0A1D36',
  heroA: '#0A1A31',
  heroB: '#214D86',
  ink: '#071629',
  muted: '#60718A',
  warm: '#F8F7F4',
  lightBorder: '#D7E0EB',
  darkBg: '#081426',
  darkCard: '#0E1B2F',
  darkBorder: '#293A52',
} as const;

const BLUE_ON_DARK = '#7EA9FA';

/** Colours of the kit. Each has six digits, so that `lightTint` can append an opacity. */
export type V2Palette = {
  /** Whether the kit uses larger type and rounder corners. */
  commerce: boolean;
  /** Whether the operator's workspace is shown, which has banners and tiles of its own. */
  tenant?: boolean;
  background: string;
  card: string;
  soft: string;
  text: string;
  muted: string;
  border: string;
  blue: string;
  /** Blue for text. In the dark scheme it is lighter than `blue`, to be readable. */
  blueText: string;
  green: string;
  amber: string;
  red: string;
  heroText: string;
  shadow: string;
};

export function mobileV2Palette(isDark: boolean, theme: ColorScheme): V2Palette {
  // Compares the objects and not their colours, which other schemes may share.
  if (theme === commerceLight || theme === commerceDark) return commercePalette(isDark, theme);
  const tenant = theme.tenantPresentation === true;
  return {
    ...(isDark ? darkSurfaces : lightSurfaces),
    commerce: tenant || theme.driverPresentation === true,
    tenant,
    blue: mobileV2.blue,
    blueText: isDark ? BLUE_ON_DARK : mobileV2.blue,
    green: mobileV2.green,
    amber: mobileV2.amber,
    red: mobileV2.red,
    heroText: '#FFFFFF',
  };
}

function commercePalette(isDark: boolean, theme: ColorScheme): V2Palette {
  return {
    commerce: true,
    background: theme.background,
    card: theme.card,
    soft: theme.surfaceSecondary,
    text: theme.text,
    muted: theme.textSecondary,
    border: theme.border,
    blue: commerceBrand.primary,
    blueText: isDark ? BLUE_ON_DARK : commerceBrand.primary,
    green: isDark ? '#8CC5A6' : commerceBrand.success,
    amber: isDark ? '#DEBF80' : commerceBrand.warning,
    red: isDark ? '#F39B96' : commerceBrand.error,
    heroText: '#FFFFFF',
    shadow: '#352A1F',
  };
}

const lightSurfaces = {
  background: mobileV2.warm,
  card: '#FFFFFF',
  soft: '#F5F5F2',
  text: mobileV2.ink,
  muted: mobileV2.muted,
  border: mobileV2.lightBorder,
  shadow: '#15233A',
};

const darkSurfaces = {
  background: mobileV2.darkBg,
  card: mobileV2.darkCard,
  soft: '#13233A',
  text: '#FFFFFF',
  muted: '#9FB0C7',
  border: mobileV2.darkBorder,
  shadow: '#000000',
};

/** A colour of the palette as a background, faint enough for text in the same colour. */
export function lightTint(color: string): string {
  return `${color}14`;
}
