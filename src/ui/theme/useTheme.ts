import { useColorScheme } from 'react-native';
import { type AppTheme, roleTheme } from './appTheme';
import { useCustomerTheme } from './themePreference';

export type { AppTheme } from './appTheme';

/** Merchant screens and components pass "merchant" and so keep their look outside the merchant routes. */
export function useTheme(role?: string): AppTheme {
  const base = useCustomerTheme();
  const deviceIsDark = useColorScheme() === 'dark';
  return roleTheme(base, role, deviceIsDark);
}
