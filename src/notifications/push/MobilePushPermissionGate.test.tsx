import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { AppState, type AppStateStatus, Text } from 'react-native';
import { type AuthContextValue, useAuth } from '@/core/auth/AuthProvider';
import { storage } from '@/platform/storage';
import { deviceWork } from '@/shell/start/deviceWork';
import { notificationPermission, phone } from '@/testing/phoneNotifications';
import { renderRoutes } from '@/testing/renderRoutes';
import { PASSWORD } from '../../../sandbox/accounts/accounts';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { Sandbox } from '../../../sandbox/server/sandbox';
import { MobilePushPermissionGate } from './MobilePushPermissionGate';

jest.mock('expo-notifications', () => require('@/testing/phoneNotifications').phoneNotifications);
jest.mock('expo-constants', () => ({ expoConfig: { extra: { devidAndroidPushConfigured: true } } }));
jest.mock('expo', () => ({ ...jest.requireActual('expo'), isRunningInExpoGo: () => false }));

const { granted, asks, refused } = notificationPermission;
const QUESTION = 'Stay informed';

/** All listeners for the state of the app. Some are never removed. */
const appStateListeners = new Set<(state: AppStateStatus) => void>();
jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
  appStateListeners.add(listener as never);
  return { remove: () => appStateListeners.delete(listener as never) };
});

let sandbox: Sandbox;
let auth: AuthContextValue;

function Screen() {
  auth = useAuth();
  return (
    <>
      <MobilePushPermissionGate />
      <Text>{auth.user?.name}</Text>
    </>
  );
}

async function start(permission: typeof phone.permission, account = 'merchant') {
  phone.permission = permission;
  await renderRoutes(
    { '(merchant)/index': Screen, '(merchant)/orders': Screen },
    { initialUrl: '/(merchant)', deviceWork },
  );
  await signIn(account);
}

async function signIn(account: string) {
  await act(async () => void auth.login(`${account}@devid.example`, PASSWORD, 'merchant'));
  await rest();
}

// The sandbox answers in real time, while the test runs with fake timers.
const realTimeout = setTimeout;

const rest = () =>
  act(async () => {
    for (let turn = 0; turn < 20; turn += 1) {
      await new Promise((resolve) => realTimeout(resolve, 3));
      await jest.advanceTimersByTimeAsync(50);
    }
  });

/** Lets the user leave the app and return, which also renews the session. */
async function comeBack() {
  await act(async () => {
    for (const state of ['background', 'active'] satisfies AppStateStatus[]) {
      for (const listener of appStateListeners) listener(state);
    }
  });
  await rest();
}

async function press(name: string) {
  await fireEvent.press(screen.getByRole('button', { name }));
  await rest();
}

beforeEach(async () => {
  await storage.remove('@nolto_sy_mobile_push_permission_deferred_v2:merchant');
  jest.useFakeTimers();
  sandbox = connectSandbox();
  AppState.currentState = 'active';
  phone.questions = 0;
  phone.answer = granted;
});

afterEach(() => jest.useRealTimers());

test('a merchant is asked once, and can still answer after a call', async () => {
  await start(asks);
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
  await signIn('merchant2');
  expect(screen.getByText(QUESTION)).toBeTruthy();
  await press('Not now');

  await signIn('merchant');
  expect(screen.queryByText(QUESTION)).toBeNull();
  phone.permission = granted;
  await comeBack();
  phone.permission = asks;
  await comeBack();
  expect(screen.getByText(QUESTION)).toBeTruthy();
});

test.each([
  { what: 'refuses', answer: refused, status: 201, text: 'Notifications are off', button: 'Open settings' },
  {
    what: 'refuses for now',
    answer: asks,
    status: 201,
    text: 'Notifications are off',
    button: 'Try again',
  },
  {
    what: 'agrees, and the server does not',
    answer: granted,
    status: 503,
    text: 'We could not finish enabling notifications. Check your connection and try again.',
    button: 'Try again',
  },
])('somebody $what: "$button"', async ({ answer, status, text, button }) => {
  await start(asks);
  phone.answer = answer;
  planFault(sandbox.world, { path: '/api/notifications/device-tokens', kind: 'refuse', status });
  await press('Enable notifications');
  expect(screen.getByText(text)).toBeTruthy();
  expect(screen.getByRole('button', { name: button })).toBeTruthy();
});

test('whoever has refused on the phone is not asked again', async () => {
  await start(refused);
  expect(screen.queryByText(QUESTION)).toBeNull();
});
