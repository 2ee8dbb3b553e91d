/*
 * Checks that the control marks the device's scheme until the person presses an option, and that
 * the stored choice then outlasts a change of the device's setting.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useColorScheme } from 'react-native';
import { storage } from '@/platform/storage';
import { ThemePreferenceProvider } from '../theme/themePreference';
import { HomeThemeControl } from './HomeThemeControl';

jest.mock('expo-router', () => ({ useSegments: () => ['(driver)'] }));
jest.mock('../language/I18nProvider', () => ({ useI18n: () => ({ language: 'en' }) }));
// Replaces the module behind react-native's useColorScheme export, so the provider sees the mocked
// value too. The __esModule flag makes default resolve to the mock.
jest.mock('react-native/Libraries/Utilities/useColorScheme', () => ({ __esModule: true, default: jest.fn() }));

test("marks what the device has chosen, and a press makes it the person's own choice", async () => {
  jest.mocked(useColorScheme).mockReturnValue('dark');
  const control = (
    <ThemePreferenceProvider>
      <HomeThemeControl />
    </ThemePreferenceProvider>
  );
  const { rerender } = await render(control);
  expect(screen.getByRole('radio', { name: 'Dark' })).toBeChecked();
  // Dark is already marked here, yet the press has to store it, since until now it came only from
  // the device.
  await fireEvent.press(screen.getByRole('radio', { name: 'Dark' }));
  expect(await storage.read('@nolto_sy_customer_theme_preference')).toBe('dark');

  jest.mocked(useColorScheme).mockReturnValue('light');
  await rerender(control);
  expect(screen.getByRole('radio', { name: 'Dark' })).toBeChecked();
  await fireEvent.press(screen.getByRole('radio', { name: 'Light' }));
  expect(screen.getByRole('radio', { name: 'Light' })).toBeChecked();
});
