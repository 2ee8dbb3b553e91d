import { useColorScheme } from 'react-native';
import { type AppTheme, roleTheme } from './appTheme';
import { useCustomerTheme } from './themePreference';

export type { AppTheme } from './appTheme';

/**
 * Colours for the current workspace. Components of the stores pass "merchant" to keep their look in other workspaces.
 */
export function useTheme(role?: string): AppTheme {
  const base = useCustomerTheme();
  const deviceIsDark = useColorScheme() === 'dark';
  return roleTheme(base, role, deviceIsDark);
}
