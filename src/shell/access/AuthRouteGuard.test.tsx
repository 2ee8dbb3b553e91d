/*
 * Runs the real root navigator and start screen against a sign-in state that each test sets by
 * hand, with plain named texts in place of the other screens. A test opens a URL in one state,
 * moves to another, and reads from the visible text where the guard has led the person. Together
 * the cases cover the landing place of each role, links that wait for a session, covered screens
 * that keep their content, and the reason shown beside the portals.
 */
import { userEvent } from '@testing-library/react-native';
import { router, Stack, useLocalSearchParams } from 'expo-router';
import { act, renderRouter, screen } from 'expo-router/testing-library';
import { useState } from 'react';
import { Text, TextInput } from 'react-native';
import type { AuthContextValue } from '@/core/auth/AuthProvider';
import type { MobileSession } from '@/core/session/record';
import { storage } from '@/platform/storage';
import { testSession } from '@/testing/testSession';
import { I18nProvider } from '@/ui/language/I18nProvider';
import { RootLayoutNav } from '../start/RootLayoutNav';
import { IndexScreen } from './IndexScreen';

type SignInState = Pick<AuthContextValue, 'user' | 'sessionVerification' | 'hasExpired'>;

/**
 * Read once, as the initial state of Layout, so it has to be set before the router renders.
 */
let startState: SignInState;
/**
 * Filled in while Layout renders; calling it before that would fail.
 */
let setSignIn: (state: SignInState) => void;
const refreshProfile = jest.fn(async () => null);
/**
 * Signing out takes effect at once here, so the guard sees the same change of state as after a
 * real logout.
 */
const logout = jest.fn(async () => setSignIn(anonymous));
/**
 * Jest moves the mock call below above the imports, and lets its factory refer to outer variables
 * only if their names begin with "mock".
 */
let mockAuth: Partial<AuthContextValue>;

// The factory returns a function that reads mockAuth at each call, so every render gets the
// current state and not the one from load time.
jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => mockAuth }));

const checking: SignInState = { user: null, sessionVerification: 'checking' };
const unverified: SignInState = { user: null, sessionVerification: 'unverified' };
const anonymous: SignInState = { user: null, sessionVerification: 'anonymous' };
const verified = (user: MobileSession): SignInState => ({ user, sessionVerification: 'verified' });

/** The whole navigator, with a sign-in state that the test sets. */
function Layout() {
  const [state, setState] = useState(startState);
  setSignIn = setState;
  // Assigned during render and before the children render, so that their useAuth calls already see
  // the new state. The two flags derive from the verification: 'unverified' makes both false, even
  // while a user is held.
  mockAuth = {
    ...state,
    isLoading: state.sessionVerification === 'checking',
    isAuthenticated: state.sessionVerification === 'verified',
    refreshProfile,
    logout,
  };
  return (
    <I18nProvider>
      <RootLayoutNav />
    </I18nProvider>
  );
}

/**
 * Shows the route parameters and a field that keeps its own text. The field reveals whether a
 * screen stayed mounted or was built anew.
 */
function Order() {
  const { id, tab } = useLocalSearchParams();
  return (
    <>
      <Text>{`order ${id} ${tab}`}</Text>
      <TextInput aria-label="note" />
    </>
  );
}

/**
 * Each area gets a stack layout and a home screen that shows its name, such as "(driver) home".
 */
const areas = ['(customer)', '(driver)', '(merchant)', '(tenant)', 'support', 'superadmin', 'legal'];

const named = (name: string) => () => <Text>{name}</Text>;

/**
 * Sets the state and the language first, since both are read once the tree mounts; the texts
 * expected below are English.
 */
async function open(initialUrl: string, state: SignInState) {
  startState = state;
  await storage.write('@nolto_sy_language', 'en');
  await renderRouter(
    {
      ...Object.fromEntries(
        areas.flatMap((area) => [
          [`${area}/_layout`, Stack],
          [`${area}/index`, named(`${area} home`)],
        ]),
      ),
      _layout: Layout,
      index: IndexScreen,
      '+not-found': named('not found'),
      '(auth)/_layout': Stack,
      'device-setup': named('device setup'),
      '(auth)/role-select': named('role selection'),
      '(auth)/login': named('login'),
      '(auth)/pending': named('pending'),
      '(customer)/orders/[id]': Order,
      '(driver)/missions': named('missions'),
    },
    { initialUrl },
  );
}

/**
 * The async act also lets effects and the navigation they start finish, so that a test can read
 * the final route right away.
 */
const become = (state: SignInState) => act(async () => setSignIn(state));

const customer = testSession();
/**
 * A driver by role, but with an application only: it must land on the pending screen and not in
 * the driver area.
 */
const applicant = testSession({
  role: 'driver',
  applicationOnly: true,
  accountStatus: 'PENDING',
  approvalStatus: 'PENDING',
});

test.each([
  { who: 'nobody', state: anonymous, landsOn: 'role selection' },
  { who: 'a customer', state: verified(customer), landsOn: '(customer) home' },
  { who: 'a driver', state: verified(testSession({ role: 'driver' })), landsOn: '(driver) home' },
  { who: 'a merchant', state: verified(testSession({ role: 'merchant' })), landsOn: '(merchant) home' },
  { who: 'a tenant', state: verified(testSession({ role: 'tenant' })), landsOn: '(tenant) home' },
  { who: 'a support agent', state: verified(testSession({ role: 'support' })), landsOn: 'support home' },
  { who: 'a superadmin', state: verified(testSession({ role: 'superadmin' })), landsOn: 'superadmin home' },
  { who: 'an applicant', state: verified(applicant), landsOn: 'pending' },
  {
    who: 'a suspended account',
    state: verified(testSession({ accountStatus: 'SUSPENDED', isActive: false })),
    landsOn: 'role selection',
  },
  {
    who: 'an account under review without an application',
    state: verified(testSession({ role: 'merchant', accountStatus: 'PENDING', approvalStatus: 'PENDING' })),
    landsOn: 'pending',
  },
])('the start leads $who to "$landsOn"', async ({ state, landsOn }) => {
  // Starting from 'checking' puts the start route on screen before the answer arrives, as in a
  // cold start.
  await open('/', checking);
  await become(state);
  expect(screen.getByText(landsOn)).toBeTruthy();
  // Reaching the right route is not enough: the loading cover has to be gone as well.
  expect(screen.queryByLabelText(/loading/)).toBeNull();
});

