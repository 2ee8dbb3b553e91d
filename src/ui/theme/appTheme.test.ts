/*
 * Checks which colour scheme and surface flags result from a route group, a role, the user's
 * preference and the phone's setting. Each case goes through `themesAt`, which builds the customer
 * theme first and derives the theme of the other screens from it. The expected schemes are the
 * palette objects themselves, so a change of a colour value needs no change here.
 */
import { customerTheme, roleTheme, type ThemePreference } from './appTheme';
import { baseColors, type ColorScheme, commerceDark, commerceLight } from './palettes';

const { customerLight, customerDark, dark } = baseColors;

function themesAt(
  routeGroup: string | undefined,
  themePreference: ThemePreference,
  deviceIsDark = false,
  role?: string,
) {
  // The setter does nothing, as the theme functions only pass it on.
  const preference = { themePreference, setThemePreference: () => undefined, isThemeHydrated: true };
  const customer = customerTheme(routeGroup, preference, deviceIsDark);
  return { customer, other: roleTheme(customer, role, deviceIsDark) };
}

const driver = { driverPresentation: true } as const;
const tenant = { tenantPresentation: true } as const;

// The merchant role outweighs the driver and tenant groups, so those rows expect no presentation
// mark. The driver role changes nothing: in "tenant" the group alone decides.
test.each<[string | undefined, string | undefined, ColorScheme, ColorScheme]>([
  // Route group, role, and the light and dark scheme expected outside the customer workspace.
  ['(customer)', undefined, commerceLight, commerceDark],
  ['customer', 'driver', commerceLight, commerceDark],
  ['(merchant)', undefined, commerceLight, commerceDark],
  ['(driver)', undefined, { ...customerLight, ...driver }, { ...customerDark, ...driver }],
  ['(driver)', 'merchant', commerceLight, commerceDark],
  ['(tenant)', undefined, { ...customerLight, ...tenant }, { ...customerDark, ...tenant }],
  ['tenant', 'driver', { ...customerLight, ...tenant }, { ...customerDark, ...tenant }],
  ['(tenant)', 'merchant', commerceLight, commerceDark],
  ['(auth)', undefined, customerLight, customerDark],
  ['(auth)', 'merchant', commerceLight, commerceDark],
  [undefined, undefined, customerLight, customerDark],
])('route %p with role %p', (routeGroup, role, lightScheme, darkScheme) => {
  // The phone is set to the opposite of the preference here and in the next check, so a theme that
  // followed the phone would fail.
  expect(themesAt(routeGroup, 'light', true, role).other).toMatchObject({ isDark: false, theme: lightScheme });
  expect(themesAt(routeGroup, 'dark', false, role).other).toMatchObject({ isDark: true, theme: darkScheme });
  // `toEqual` also rejects extra fields, which `toMatchObject` lets through, so a stray
  // `driverPresentation` or `tenantPresentation` is caught here.
  expect(themesAt(routeGroup, 'system', false, role).other.theme).toEqual(lightScheme);
  expect(themesAt(routeGroup, 'system', true, role).other.theme).toEqual(darkScheme);
});

test('a customer screen beneath another workspace stays dark, whatever the preference', () => {
  expect(themesAt('(customer)', 'light').customer.theme).toBe(commerceLight);
  // "legal" matches none of the known groups, so the customer theme falls back to the dark base
  // scheme although the preference is light.
  expect(themesAt('legal', 'light').customer).toMatchObject({ isDark: true, theme: dark, customerSurface: false });
});

test('the surfaces tell the current workspace also to a merchant component', () => {
  // The role changes only the colours. The flags are set from the route group in `customerTheme`,
  // and `roleTheme` carries them over.
  expect(themesAt('(tenant)', 'light', false, 'merchant').other).toMatchObject({
    tenantSurface: true,
    merchantSurface: false,
  });
});
