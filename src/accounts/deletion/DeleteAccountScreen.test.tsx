import { screen } from '@testing-library/react-native';
import { renderRoutes } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { DeleteAccountScreen } from './DeleteAccountScreen';

test.each([
  ['driver', /^Go offline before deleting/],
  ['merchant', /^Close the store before deleting/],
  ['tenant', /^Active stores must be closed/],
] as const)('a %s reads what has to be done before the account can go', async (role, blocker) => {
  const { world } = connectSandbox();
  for (const driver of world.drivers) driver.isOnline = true;
  for (const store of world.stores) store.isOpen = true;
  await signIn(role);
  await renderRoutes({ 'legal/delete-account': DeleteAccountScreen }, { initialUrl: '/legal/delete-account' });
  expect(await screen.findByText(blocker)).toBeTruthy();
});