// An approved driver whose session holds only a cookie is expected at the login, not at the driver
// home.
test.each([
  { token: 'a token', session: { accessToken: 'token' }, leadsTo: '(driver) home' },
  { token: 'only a cookie', session: { kxSession: 'cookie' }, leadsTo: 'login' },
])('an applicant with $token is sent on as soon as the account is approved', async ({ session, leadsTo }) => {
  await open('/', verified(applicant));
  await become(verified(testSession({ role: 'driver', ...session })));
  expect(screen.getByText(leadsTo)).toBeTruthy();
});

test('a link waits for the session, then opens with its parameters', async () => {
  await open('/(customer)/orders/12?tab=items', checking);
  expect(screen.getByLabelText('NOLTO Devid application loading')).toBeTruthy();

  // The path gives id 12 and the query gives tab "items"; the text below proves that both survived
  // the wait.
  await become(verified(customer));
  expect(screen.getByText('order 12 items')).toBeTruthy();
});

test.each(['/(driver)/missions', '/device-setup'])(
  'the link %s, which is closed to customers, leads a customer home',
  async (link) => {
    await open(link, checking);
    await become(verified(customer));
    expect(screen.getByText('(customer) home')).toBeTruthy();
  },
);

describe('when the server does not confirm a session any more', () => {
  // Keeps the user while the verification changes, which sets an unconfirmed session apart from a
  // signed-out one.
  const held = (sessionVerification: SignInState['sessionVerification']) => ({ user: customer, sessionVerification });

  // Leaves a typed note on a pushed order screen and then loses the confirmation. The retry
  // changes no state by itself, because refreshProfile is a mock, so the steps to 'checking' and
  // back are made by hand. Both tests below start from the covered screen.
  beforeEach(async () => {
    await open('/', verified(customer));
    await act(async () => router.push('/(customer)/orders/12?tab=items'));
    await userEvent.type(screen.getByLabelText('note'), 'second floor');

    await become(held('unverified'));
    expect(screen.getByText('Session verification unavailable')).toBeTruthy();
    // The field is hidden from queries but still mounted; the next test finds its text again.
    expect(screen.queryByLabelText('note')).toBeNull();
    await userEvent.press(screen.getByRole('button', { name: 'Verify again' }));
    expect(refreshProfile).toHaveBeenCalled();
    await become(held('checking'));
    await become(held('unverified'));
  });

  test('the same person finds everything as they left it', async () => {
    // A new session object with a new token still counts as the same person.
    await become(verified({ ...customer, accessToken: 'renewed' }));
    expect(screen.getByText('order 12 items')).toBeTruthy();
    expect(screen.getByLabelText('note')).toHaveDisplayValue('second floor');
  });

  test('another person begins at their own start and finds nothing of the last one', async () => {
    await become(verified(testSession({ authUserId: 'user-2' })));
    expect(screen.getByText('(customer) home')).toBeTruthy();
    // Opening the same order again must give an empty field, which shows that the former person's
    // screen was not reused.
    await act(async () => router.push('/(customer)/orders/12'));
    expect(screen.getByLabelText('note')).toHaveDisplayValue('');
  });
});

// With no user held, the signed-out routes stay uncovered, and the retry comes from the banner
// instead of the cover.
test('the signed-out screens stay open without a confirmation, and offer to ask for it again', async () => {
  await open('/(auth)/login', unverified);
  expect(screen.getByText('login')).toBeTruthy();
  await userEvent.press(screen.getByRole('button', { name: 'Verify again' }));
  expect(refreshProfile).toHaveBeenCalled();
});

test.each([
  {
    who: 'whose session has ended',
    state: { ...anonymous, hasExpired: true },
    reason: 'Your session has expired. Please sign in again.',
  },
  {
    who: 'who has been suspended',
    state: verified(testSession({ accountStatus: 'SUSPENDED', isActive: false })),
    reason: 'Access is unavailable for this account',
  },
  { who: 'who has signed out', state: anonymous, reason: undefined },
])('a person $who reads why there are portals to choose from', async ({ state, reason }) => {
  await open('/', verified(customer));
  await become(state);
  expect(screen.getByText('role selection')).toBeTruthy();
  // Comparing the whole list also catches a reason shown twice, and demands an empty list after a
  // deliberate sign-out.
  expect(screen.queryAllByText(/^(Your session|Access)/).map(({ children }) => children[0])).toEqual(
    reason ? [reason] : [],
  );
});

test('signing out forgets where the person was', async () => {
  await open('/', verified(customer));
  await act(async () => router.push('/(customer)/orders/12?tab=items'));
  await become(anonymous);
  expect(screen.getByText('role selection')).toBeTruthy();

  // Signing in again must leave the login route showing; a remembered order 12 would have been
  // reopened here.
  await act(async () => router.replace('/(auth)/login'));
  await become(verified(customer));
  expect(screen.getByText('login')).toBeTruthy();
});
