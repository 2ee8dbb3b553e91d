import { baseColors, type ColorScheme, commerceDark, commerceLight, getTheme } from './palettes';

export type ThemePreference = 'light' | 'dark' | 'system';

export type ThemePreferenceState = {
  themePreference: ThemePreference;
  setThemePreference: (preference: ThemePreference) => void;
  /** The stored preference has been read. */
  isThemeHydrated: boolean;
};

/** What a screen draws with. The four surfaces tell which workspace is on view, not which one the screen belongs to. */
export type AppTheme = ThemePreferenceState & {
  theme: ColorScheme;
  isDark: boolean;
  colors: typeof baseColors;
  customerSurface: boolean;
  merchantSurface: boolean;
  tenantSurface: boolean;
  driverSurface: boolean;
};

function isDarkFor(preference: ThemePreference, deviceIsDark: boolean): boolean {
  return preference === 'system' ? deviceIsDark : preference === 'dark';
}

/** The customer workspace follows the preference. Seen from any other route, its screens stay in the dark base scheme. */
export function customerTheme(
  routeGroup: string | undefined,
  preference: ThemePreferenceState,
  deviceIsDark: boolean,
): AppTheme {
  const isAt = (group: string) => routeGroup === group || routeGroup === `(${group})`;
  const customerSurface = isAt('customer');
  const isDark = !customerSurface || isDarkFor(preference.themePreference, deviceIsDark);
  const commerce = isDark ? commerceDark : commerceLight;
  return {
    ...preference,
    theme: customerSurface ? commerce : getTheme(isDark),
    isDark,
    colors: baseColors,
    customerSurface,
    merchantSurface: isAt('merchant'),
    tenantSurface: isAt('tenant'),
    driverSurface: isAt('driver'),
  };
}

/** Every other screen follows the preference wherever it is drawn; the role "merchant" brings its look along. */
export function roleTheme(base: AppTheme, role: string | undefined, deviceIsDark: boolean): AppTheme {
  if (base.customerSurface) return base;
  const isDark = isDarkFor(base.themePreference, deviceIsDark);
  return { ...base, isDark, theme: roleScheme(base, role, isDark) };
}

function roleScheme(base: AppTheme, role: string | undefined, isDark: boolean): ColorScheme {
  if (role === 'merchant' || base.merchantSurface) return isDark ? commerceDark : commerceLight;
  const scheme = getTheme(isDark, 'customer');
  if (base.driverSurface) return { ...scheme, driverPresentation: true };
  if (base.tenantSurface) return { ...scheme, tenantPresentation: true };
  return scheme;
}
