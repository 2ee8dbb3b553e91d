import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { TenantDriverPayoutsScreen } from './TenantDriverPayoutsScreen';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('notes stay on view when a colleague has deleted the statement meanwhile', async () => {
  const { world } = connectSandbox();
  await signIn('tenant');
  await renderRoutes({ '(tenant)/driver-payouts': TenantDriverPayoutsScreen }, { initialUrl: '/driver-payouts' });
  const [edit] = await waitFor(() => screen.getAllByRole('button', { name: /^Edit · / }));
  if (!edit) throw new Error('There is no statement.');
  await fireEvent.press(edit);
  await fireEvent.changeText(screen.getByLabelText('Notes'), 'He asked for cash');
  world.orders = [];
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  await settle();
  expect(screen.getByText('The requested content could not be found.')).toBeTruthy();
  expect(screen.getByDisplayValue('He asked for cash')).toBeTruthy();
});
