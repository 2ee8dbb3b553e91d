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

/** What was chosen on this device; "system" when nothing readable is stored. Rejects when the storage does. */
async function readThemePreference(): Promise<ThemePreference> {
  const stored = await storage.read(STORAGE_KEY);
  return stored === 'light' || stored === 'dark' ? stored : 'system';
}

export function ThemePreferenceProvider({ children }: { children: ReactNode }) {
  const [stored, setStored] = useState<ThemePreference>();
  // Kept apart from the stored one, so that a slow read never takes back what the person has just chosen.
  const [chosen, setChosen] = useState<ThemePreference>();

  useEffect(() => {
    readThemePreference().then(setStored, () => setStored('system'));
  }, []);

  function setThemePreference(preference: ThemePreference) {
    setChosen(preference);
    // A choice that could not be stored still holds until the app is closed.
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

/** What `useTheme` starts from. */
export function useCustomerTheme(): AppTheme {
  const segments: readonly string[] = useSegments();
  const preference = useThemePreference();
  const deviceIsDark = useColorScheme() === 'dark';
  return customerTheme(segments[0], preference, deviceIsDark);
}
