/*
 * Drives the address form through its labels and buttons against a sandbox server, then compares
 * the message on the screen with the record that the sandbox holds. The tests cover a change made
 * elsewhere, a request or answer that gets lost, and typing during a save. Each starts with
 * `open`, which connects the sandbox before signing in and rendering, and returns the world and
 * the person's record for the test to manipulate.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { readAgainAfterMessage } from '@/core/queryCache';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import { ProfileGeographySection } from './ProfileGeographySection';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

async function open(account: 'tenant' | 'driver') {
  const { world } = connectSandbox();
  await signIn(account);
  await renderRoutes({ profile: ProfileGeographySection }, { initialUrl: '/profile' });
  await waitFor(() => screen.getByLabelText('Street and building'));
  // The record itself, not a copy: a test writes to it to play a change from elsewhere, and reads
  // it to see what a save left behind.
  return { world, person: world.accounts.find(({ id }) => id === account) };
}

const street = () => screen.getByLabelText('Street and building');

test('an address that was changed elsewhere is not overwritten, and what was typed stays', async () => {
  const { person } = await open('tenant');
  await fireEvent.changeText(street(), 'x');
  expect(screen.getByRole('button', { name: 'Save address' })).toBeDisabled();

  await fireEvent.changeText(street(), '29 May Street');
  const elsewhere = { cityId: 'city-homs', street: 'شارع الدبلان', details: 'قرب الساعة' };
  Object.assign(person ?? {}, { address: { ...elsewhere, updatedAt: '2030-01-01T00:00:00.000Z' } });
  // The address on view is read again before the user saves.
  await act(() => readAgainAfterMessage(false));
  await settle();
  await press('Save address');
  await waitFor(() => screen.getByText(/^Your address was changed elsewhere/));
  expect(street().props.value).toBe('29 May Street');

  // The second press goes through now that the person has been told. Only the street was typed
  // here, so the city and details from elsewhere survive beside it.
  await press('Save address');
  await waitFor(() => screen.getByText('Address saved and synchronised.'));
  expect(person?.address).toMatchObject({ ...elsewhere, street: '29 May Street' });
});

test('an address whose answer is lost is saved all the same, and one that never arrived is not', async () => {
  const { world, person } = await open('driver');
  await fireEvent.changeText(street(), '29 May Street ');
  // With `drop` the request never reaches the server, so the form may only say that nothing is
  // confirmed. With `dropAnswer` the server has saved and only its reply is lost, which must still
  // end in the message of success.
  planFault(world, { path: '/api/profile/geography', method: 'PATCH', kind: 'drop' });
  await press('Save address');
  await waitFor(() => screen.getByText(/^Not confirmed/));
  planFault(world, { path: '/api/profile/geography', method: 'PATCH', kind: 'dropAnswer' });
  await press('Save address');
  await waitFor(() => screen.getByText('Address saved and synchronised.'));
  expect(person?.address?.street).toBe('29 May Street');
});

test('an address takes no text while it is saved, and can then be changed again', async () => {
  const { world, person } = await open('tenant');
  await fireEvent.changeText(street(), '29 May Street ');
  // Both requests wait until their release function is called, so the test can type in the middle
  // of the save and look at the form before the address is read again.
  const saved = holdBack(world, '/api/profile/geography', 'PATCH');
  const readAgain = holdBack(world, '/api/profile/geography', 'GET');
  await press('Save address');
  await fireEvent.changeText(street(), '30 May Street');
  saved();
  await waitFor(() => screen.getByText('Address saved and synchronised.'));
  expect(street().props.value).toBe('29 May Street ');

  await fireEvent.changeText(street(), '30 May Street');
  readAgain();
  await press('Save address');
  await waitFor(() => screen.getByText('Address saved and synchronised.'));
  expect(person?.address?.street).toBe('30 May Street');
});
