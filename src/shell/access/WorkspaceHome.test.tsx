import { userEvent } from '@testing-library/react-native';
import { act, renderRouter, screen } from 'expo-router/testing-library';
import { Text } from 'react-native';
import type { AuthContextValue } from '@/core/auth/AuthProvider';
import type { MobileSession } from '@/core/session/record';
import { storage } from '@/platform/storage';
import { PremiumDialogProvider } from '@/ui/dialogs/PremiumDialogProvider';
import { I18nProvider } from '@/ui/language/I18nProvider';
import { testSession } from './testSession';
import { WorkspaceHome } from './WorkspaceHome';

let mockAuth: Partial<AuthContextValue>;

jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => mockAuth }));

function Pending() {
  return (
    <I18nProvider>
      <PremiumDialogProvider>
        <WorkspaceHome />
      </PremiumDialogProvider>
    </I18nProvider>
  );
}

async function openAsApplicant(auth: Partial<AuthContextValue>) {
  const user = testSession({ role: 'driver', applicationOnly: true, accountStatus: 'PENDING' });
  mockAuth = { user, ...auth };
  await storage.write('@nolto_sy_language', 'en');
  await renderRouter(
    { '(auth)/pending': Pending, '(auth)/role-select': () => <Text>role selection</Text> },
    { initialUrl: '/pending' },
  );
}

/** A dialog lies over the page, so its button comes after one of the same name below. */
function topButton(name: string) {
  const button = screen.getAllByRole('button', { name }).at(-1);
  if (!button) throw new Error(`There is no button "${name}".`);
  return button;
}

test('signing out leads to role selection, also when the server could not be told', async () => {
  await openAsApplicant({ logout: jest.fn(async () => Promise.reject(new Error('offline'))) });
  await userEvent.press(topButton('Sign out'));
  await userEvent.press(topButton('Sign out'));
  expect(await screen.findByText('role selection')).toBeTruthy();
});

test('an applicant asks for the status once at a time, and is told when nothing has changed', async () => {
  const answer = Promise.withResolvers<MobileSession>();
  const refreshProfile = jest.fn(() => answer.promise);
  await openAsApplicant({ refreshProfile });
  const refresh = screen.getByRole('button', { name: 'Refresh status' });

  await userEvent.press(refresh);
  await userEvent.press(refresh);
  expect(refreshProfile).toHaveBeenCalledTimes(1);
  expect(refresh).toBeDisabled();

  await act(async () => answer.resolve(testSession({ applicationOnly: true })));
  expect(await screen.findByText('Your application status has not changed yet.')).toBeTruthy();
  expect(refresh).toBeEnabled();
});
