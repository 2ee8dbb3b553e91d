/*
 * Checks what the pending screen tells an applicant whose application is approved after the
 * sign-in.
 */
import { screen } from '@testing-library/react-native';
import { press, renderRoutes } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { PendingScreen } from './PendingScreen';

test('whoever is approved while the session is still that of an applicant learns how to go on', async () => {
  const { world } = connectSandbox();
  const application = world.applications.find(({ accountId }) => accountId === 'driver-applicant');
  await signIn('driver', { account: 'driver-applicant' });
  // Changed only after the sign-in, so that the session still dates from before the approval.
  if (application) application.status = 'APPROVED';
  await renderRoutes({ '(auth)/pending': PendingScreen }, { initialUrl: '/pending' });
  expect(screen.getByText('Application approved')).toBeOnTheScreen();
  const wayOn = 'Sign out, then sign in again to start working.';
  expect(screen.getByText(wayOn)).toBeOnTheScreen();
  await press('Refresh status');
  // One is the hint in the card, which stays, and the other is the toast that the refresh adds.
  expect(screen.getAllByText(wayOn)).toHaveLength(2);
});
