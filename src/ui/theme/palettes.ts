/**
 * Colours of a scheme. `tint` and the brand colours always have six digits, so that two more ("18") can be appended as
 * an opacity.
 */
export type ColorScheme = {
  background: string;
  /**
   * May equal `card`, as in the light and dark base schemes, but the customer and commerce dark
   * schemes give the two different colours.
   */
  surface: string;
  surfaceSecondary: string;
  card: string;
  border: string;
  cardBorder: string;
  text: string;
  textSecondary: string;
  textTertiary: string;
  tint: string;
  tabIconDefault: string;
  tabIconSelected: string;
  /**
   * Carries its own opacity, unlike `tint`, so no digits may be appended to it.
   */
  overlay: string;
  /** Set in the driver's workspace, where shared widgets look different. */
  driverPresentation?: true;
  /** Set in the operator's workspace. */
  tenantPresentation?: true;
};

const light: ColorScheme = {
  background: '#F8F9FC',
  surface: '#FFFFFF',
  surfaceSecondary: '#F1F3F8',
  card: '#FFFFFF',
  border: '#E2E5EE',
  cardBorder: '#F1F3F8',
  text: '#0A0E1A',
  textSecondary: '#6B7280',
  textTertiary: '#9CA3B4',
  tint: '#00D4AA',
  tabIconDefault: '#9CA3B4',
  tabIconSelected: '#00D4AA',
  overlay: 'rgba(10, 14, 26, 0.5)',
};

/**
 * The weaker text colours are white with an opacity, so they take on some of whatever surface lies
 * beneath. The same text looks slightly lighter on `surfaceSecondary` than on `background`.
 */
const dark: ColorScheme = {
  background: '#0A0E1A',
  surface: '#141929',
  surfaceSecondary: '#1E2337',
  card: '#141929',
  border: '#1E2337',
  cardBorder: '#1E2337',
  text: '#FFFFFF',
  textSecondary: 'rgba(255,255,255,0.7)',
  textTertiary: 'rgba(255,255,255,0.4)',
  tint: '#00D4AA',
  tabIconDefault: 'rgba(255,255,255,0.4)',
  tabIconSelected: '#00D4AA',
  overlay: 'rgba(0, 0, 0, 0.7)',
};

const customerLight: ColorScheme = {
  background: '#F7FAFF',
  surface: '#FFFFFF',
  surfaceSecondary: '#F1F6FF',
  card: '#FFFFFF',
  border: '#E5EDF8',
  cardBorder: '#E5EDF8',
  text: '#0B1E3A',
  textSecondary: '#66758D',
  textTertiary: '#9AA9BE',
  tint: '#1677F2',
  tabIconDefault: '#6F7F96',
  tabIconSelected: '#1677F2',
  overlay: 'rgba(22, 119, 242, 0.08)',
};

/**
 * Keeps the same tint as `customerLight`, so `inkOnTint` gives white for both. Its backgrounds,
 * card and main text match `commerceDark`; the outer border, weaker text, tint, tab icons and
 * overlay differ.
 */
const customerDark: ColorScheme = {
  background: '#020B16',
  surface: '#071426',
  surfaceSecondary: '#0E2139',
  card: '#0B1728',
  border: '#203651',
  cardBorder: '#203651',
  text: '#F7FBFF',
  textSecondary: '#9FB0C7',
  textTertiary: '#6F829E',
  tint: '#1677F2',
  tabIconDefault: '#7D91AD',
  tabIconSelected: '#1677F2',
  overlay: 'rgba(2, 11, 22, 0.9)',
};

/**
 * Its `text` has a second use: `inkOnTint` returns it as the dark ink for the pale tint of
 * `commerceDark`, so it must stay dark enough to read there.
 */
export const commerceLight: ColorScheme = {
  background: '#F7FAFF',
  surface: '#FFFFFF',
  surfaceSecondary: '#F0F5FC',
  card: '#FFFFFF',
  border: '#D8E4F3',
  cardBorder: '#E5EDF8',
  text: '#0B1E3A',
  textSecondary: '#66758D',
  textTertiary: '#6F7F96',
  tint: '#1677F2',
  tabIconDefault: '#6F7F96',
  tabIconSelected: '#1677F2',
  overlay: 'rgba(11,30,58,0.48)',
};

/**
 * `inkOnTint` recognises this scheme by comparing the tint as a string. Another scheme with the
 * same tint would get dark ink as well, and the same colour written in lower case would not match.
 */
export const commerceDark: ColorScheme = {
  background: '#020B16',
  surface: '#071426',
  surfaceSecondary: '#0E2139',
  card: '#0B1728',
  border: '#2B405B',
  cardBorder: '#203651',
  text: '#F7FBFF',
  textSecondary: '#B6C5DA',
  textTertiary: '#8C9FB9',
  tint: '#7CB7FF',
  tabIconDefault: '#91A5C0',
  tabIconSelected: '#7CB7FF',
  overlay: 'rgba(2,11,22,0.76)',
};

/** Colour of text and icons on a scheme's `tint`. White cannot be read on the pale tint of the dark commerce scheme. */
export const inkOnTint = ({ tint }: ColorScheme): string =>
  tint === commerceDark.tint ? commerceLight.text : '#FFFFFF';

/**
 * The plain colours are the same in every scheme. The four schemes are included as the very
 * objects that `getTheme` returns, while the two commerce schemes are exported separately.
 */
export const baseColors = {
  primary: '#00D4AA',
  primaryDark: '#00B894',
  primaryLight: '#E0FFF7',
  secondary: '#0A0E1A',
  accent: '#FF6B6B',
  accentOrange: '#FF9F43',
  navy: '#0A0E1A',
  navyLight: '#141929',
  navyMid: '#1E2337',
  success: '#00D4AA',
  warning: '#FFB323',
  error: '#FF4757',
  info: '#3B82F6',
  white: '#FFFFFF',
  gray50: '#F8F9FC',
  gray100: '#F1F3F8',
  gray200: '#E2E5EE',
  gray300: '#C8CDD8',
  gray400: '#9CA3B4',
  gray500: '#6B7280',
  gray600: '#4B5563',
  gray700: '#374151',
  gray800: '#1F2937',
  gray900: '#111827',
  black: '#000000',
  light,
  customerLight,
  dark,
  customerDark,
};

/**
 * Returns the shared scheme object, not a copy, so a caller that needs another field must spread
 * it first, as `roleScheme` does for its presentation marks. `getTheme(true)` gives `dark`, and
 * `getTheme(false, 'customer')` gives `customerLight`. The commerce schemes are not chosen here.
 */
export function getTheme(isDark: boolean, variant: 'default' | 'customer' = 'default'): ColorScheme {
  if (variant === 'customer') return isDark ? customerDark : customerLight;
  return isDark ? dark : light;
}
