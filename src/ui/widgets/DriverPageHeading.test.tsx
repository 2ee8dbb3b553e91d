/*
 * Starts the router directly on a driver page, so there is no earlier screen to return to, and
 * checks where the back button leads.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';
import { Text } from 'react-native';
import { DriverPageHeading } from './DriverPageHeading';

jest.mock('../language/I18nProvider', () => ({ useI18n: () => ({ language: 'ar', t: () => 'رجوع' }) }));

test('a page that was opened from outside the app leads back to the driver workspace', async () => {
  await renderRouter(
    {
      // Both index routes resolve to the same path, so their different texts show which one was
      // opened.
      index: () => <Text>start</Text>,
      '(driver)/index': () => <Text>home</Text>,
      '(driver)/bills': () => <DriverPageHeading title="الفواتير" />,
    },
    { initialUrl: '/(driver)/bills' },
  );
  await fireEvent.press(screen.getByRole('button', { name: 'رجوع' }));
  expect(screen.getByText('home')).toBeOnTheScreen();
});
