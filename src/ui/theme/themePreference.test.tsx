/*
 * Renders the hook inside its provider and checks the preference it reports for values that are
 * stored, unreadable or late. The tests write to AsyncStorage directly, so `KEY` has to equal the
 * key the provider reads.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, renderHook } from '@testing-library/react-native';
import { ThemePreferenceProvider, useThemePreference } from './themePreference';

const KEY = '@nolto_sy_customer_theme_preference';

const renderPreference = () => renderHook(useThemePreference, { wrapper: ThemePreferenceProvider });

// The storage outlives a single test, so a "dark" left by one would change what the next one
// reads.
beforeEach(() => AsyncStorage.clear());

// Only the exact words "light" and "dark" count, so "Dark" falls back to "system".
test.each([
  ['dark', 'dark'],
  ['Dark', 'system'],
  ['', 'system'],
])('a stored %p reads as %p', async (stored, themePreference) => {
  await AsyncStorage.setItem(KEY, stored);
  const { result } = await renderPreference();
  expect(result.current).toMatchObject({ themePreference, isThemeHydrated: true });
});

test('a storage that cannot be read leaves the device to decide', async () => {
  jest.mocked(AsyncStorage.getItem).mockRejectedValueOnce(new Error('broken'));
  const { result } = await renderPreference();
  expect(result.current).toMatchObject({ themePreference: 'system', isThemeHydrated: true });
});

test('a choice made before the stored one has been read is kept and stored', async () => {
  // Replaced by the promise's own `resolve`, which lets the test decide when the read ends.
  let finishReading = (_stored: string) => {};
  jest.mocked(AsyncStorage.getItem).mockReturnValueOnce(
    new Promise((resolve) => {
      finishReading = resolve;
    }),
  );
  const { result } = await renderPreference();
  expect(result.current).toMatchObject({ themePreference: 'system', isThemeHydrated: false });

  // The choice has to come before the read ends. The late "light" then only completes the
  // hydration.
  await act(async () => result.current.setThemePreference('dark'));
  await act(async () => finishReading('light'));

  expect(result.current).toMatchObject({ themePreference: 'dark', isThemeHydrated: true });
  expect(await AsyncStorage.getItem(KEY)).toBe('dark');
});
