/*
 * Runs the permission gate and the device alerts against a sandbox server and a simulated phone,
 * and checks when a user is asked, left alone or led to the settings. A test sets the phone's
 * permission, signs in through `start`, and then presses buttons, leaves and returns, or lets
 * hours pass. `phone` and `sandbox` are shared by the helpers and set up again before each test.
 * The helpers end with `rest`, so that the answers have arrived before anything is checked.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { AppState, type AppStateStatus, Linking, Text } from 'react-native';
import { type AuthContextValue, useAuth } from '@/core/auth/AuthProvider';
import { storage } from '@/platform/storage';
import { deviceWork } from '@/shell/start/deviceWork';
import { notificationPermission, phone } from '@/testing/phoneNotifications';
import { renderRoutes } from '@/testing/renderRoutes';
import { PASSWORD } from '../../../sandbox/accounts/accounts';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import type { Sandbox } from '../../../sandbox/server/sandbox';
import { DeviceAlerts } from '../DeviceAlerts';
import { MobilePushPermissionGate } from './MobilePushPermissionGate';

// Jest lifts `jest.mock` above the imports, so the factory has to load the simulated phone by
// itself.
jest.mock('expo-notifications', () => require('@/testing/phoneNotifications').phoneNotifications);
jest.mock('expo-constants', () => ({ expoConfig: { extra: { devidAndroidPushConfigured: true } } }));
jest.mock('expo', () => ({ ...jest.requireActual('expo'), isRunningInExpoGo: () => false }));

const { granted, asks, refused } = notificationPermission;
const QUESTION = 'Stay informed';
const OFF = 'Notifications are off';

/** All listeners for the state of the app. Some are never removed. */
const appStateListeners = new Set<(state: AppStateStatus) => void>();
// Keeps the listeners within reach of `comeBack`, which plays the changes of state that a real
// phone would report.
jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
  appStateListeners.add(listener as never);
  return { remove: () => appStateListeners.delete(listener as never) };
});

let sandbox: Sandbox;
/**
 * Renewed whenever `Screen` renders, so that tests can sign in and out from outside the
 * components.
 */
let auth: AuthContextValue;

function Screen() {
  auth = useAuth();
  return (
    <>
      <MobilePushPermissionGate />
      <DeviceAlerts />
      <Text>{auth.user?.name}</Text>
    </>
  );
}

/**
 * The permission is set before rendering, so the first look at the phone already finds it.
 */
async function start(permission: typeof phone.permission, account = 'merchant') {
  phone.permission = permission;
  await renderRoutes(
    { '(merchant)/index': Screen, '(merchant)/orders': Screen },
    { initialUrl: '/(merchant)', deviceWork },
  );
  await signIn(account);
}

async function signIn(account: string) {
  const portal = account === 'customer' ? account : 'merchant';
  // The login is not awaited here; `rest` gives the sandbox time to answer it.
  await act(async () => void auth.login(`${account}@devid.example`, PASSWORD, portal));
  await rest();
}

// The sandbox answers in real time, while the test runs with fake timers.
const realTimeout = setTimeout;

const rest = () =>
  act(async () => {
    // Takes turns between the two clocks: a few real milliseconds let the sandbox answer, then 50
    // fake ones run the timers that follow. Twenty turns move the fake clock by one second.
    for (let turn = 0; turn < 20; turn += 1) {
      await new Promise((resolve) => realTimeout(resolve, 3));
      await jest.advanceTimersByTimeAsync(50);
    }
  });

/** Lets the user leave the app and return, which also renews the session. */
async function comeBack() {
  await act(async () => {
    // The order matters: the app has to leave before it can return.
    for (const state of ['background', 'active'] satisfies AppStateStatus[]) {
      for (const listener of appStateListeners) listener(state);
    }
  });
  await rest();
}

async function letPass(hours: number) {
  await act(() => jest.advanceTimersByTimeAsync(hours * 60 * 60_000));
  await rest();
}

async function press(name: string) {
  // `getByRole` throws unless exactly one such button is there, so each press also checks what is
  // on the screen.
  await fireEvent.press(screen.getByRole('button', { name }));
  await rest();
}

beforeEach(async () => {
  // Removes a "Not now" that an earlier test may have stored for the merchant, which would keep
  // the question away.
  await storage.remove('@nolto_sy_mobile_push_permission_deferred_v2:merchant');
  jest.useFakeTimers();
  sandbox = connectSandbox();
  AppState.currentState = 'active';
  phone.questions = 0;
  phone.answer = granted;
  phone.importance = undefined;
  // Counts openings of the settings instead of performing them. The count is cleared because the
  // spy is kept between tests.
  jest.spyOn(Linking, 'sendIntent').mockClear().mockResolvedValue();
});

afterEach(() => jest.useRealTimers());

test('a merchant is asked once, and can still answer after a call', async () => {
  await start(asks);
  // Returning twice must not put a second question on top of the first.
  await comeBack();
  await comeBack();
  expect(screen.getAllByText(QUESTION)).toHaveLength(1);
  await press('Enable notifications');
  expect(screen.queryByText(QUESTION)).toBeNull();
  expect(phone.questions).toBe(1);
  expect([...sandbox.world.devices.values()]).toMatchObject([{ accountId: 'merchant' }]);
});

