/*
 * Runs the sign-in form against the sandbox server, with plain places standing in for the screens
 * it can lead to. Time is faked: a sign-in shows its outcome only after the cover has had its
 * shortest time, so tests move the clock past that before they look for a sentence or a screen.
 * Faults are planned before the form is sent.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { secureStorage } from '@/platform/secureStorage';
import { StorageError } from '@/platform/storage';
import { place, renderRoutes, settle } from '@/testing/renderRoutes';
import { PASSWORD } from '../../../sandbox/accounts/accounts';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { LoginScreen } from './LoginScreen';

const FAILED = 'Unable to sign in. Check your credentials and try again.';

const routes = {
  index: place('first screen'),
  '(auth)/login': LoginScreen,
  '(auth)/pending': place('application'),
  '(auth)/signup/[role]': place('sign-up'),
  '(merchant)/merchant-support': place("the store's support"),
};

/**
 * Takes the raw query, so that each test sets the portal, and an email where it needs one, just as
 * a link would.
 */
const open = (parameters: string) => renderRoutes(routes, { initialUrl: `/(auth)/login?${parameters}` });
/**
 * Wrapped in act, and asynchronous, so that promises settled by the timers have also updated the
 * screen when it returns.
 */
const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
const signInButton = () => screen.getByRole('button', { name: 'Sign In' });

async function signIn(email: string, password: string) {
  await fireEvent.changeText(screen.getByLabelText('Email'), email);
  await fireEvent.changeText(screen.getByLabelText('Password'), password);
  await fireEvent.press(signInButton());
}

test('the button waits for both fields', async () => {
  const { world } = connectSandbox();
  await open('role=customer&email=new@devid.example');
  expect(screen.getByLabelText('Email')).toHaveDisplayValue('new@devid.example');
  expect(signInButton()).toBeDisabled();

  // The keyboard's submit key does not go through the disabled button, so the form has to refuse
  // by itself while a field is empty.
  await fireEvent(screen.getByLabelText('Password'), 'submitEditing');
  expect(world.received.filter(({ path }) => path === '/api/auth/login')).toHaveLength(0);

  // One character is enough: the form asks only that both fields are filled and leaves judging
  // them to the server.
  await fireEvent.changeText(screen.getByLabelText('Password'), 'x');
  expect(signInButton()).toBeEnabled();
});

test('a wrong password shows one sentence after the cover, and keeps what was typed', async () => {
  connectSandbox();
  await open('role=driver');
  // Makes the password visible first, so that the end of the test can show that this choice also
  // outlives the cover.
  await fireEvent.press(screen.getByRole('button', { name: 'Show password' }));
  await signIn('driver@devid.example', 'wrong');

  // The cover lasts at least 1200 ms. At 1150 it must still hide the outcome; 100 more make 1250,
  // and the sentence may show.
  await pass(1150);
  expect(screen.getByLabelText('NOLTO Devid driver application loading')).toBeTruthy();
  expect(screen.queryByText(FAILED)).toBeNull();

  await pass(100);
  expect(screen.getByText(FAILED)).toBeTruthy();
  expect(screen.getByLabelText('Email')).toHaveDisplayValue('driver@devid.example');
  expect(screen.getByLabelText('Password')).toHaveDisplayValue('wrong');
  expect(screen.getByRole('button', { name: 'Hide password' })).toBeTruthy();
});

test('the cover stays for its time even when the server answers at once', async () => {
  connectSandbox();
  await open('role=customer');
  await signIn('customer@devid.example', PASSWORD);

  // The same 1150 and 1250 ms as for a failure, here for a success: a quick answer must not cut
  // the cover short.
  await pass(1150);
  expect(screen.getByLabelText('NOLTO Devid customer application loading')).toBeTruthy();
  await pass(100);
  expect(screen.getByText('first screen')).toBeTruthy();
});

// The last two rows are one case looked at twice, as a wrong portal shows both the usual sentence
// and the one that names the portal. The support portal sends people on by what their account is:
// a merchant to the store's support, an applicant to the application.
test.each([
  { portal: 'merchant', account: 'merchant', arrives: 'first screen' },
  { portal: 'support', account: 'merchant', arrives: "the store's support" },
  { portal: 'support', account: 'driver-applicant', arrives: 'application' },
  { portal: 'driver', account: 'merchant', arrives: FAILED },
  { portal: 'driver', account: 'merchant', arrives: 'You are signing in as a driver.' },
])('$account on the $portal portal: $arrives', async ({ portal, account, arrives }) => {
  connectSandbox();
  await open(`role=${portal}`);
  await signIn(`${account}@devid.example`, PASSWORD);
  // 1300 ms is past the shortest cover time of 1200.
  await pass(1300);
  expect(screen.getByText(arrives)).toBeTruthy();
});

const login = '/api/auth/login';

test.each([
  ['without a network', { kind: 'drop', path: login }],
  ['with a server that is out of order', { kind: 'refuse', status: 503, path: login }],
] as const)('%s nobody has to doubt the password', async (_, fault) => {
  // The fault names the login path, so other requests of the app are answered as usual.
  planFault(connectSandbox().world, fault);
  await open('role=customer');
  await signIn('customer@devid.example', PASSWORD);
  await settle();
  await pass(1300);
  // The usual sentence still stands; the second one adds that the password was not checked.
  expect(screen.getByText(FAILED)).toBeTruthy();
  expect(screen.getByText(/^The server could not be reached/)).toBeTruthy();
});

test('after too many attempts the form says to wait', async () => {
  planFault(connectSandbox().world, { kind: 'refuse', status: 429, path: login });
  await open('role=customer');
  await signIn('customer@devid.example', PASSWORD);
  await settle();
  await pass(1300);
  expect(screen.getByText(/^There were too many attempts/)).toBeTruthy();
  // Only one hint is shown at a time, and the one about waiting goes before the one about the
  // portal.
  expect(screen.queryByText(/^You are signing in/)).toBeNull();
});

test('a phone that cannot store the session says so, and does not blame the password', async () => {
  connectSandbox();
  await open('role=customer');
  // The server accepts the sign-in, but writing to secure storage fails on the phone, so the
  // failure is no ApiError.
  const write = jest.spyOn(secureStorage, 'write').mockRejectedValue(new StorageError());
  await signIn('customer@devid.example', PASSWORD);
  await pass(1300);
  // Put back before the assertions, so that one that fails does not leave the storage broken for
  // later tests.
  write.mockRestore();
  expect(screen.getByText(/^This phone cannot store your sign-in/)).toBeTruthy();
  expect(screen.queryByText(FAILED)).toBeNull();
});

test('a tenant can ask for an account, and a support agent is not asked', async () => {
  connectSandbox();
  await open('role=support');
  expect(screen.queryByText("Don't have an account?")).toBeNull();
  // Takes the support form away, so that the queries below find the tenant's form alone.
  await screen.unmount();
  await open('role=tenant');
  await fireEvent.press(screen.getByRole('link', { name: 'Request account' }));
  expect(screen.getByText('sign-up')).toBeTruthy();
});
