/*
 * Opens the pending route as a driver whose application is undecided, with the auth hook replaced
 * by a plain object. The test holds the profile request open, so that it can look at the screen
 * both during the wait and after the answer.
 */
import { userEvent } from '@testing-library/react-native';
import { act, renderRouter, screen } from 'expo-router/testing-library';
import type { AuthContextValue } from '@/core/auth/AuthProvider';
import type { MobileSession } from '@/core/session/record';
import { storage } from '@/platform/storage';
import { testSession } from '@/testing/testSession';
import { PremiumDialogProvider } from '@/ui/dialogs/PremiumDialogProvider';
import { I18nProvider } from '@/ui/language/I18nProvider';
import { WorkspaceHome } from './WorkspaceHome';

/**
 * Jest lifts jest.mock above the imports and lets its factory use outside variables only if their
 * names begin with "mock". The hook reads this one at each call, so a value set later still
 * counts.
 */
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

/**
 * Sets the auth value and the language before rendering, as the first render already needs them.
 * Fields in auth are spread last and can replace the user.
 */
async function openAsApplicant(auth: Partial<AuthContextValue>) {
  const user = testSession({ role: 'driver', applicationOnly: true, accountStatus: 'PENDING' });
  mockAuth = { user, ...auth };
  await storage.write('@nolto_sy_language', 'en');
  await renderRouter({ '(auth)/pending': Pending }, { initialUrl: '/pending' });
}

test('an applicant asks for the status once at a time, and is told when nothing has changed', async () => {
  // Stays unresolved during both presses, so the second falls within the first request.
  const answer = Promise.withResolvers<MobileSession>();
  const refreshProfile = jest.fn(() => answer.promise);
  await openAsApplicant({ refreshProfile });
  const refresh = screen.getByRole('button', { name: 'Refresh status' });

  await userEvent.press(refresh);
  await userEvent.press(refresh);
  expect(refreshProfile).toHaveBeenCalledTimes(1);
  expect(refresh).toBeDisabled();

  // Resolved inside act, so that the updates it causes are applied before the expectations run.
  await act(async () => answer.resolve(testSession({ applicationOnly: true })));
  expect(await screen.findByText('Your application status has not changed yet.')).toBeTruthy();
  expect(refresh).toBeEnabled();
});
