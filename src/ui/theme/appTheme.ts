import { baseColors, type ColorScheme, commerceDark, commerceLight, getTheme } from './palettes';

export type ThemePreference = 'light' | 'dark' | 'system';

export type ThemePreferenceState = {
  themePreference: ThemePreference;
  setThemePreference: (preference: ThemePreference) => void;
  /** Whether the stored preference has been read. */
  isThemeHydrated: boolean;
};

/**
 * Colours for a screen. The `…Surface` fields tell which workspace is open, which may differ from the one that the
 * component belongs to.
 */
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

/**
 * Theme of the customer workspace, which follows the user's preference. In other workspaces its screens use the dark
 * base scheme.
 */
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

/**
 * Theme of all other screens. It follows the user's preference everywhere; the role "merchant" selects the colours of
 * the stores.
 */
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
