/*
 * Plays the permission flow through the rendered app: the tests start the question, press the
 * buttons of its dialogs and look at what the callers receive. A simulated phone holds the current
 * permission, the answer it will give and the number of times it was asked. Time is faked, so
 * dialogs and the long wait for the settings pass at once. Listeners for the app's state are
 * collected here, which lets a test leave the app and come back.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { AppState, type AppStateStatus, Linking } from 'react-native';
import { deviceWork } from '@/shell/start/deviceWork';
import { notificationPermission, phone } from '@/testing/phoneNotifications';
import { place, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { ensureDriverNotificationPermission } from './notificationPermission';

jest.mock('expo-notifications', () => require('@/testing/phoneNotifications').phoneNotifications);
jest.mock('expo-constants', () => ({ expoConfig: { extra: { devidAndroidPushConfigured: true } } }));
jest.mock('expo', () => ({ ...jest.requireActual('expo'), isRunningInExpoGo: () => false }));

const { granted, asks, refused } = notificationPermission;

let { world } = connectSandbox();

const appStateListeners = new Set<(state: AppStateStatus) => void>();
// Removing has to work as well, or a listener that has finished would hear the later changes of
// state.
jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
  appStateListeners.add(listener as never);
  return { remove: () => appStateListeners.delete(listener as never) };
});

/** Waits until dialogs have opened or closed. */
const rest = async () => {
  // Pending promises may open or close a dialog, its animation needs time to pass, and the end of
  // that may start more work.
  await settle();
  await act(() => jest.advanceTimersByTimeAsync(1000));
  await settle();
};

async function press(name: string) {
  await fireEvent.press(screen.getByRole('button', { name }));
  await rest();
}

/** Asks for the permission. The list that it returns receives each answer once it is given. */
async function ask(times = 1) {
  const answers: boolean[] = [];
  for (let time = 0; time < times; time += 1) {
    // Not awaited, because the answer depends on a button that the test presses later. All calls
    // start before the first can finish, so they share one flow.
    void ensureDriverNotificationPermission('en').then((answer) => answers.push(answer));
  }
  await rest();
  return answers;
}

async function comeBackFromSettings() {
  for (const state of ['background', 'active'] satisfies AppStateStatus[]) {
    await act(async () => {
      // Goes through a copy, so that listeners added during the round do not hear this state.
      for (const listener of [...appStateListeners]) listener(state);
    });
  }
  await rest();
}

beforeEach(async () => {
  jest.useFakeTimers();
  AppState.currentState = 'active';
  ({ world } = connectSandbox());
  jest.spyOn(Linking, 'sendIntent').mockResolvedValue();
  await signIn('driver');
  // By default the phone may still ask, and the driver will agree.
  Object.assign(phone, { questions: 0, permission: asks, answer: granted });
  await renderRoutes({ index: place('Home') }, { initialUrl: '/', deviceWork });
});
afterEach(() => jest.useRealTimers());

test('a driver hears the reason before the phone asks, once for everybody who needs the answer', async () => {
  const answers = await ask(2);
  expect(phone.questions).toBe(0);
  await press('Continue');
  expect(answers).toEqual([true, true]);
  expect(phone.questions).toBe(1);
  expect(screen.queryByText('Enable notifications')).toBeNull();
  // The permission is granted by now, so the flow ends without a dialog.
  expect(await ask()).toEqual([true]);
  expect([...world.devices.values()]).toMatchObject([{ accountId: 'driver' }]);
});

test('"Not now" is an answer, and the phone is spared its question', async () => {
  const answers = await ask();
  await press('Not now');
  expect(answers).toEqual([false]);
  expect(phone.questions).toBe(0);

  // So it is beside the way to the settings.
  Object.assign(phone, { permission: refused, answer: refused });
  // The phone no longer offers to ask, so the explanation is left out. It is asked all the same,
  // refuses, and the dialog with the settings opens.
  const later = await ask();
  await press('Not now');
  expect(later).toEqual([false]);
});

test('a driver who had closed the phone’s question with "back" is asked again, and not sent to the settings', async () => {
  // The prepared answer is still "granted", so the call resolves without any button.
  phone.permission = refused;
  expect(await ask()).toEqual([true]);
  expect(phone.questions).toBe(1);
});

test('the settings are offered after a refusal, and what the driver has changed there counts', async () => {
  phone.answer = refused;
  const answers = await ask();
  await press('Continue');
  await press('Open settings');
  // Opening the settings is no answer yet. The permission is read again only after the visit.
  expect(answers).toEqual([]);
  phone.permission = granted;
  await comeBackFromSettings();
  expect(answers).toEqual([true]);
  expect(screen.queryByText('Notifications are disabled')).toBeNull();
});

test('a driver who does not come back from the settings is not waited for without end', async () => {
  Object.assign(phone, { permission: refused, answer: refused });
  const answers = await ask();
  await press('Open settings');
  // This is the longest visit that the flow allows. The permission is then read once more and is
  // still refused.
  await act(() => jest.advanceTimersByTimeAsync(180_000));
  expect(answers).toEqual([false]);
});
