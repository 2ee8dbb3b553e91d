import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { TenantDriverPayoutsScreen } from './TenantDriverPayoutsScreen';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** Opens what the first such button of the list leads to. */
async function openFirst(button: RegExp) {
  const { world } = connectSandbox();
  await signIn('tenant');
  await renderRoutes({ '(tenant)/driver-payouts': TenantDriverPayoutsScreen }, { initialUrl: '/driver-payouts' });
  const [first] = await waitFor(() => screen.getAllByRole('button', { name: button }));
  if (!first) throw new Error('There is no statement.');
  await fireEvent.press(first);
  return world;
}

test('notes stay on view when a colleague has deleted the statement meanwhile', async () => {
  const world = await openFirst(/^Edit · /);
  await fireEvent.changeText(screen.getByLabelText('Notes'), 'He asked for cash');
  world.orders = [];
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  await settle();
  expect(screen.getByText('The requested content could not be found.')).toBeTruthy();
  expect(screen.getByDisplayValue('He asked for cash')).toBeTruthy();
});

test('a payment without an answer is soon seen among the facts, and cannot be noted again', async () => {
  const world = await openFirst(/^Mark paid · /);
  await fireEvent.changeText(screen.getByLabelText('Bank transfer reference'), 'TR-55');
  await act(() => jest.advanceTimersByTimeAsync(1000));
  planFault(world, { path: '/api/tenant/driver-payouts', method: 'PATCH', kind: 'dropAnswer' });
  planFault(world, { path: '/api/tenant/driver-payouts', method: 'GET', kind: 'drop', next: 2 });
  const markPaid = () => screen.getByRole('button', { name: 'Mark paid' });
  await fireEvent.press(markPaid());
  await settle();
  expect(screen.getByText(/^Not confirmed/)).toBeTruthy();
  await act(() => jest.advanceTimersByTimeAsync(5000));
  await settle();
  expect(screen.queryByText(/^Not confirmed/)).toBeNull();
  expect(screen.getByText(/TR-55/)).toBeTruthy();
  expect(markPaid()).toBeDisabled();
});
