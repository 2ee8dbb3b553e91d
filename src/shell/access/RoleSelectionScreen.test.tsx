/*
 * Runs role selection in a small in-memory router and follows presses through to the address they
 * open. Each test starts from a fresh render at /role-select, and the sign-in route draws nothing,
 * because only its path and parameters are checked.
 */
import { userEvent } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { storage } from '@/platform/storage';
import { I18nProvider } from '@/ui/language/I18nProvider';
import { RoleSelectionScreen } from './RoleSelectionScreen';

function Screen() {
  return (
    <I18nProvider>
      <RoleSelectionScreen />
    </I18nProvider>
  );
}

beforeEach(async () => {
  // Has to come before the render: the tests find buttons and radios by their English names.
  await storage.write('@nolto_sy_language', 'en');
  await renderRouter({ '(auth)/role-select': Screen, '(auth)/login': () => null }, { initialUrl: '/role-select' });
});

test('Next waits for a choice and opens the sign-in of the portal chosen last', async () => {
  const next = screen.getByRole('button', { name: 'Next' });
  expect(next).toBeDisabled();
  // Pressing the disabled button checks that it really leads nowhere, beyond being reported as
  // disabled.
  await userEvent.press(next);
  expect(screen).toHavePathname('/role-select');

  // Two choices in a row show that the later one replaces the earlier one.
  await userEvent.press(screen.getByRole('radio', { name: 'Tenant' }));
  await userEvent.press(screen.getByRole('radio', { name: 'Support' }));
  expect(screen.getByRole('radio', { name: 'Tenant' })).not.toBeChecked();
  expect(screen.getByRole('radio', { name: 'Support' })).toBeChecked();

  await userEvent.press(screen.getByRole('button', { name: 'Next' }));
  expect(screen).toHavePathnameWithParams('/login?role=support');
});

test('the superadmin signs in without choosing a portal', async () => {
  await userEvent.press(screen.getByRole('button', { name: 'Super Admin sign in' }));
  expect(screen).toHavePathnameWithParams('/login?role=superadmin');
});
