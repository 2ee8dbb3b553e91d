import { act, fireEvent, screen } from '@testing-library/react-native';
import { useLocalSearchParams } from 'expo-router';
import { Keyboard, Text } from 'react-native';
import { renderRoutes } from '@/testing/renderRoutes';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { ForgotPasswordScreen } from './ForgotPasswordScreen';

const PATH = '/api/auth/forgot-password';

/**
 * Printing the role makes the route parameter visible, so a test can tell which portal the person
 * is led back to.
 */
function SignIn() {
  return <Text>{`sign in as ${useLocalSearchParams().role}`}</Text>;
}

const routes = { '(auth)/forgot-password': ForgotPasswordScreen, '(auth)/login': SignIn };
const sendButton = () => screen.getByRole('button', { name: 'Send instructions' });

async function send(email: string) {
  await fireEvent.changeText(screen.getByLabelText('Email'), email);
  await fireEvent.press(sendButton());
}

// An empty role in the address counts as none, which is why those rows lead to the customer
// sign-in.
test.each([
  { answer: 'accepts the address', status: 200, role: 'tenant', leadsTo: 'sign in as tenant' },
  { answer: 'refuses it', status: 404, role: '', leadsTo: 'sign in as customer' },
  { answer: 'stumbles over it', status: 500, role: '', leadsTo: 'sign in as customer' },
])('the person reads the same when the server $answer', async ({ status, role, leadsTo }) => {
  const { world } = connectSandbox();
  if (status !== 200) planFault(world, { path: PATH, kind: 'refuse', status });
  await renderRoutes(routes, { initialUrl: `/(auth)/forgot-password?role=${role}` });
  await send('  layla@devid.example ');
  // Proves that the request arrived and got the planned status; otherwise the refusal rows could
  // pass without any refusal. The spaces typed around the address must not stop it from being
  // sent.
  expect(world.received.find(({ path }) => path === PATH)).toMatchObject({ status });

  expect(screen.getByText('Check your inbox for the next step.')).toBeTruthy();
  await fireEvent.press(screen.getByRole('button', { name: 'OK' }));
  // The dialog's action may run from a timer, so pending timers are run before the next screen is
  // looked for.
  await act(() => jest.runOnlyPendingTimersAsync());
  expect(screen.getByText(leadsTo)).toBeTruthy();
});

// These are the cases in which the address was never looked at, each with its own sentence.
test.each([
  [{ kind: 'drop' }, 'Unable to connect. Check your connection and try again.'],
  [{ kind: 'refuse', status: 503 }, 'The service is temporarily unavailable. Please try again.'],
  [{ kind: 'refuse', status: 429 }, 'There were too many attempts. Wait a few minutes before you try again.'],
] as const)('when nothing was sent (%j), the address stays and can be sent again', async (fault, sentence) => {
  const { world } = connectSandbox();
  planFault(world, { path: PATH, ...fault });
  const closeKeyboard = jest.spyOn(Keyboard, 'dismiss');
  await renderRoutes(routes, { initialUrl: '/(auth)/forgot-password' });
  await send('layla@devid.example');

  expect(screen.getByText(sentence)).toBeTruthy();
  expect(closeKeyboard).toHaveBeenCalled();
  expect(screen.getByLabelText('Email')).toHaveDisplayValue('layla@devid.example');

  // The planned fault is used up by the first request, so the second press gets through. The old
  // sentence must be gone by then.
  await fireEvent.press(sendButton());
  expect(screen.queryByText(sentence)).toBeNull();
  expect(screen.getByText('Check your inbox for the next step.')).toBeTruthy();
});

// From nothing at all to a missing name or a domain without a dot: the button stays disabled for
// each, so no request can be made by pressing it.
test.each(['', 'layla', 'layla@devid', '@devid.example'])('%p is no address to write to', async (email) => {
  connectSandbox();
  await renderRoutes(routes, { initialUrl: '/(auth)/forgot-password' });
  await fireEvent.changeText(screen.getByLabelText('Email'), email);
  expect(sendButton()).toBeDisabled();
});