test('the question comes back on the next screen when its own has gone', async () => {
  await start(asks);
  // The screen that showed the question is replaced, so the next one has to show it, and just
  // once.
  await act(async () => router.replace('/(merchant)/orders'));
  await rest();
  expect(screen.getAllByText(QUESTION)).toHaveLength(1);
});

test('"Not now" counts for one person, until the phone says something else', async () => {
  await start(asks);
  await press('Not now');
  await comeBack();
  expect(screen.queryByText(QUESTION)).toBeNull();
  expect(phone.questions).toBe(0);
  // A second account on the same phone has not answered yet, so it is asked.
  await signIn('merchant2');
  expect(screen.getByText(QUESTION)).toBeTruthy();
  await press('Not now');

  await signIn('merchant');
  expect(screen.queryByText(QUESTION)).toBeNull();
  // The permission changes to granted and back to open. This ends the earlier "Not now", and the
  // question returns without twelve hours having passed.
  phone.permission = granted;
  await comeBack();
  phone.permission = asks;
  await comeBack();
  expect(screen.getByText(QUESTION)).toBeTruthy();
});

test('a store that pressed "Not now" is asked once more after twelve hours, also if its app stays open', async () => {
  await start(asks);
  await press('Not now');
  await letPass(5);
  await act(async () => void auth.logout());
  await rest();
  await signIn('merchant');
  // 5 + 6 = 11 hours since "Not now", so it is still quiet. Signing out in between neither ends
  // nor restarts the wait.
  await letPass(6);
  expect(screen.queryByText(QUESTION)).toBeNull();
  // Now 13 hours have passed and the question is back. After the second "Not now" even 24 hours do
  // not bring it again.
  await letPass(2);
  await press('Not now');
  await letPass(24);
  expect(screen.queryByText(QUESTION)).toBeNull();
});

test('the dialog closes once the phone has its answer, also if the server takes its time or fails', async () => {
  const path = '/api/notifications/device-tokens';
  const failure = 'We could not finish enabling notifications. Check your connection and try again.';
  await start(asks);
  // The phone has agreed but the server refuses the device, so the dialog stays and offers another
  // try.
  planFault(sandbox.world, { path, kind: 'refuse', status: 503 });
  await press('Enable notifications');
  expect(screen.getByText(failure)).toBeTruthy();
  // Holds the server's answer until `answer()` is called. Meanwhile the dialog must be gone, and a
  // message says that the phone is not linked yet.
  const answer = holdBack(sandbox.world, path);
  await press('Try again');
  expect(screen.queryByText(failure)).toBeNull();
  expect(screen.getByText(/could not be linked to your account/)).toBeTruthy();
  answer();
  await rest();
  expect(screen.queryByText('Device alerts')).toBeNull();
  expect([...sandbox.world.devices.values()]).toMatchObject([{ accountId: 'merchant' }]);
});

// Both kinds of refusal lead the same way: two questions to the phone, then a button for the
// settings, which opens them once.
test.each([asks, refused])(
  'after a refusal the phone is asked again, and then its settings open: %j',
  async (reply) => {
    await start(asks);
    phone.answer = reply;
    await press('Enable notifications');
    await press('Try again');
    expect(phone.questions).toBe(2);
    await press('Open settings');
    expect(Linking.sendIntent).toHaveBeenCalledTimes(1);
  },
);

test.each([
  ['merchant', 1],
  ['customer', 0],
])('a %s who has silenced the notifications reads so: %i', async (account, times) => {
  // The permission itself is granted here, so the notice depends on the importance that the phone
  // reports. It is shown to the merchant but not to the customer.
  phone.importance = 4;
  await start(granted, account);
  expect(auth.user?.role).toBe(account);
  expect(screen.queryAllByText(OFF)).toHaveLength(times);
});

test('a store whose notifications are all off is led to the settings, until they are on or it says "Not now"', async () => {
  await start(refused);
  await press('Open settings');
  // Nothing was changed in the settings, so the button must be there again.
  await comeBack();
  await press('Open settings');
  phone.permission = granted;
  await comeBack();
  expect([...sandbox.world.devices.values()]).toMatchObject([{ accountId: 'merchant' }]);

  phone.permission = refused;
  await comeBack();
  // Here "Not now" hides the notice when the user returns, but 13 hours later it is back.
  await press('Not now');
  await comeBack();
  expect(screen.queryByText(OFF)).toBeNull();
  await letPass(13);
  expect(screen.getByText(OFF)).toBeTruthy();
});

test('a customer who has refused on the phone is left in peace', async () => {
  // A refused permission shows the customer neither the question nor the notice, unlike the
  // merchant above.
  await start(refused, 'customer');
  expect(screen.queryByText(QUESTION)).toBeNull();
  expect(screen.queryByText(OFF)).toBeNull();
});
