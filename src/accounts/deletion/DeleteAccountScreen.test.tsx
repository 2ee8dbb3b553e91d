/*
 * Drives the deletion screen against the sandbox server, from sign-in to what is left in its
 * world. The tests cover three paths: an account that is held back and reads why, a refusal that
 * comes although the form was offered, and an applicant who leaves from the pending screen. Each
 * test prepares the world before it renders, since the screen asks for the state of the account
 * when it opens.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { place, press, renderRoutes } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { PASSWORD } from '../../../sandbox/accounts/accounts';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { PendingScreen } from '../applications/PendingScreen';
import { DeleteAccountScreen } from './DeleteAccountScreen';

// The patterns are bound to the start alone, since blockerLabel puts the count in brackets after
// the sentence.
test.each([
  ['driver', /^Go offline before deleting/],
  ['merchant', /^Close the store before deleting/],
  ['tenant', /^Active stores must be closed/],
  ['driver', /^A Driver payout remains unsettled/],
  ['merchant', /^A settlement or invoice remains open/],
  ['tenant', /^Tenant invoices remain unpaid/],
] as const)('a %s reads what has to be done before the account can go', async (role, blocker) => {
  const { world } = connectSandbox();
  // Online drivers and open stores bring about the first two blockers; the table's other rows need
  // no change to the world here.
  for (const driver of world.drivers) driver.isOnline = true;
  for (const store of world.stores) store.isOpen = true;
  await signIn(role);
  await renderRoutes({ 'legal/delete-account': DeleteAccountScreen }, { initialUrl: '/legal/delete-account' });
  expect(await screen.findByText(blocker)).toBeTruthy();
});

test('whoever is refused reads what is still open, also where the check before found nothing, and can go after that', async () => {
  const { world } = connectSandbox();
  // Without orders the customer is eligible, and only then does the screen show the form.
  world.orders = [];
  await signIn('customer');
  await renderRoutes({ 'legal/delete-account': DeleteAccountScreen }, { initialUrl: '/legal/delete-account' });
  await fireEvent.changeText(await screen.findByLabelText('Current password'), PASSWORD);
  await fireEvent.changeText(screen.getByLabelText('Type the confirmation phrase'), 'DELETE MY ACCOUNT');
  await press('I understand that this action is permanent.', 'checkbox');
  const body = { blockers: [{ code: 'OPEN_CUSTOMER_DISPUTE', count: 1 }] };
  // The refusal is planned after the form is on the screen, so the check has found nothing and the
  // blocker can come from the 409 alone.
  planFault(world, { path: '/api/account/deletion', method: 'POST', kind: 'refuse', status: 409, body });
  await press('Delete my account permanently');
  expect(await screen.findByText(/A Customer dispute remains open. \(1\)/)).toBeOnTheScreen();
  // Pressed again without typing anything, which also shows that a refusal leaves the form filled
  // in.
  await press('Delete my account permanently');
  expect(world.accounts.some(({ id }) => id === 'customer')).toBe(false);
});

test('whoever has applied for the wrong role gets out, and nobody goes on reviewing the application', async () => {
  const { world } = connectSandbox();
  // A function, so that the last line looks at the world anew and not at a list taken before the
  // deletion.
  const applications = () => world.applications.filter(({ accountId }) => accountId === 'driver-applicant');
  expect(applications()).toHaveLength(1);
  await signIn('driver', { account: 'driver-applicant' });
  const screens = {
    '(auth)/pending': PendingScreen,
    '(auth)/role-select': place('the roles'),
    'legal/delete-account': DeleteAccountScreen,
  };
  await renderRoutes(screens, { initialUrl: '/pending' });
  await press('Delete account');
  await fireEvent.changeText(await screen.findByLabelText('Current password'), PASSWORD);
  await fireEvent.changeText(screen.getByLabelText('Type the confirmation phrase'), 'DELETE MY ACCOUNT');
  await press('I understand that this action is permanent.', 'checkbox');
  await press('Delete my account permanently');
  expect(await screen.findByText('the roles')).toBeOnTheScreen();
  expect(applications()).toEqual([]);
});
