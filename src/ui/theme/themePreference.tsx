import { useSegments } from 'expo-router';
import { createContext, type ReactNode, useContext, useEffect, useState } from 'react';
import { useColorScheme } from 'react-native';
import { storage } from '@/platform/storage';
import { type AppTheme, customerTheme, type ThemePreference, type ThemePreferenceState } from './appTheme';

const STORAGE_KEY = '@nolto_sy_customer_theme_preference';

const BaseThemeContext = createContext(
  customerTheme(
    undefined,
    { themePreference: 'system', setThemePreference: () => undefined, isThemeHydrated: false },
    false,
  ),
);

/** The preference stored on this phone, or "system" if there is none. Rejects if the storage cannot be read. */
async function readThemePreference(): Promise<ThemePreference> {
  const stored = await storage.read(STORAGE_KEY);
  return stored === 'light' || stored === 'dark' ? stored : 'system';
}

/**
 * Decides about the theme once for the whole app. If each text asked which workspace is open, every change of a tab would
 * draw all screens again that were visited before.
 */
export function ThemePreferenceProvider({ children }: { children: ReactNode }) {
  const [stored, setStored] = useState<ThemePreference>();
  // Kept apart from the stored preference, so that a slow read does not undo what the user has just chosen.
  const [chosen, setChosen] = useState<ThemePreference>();
  const [workspace]: readonly string[] = useSegments();
  const deviceIsDark = useColorScheme() === 'dark';

  useEffect(() => {
    readThemePreference().then(setStored, () => setStored('system'));
  }, []);

  function setThemePreference(preference: ThemePreference) {
    setChosen(preference);
    // If the choice cannot be stored, it still applies until the app is closed.
    storage.write(STORAGE_KEY, preference).catch(() => undefined);
  }

  const state = {
    themePreference: chosen ?? stored ?? 'system',
    setThemePreference,
    isThemeHydrated: stored !== undefined,
  };
  return <BaseThemeContext value={customerTheme(workspace, state, deviceIsDark)}>{children}</BaseThemeContext>;
}

/** The theme on which `useTheme` builds. */
export const useCustomerTheme = (): AppTheme => useContext(BaseThemeContext);

export const useThemePreference = (): ThemePreferenceState => useCustomerTheme();
