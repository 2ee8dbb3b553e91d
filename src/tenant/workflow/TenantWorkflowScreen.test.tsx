/*
 * Checks that switching off a step is confirmed first, taken back on the screen when the server
 * refuses, and kept when it accepts. The sandbox server answers the requests, and one planned
 * refusal separates the first attempt from the second.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { TenantWorkflowScreen } from './TenantWorkflowScreen';

/** The operator's own step. The first one with this label belongs to the platform: drivers take orders themselves. */
function step() {
  const [, own] = screen.getAllByLabelText('Ready → Assigned');
  if (!own) throw new Error('The operator has no step of its own.');
  return own;
}

async function switchOff() {
  await fireEvent(step(), 'change', { nativeEvent: { value: false } });
  await settle();
  await waitFor(() => screen.getByText(/^Nobody on your team can assign a driver to a ready order/));
  // Only the dialog has opened so far. Nothing is sent before its button is pressed, so the switch
  // still reads on.
  expect(step().props.on).toBe(true);
  await press('Switch off');
}

test('a step of the operator is switched off at the server, and stays on when that is refused', async () => {
  // Tests have no native switch, so turning it back after a refusal logs an error.
  jest.spyOn(console, 'error').mockImplementation(() => undefined);
  const { world } = connectSandbox();
  await signIn('tenant');
  await renderRoutes({ '(tenant)/workflow': TenantWorkflowScreen }, { initialUrl: '/workflow' });
  // step() throws until the list has been read, and waitFor tries again after a throw.
  await waitFor(step);

  planFault(world, { path: '/api/tenant/workflow', method: 'PATCH', kind: 'refuse', status: 403 });
  await switchOff();
  await waitFor(() => screen.getByText('You do not have access to this action.'));
  expect(step().props.on).toBe(true);
  await fireEvent.press(screen.getByRole('button', { name: 'OK' }));

  // The planned refusal is used up by the first attempt, so the same presses now succeed.
  await switchOff();
  await waitFor(() => expect(step().props.on).toBe(false));
  expect(world.closedSteps.size).toBe(1);
});
