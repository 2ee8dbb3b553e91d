/*
 * Takes a tenant's sign-up from a kept form to the documents against the sandbox server, while
 * some requests are dropped on the way. It shows that unreadable zones do not block the applicant,
 * and that a choice is required as soon as they can be read.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { press, renderRoutes } from '@/testing/renderRoutes';
import { planFault } from '../../../../sandbox/server/faults';
import { connectSandbox } from '../../../../sandbox/server/inTests';
import { keepForm } from '../form/keptForms';
import { TenantRegistrationScreen } from './TenantRegistrationScreen';

const PATH = '/(auth)/signup/tenant';
const password = 'a very long password';
const form = {
  firstName: 'Karam',
  email: 'karam@example.com',
  phone: '0944 300 200',
  companyName: 'Barada Couriers',
  countryId: 'sy',
  cityId: 'city-damascus',
  street: 'Al-Jalaa 4',
};

test('an operator applies while the zones cannot be read, and chooses one if they arrive in time', async () => {
  const { world } = connectSandbox();
  // The form has to be kept before the screen is rendered, or there would be nothing to go on
  // with. Passwords are not part of it and are typed below.
  await keepForm('tenant', form);
  planFault(world, { path: '/api/superadmin/geo/cities/city-damascus/zones', kind: 'drop', next: 2 });
  await renderRoutes({ [PATH.slice(1)]: TenantRegistrationScreen }, { initialUrl: PATH });
  await press('Go on with it');
  await fireEvent.changeText(screen.getByLabelText('Password'), password);
  await fireEvent.changeText(screen.getByLabelText('Confirm password'), password);
  // Contact, business and address are complete, so three presses lead to the zones.
  for (let step = 1; step <= 3; step += 1) await press('Next');
  await press('Retry');
  await press('Next');
  planFault(world, { path: '/api/tenant/signup', kind: 'drop' });
  await press('Next');
  await press('OK');
  expect(screen.getByText('Review application')).toBeTruthy();

  // Once the zones have arrived, the empty choice no longer passes. Going on from the review
  // therefore ends at a disabled button until a zone is ticked.
  await act(() => jest.advanceTimersByTimeAsync(30_000));
  await press('Next');
  expect(screen.getByRole('button', { name: 'Next' })).toBeDisabled();
  await press('Malki', 'checkbox');
  await press('Next');
  await press('Next');
  expect(screen.getByRole('button', { name: 'Upload document: Company registration' })).toBeTruthy();
  expect(world.applications.at(-1)?.details).toMatchObject({ email: form.email });
});
