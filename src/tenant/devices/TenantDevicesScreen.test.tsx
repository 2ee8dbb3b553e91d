/*
 * Runs the devices screen against the sandbox server and changes the selected store while a code
 * is being requested.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import { TenantDevicesScreen } from './TenantDevicesScreen';

test('an activation code stands under the store for which it was requested, whichever is pressed meanwhile', async () => {
  const { world } = connectSandbox();
  await signIn('tenant');
  await renderRoutes({ '(tenant)/devices': TenantDevicesScreen }, { initialUrl: '/devices' });
  await settle();
  const choose = (store: string) => fireEvent.press(screen.getByRole('radio', { name: store }));
  await press('New activation code');
  await choose('Yasmin al-Sham');
  // The answer is held until letAnswer is called, which leaves time to press another store.
  const letAnswer = holdBack(world, '/api/tenant/devices/activation-codes');
  await press('Generate code');
  await choose('Qasioun Bakery');
  letAnswer();
  await settle();
  expect(screen.getByText(/^NDV-/)).toBeTruthy();
  // The form with its list of stores is gone by now, so this name can only be the code's label.
  expect(screen.getByText('Yasmin al-Sham')).toBeTruthy();
});
