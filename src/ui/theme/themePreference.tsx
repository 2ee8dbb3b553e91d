import { useSegments } from 'expo-router';
import { createContext, type ReactNode, useContext, useEffect, useState } from 'react';
import { useColorScheme } from 'react-native';
import { storage } from '@/platform/storage';
import { type AppTheme, customerTheme, type ThemePreference, type ThemePreferenceState } from './appTheme';

const STORAGE_KEY = '@nolto_sy_customer_theme_preference';

const ThemePreferenceContext = createContext<ThemePreferenceState>({
  themePreference: 'system',
  setThemePreference: () => undefined,
  isThemeHydrated: false,
});

/** The preference stored on this phone, or "system" if there is none. Rejects if the storage cannot be read. */
async function readThemePreference(): Promise<ThemePreference> {
  const stored = await storage.read(STORAGE_KEY);
  return stored === 'light' || stored === 'dark' ? stored : 'system';
}

export function ThemePreferenceProvider({ children }: { children: ReactNode }) {
  const [stored, setStored] = useState<ThemePreference>();
  // Kept apart from the stored preference, so that a slow read does not undo what the user has just chosen.
  const [chosen, setChosen] = useState<ThemePreference>();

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
  return <ThemePreferenceContext value={state}>{children}</ThemePreferenceContext>;
}

export function useThemePreference(): ThemePreferenceState {
  return useContext(ThemePreferenceContext);
}

/** The theme on which `useTheme` builds. */
export function useCustomerTheme(): AppTheme {
  const segments: readonly string[] = useSegments();
  const preference = useThemePreference();
  const deviceIsDark = useColorScheme() === 'dark';
  return customerTheme(segments[0], preference, deviceIsDark);
}
