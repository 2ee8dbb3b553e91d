/*
 * Runs `backgroundLocation` against a small model of a phone. The mocks of both Expo packages read
 * and change `mockPhone`, and `AppState` says whether the app is open. Each test begins with an
 * open app and two running tasks, then stops tasks or changes the state and looks at the tasks and
 * the notice that are left.
 */
import type { LocationTaskOptions } from 'expo-location';
import { AppState, type AppStateStatus } from 'react-native';
import { backgroundLocation, type LocationUpdates } from './backgroundLocation';

/**
 * One service for all tasks, as Android has it: its notice is the last that was asked for, it goes with any task, and only
 * an open app may start it. Of the options of a task the phone gives back the service, but no intervals.
 */
const mockPhone = {
  tasks: new Map<string, LocationTaskOptions>(),
  notice: undefined as string | undefined,
  isOpen: () => AppState.currentState === 'active',
};

// Jest moves these calls above the imports and lets them use outer variables only if the names
// begin with "mock". `Accuracy` needs real values, because the module reads it while it loads.
jest.mock('expo-location', () => ({
  Accuracy: { High: 4, Lowest: 1 },
  hasServicesEnabledAsync: async () => true,
  hasStartedLocationUpdatesAsync: async (task: string) => mockPhone.tasks.has(task),
  startLocationUpdatesAsync: async (task: string, options: LocationTaskOptions) => {
    if (options.foregroundService && !mockPhone.isOpen()) throw new Error('The app is in the background.');
    mockPhone.tasks.set(task, options);
    // A start from the background leaves the notice as it was, as it does not end a service that
    // is already running.
    if (mockPhone.isOpen()) mockPhone.notice = options.foregroundService?.notificationTitle;
  },
  stopLocationUpdatesAsync: async (task: string) => {
    mockPhone.tasks.delete(task);
    // The notice goes even if other tasks remain, so it is back only if the code starts those
    // again.
    mockPhone.notice = undefined;
  },
}));
jest.mock('expo-task-manager', () => ({
  getRegisteredTasksAsync: async () =>
    [...mockPhone.tasks].map(([taskName, { foregroundService }]) => ({
      taskName,
      taskType: 'location',
      options: { foregroundService },
    })),
}));

const updates = (title: string): LocationUpdates => ({
  timeIntervalMs: 10_000,
  distanceIntervalMeters: 10,
  deferredUpdatesIntervalMs: 15_000,
  deferredUpdatesDistanceMeters: 15,
  notice: { title, body: '' },
});

/**
 * The listeners that the imported modules added while loading. The tests call them in place of the
 * phone.
 */
const listeners = jest.mocked(AppState.addEventListener).mock.calls.map(([, listener]) => listener);

/**
 * Sets the state first, because listeners may read it. No task is called "nothing", so stopping it
 * changes no task and only waits for its turn.
 */
async function change(state: AppStateStatus) {
  AppState.currentState = state;
  for (const listener of listeners) listener(state as never);
  // What a return has set going ends before this.
  await backgroundLocation.stop('nothing');
}

beforeEach(async () => {
  await change('active');
  await backgroundLocation.start('delivery', updates('Sharing'));
  // Started last, so its notice "Online" is the one that shows when a test begins.
  await backgroundLocation.start('offers', updates('Online'));
});

test('a task that ends leaves the others their service and their pace', async () => {
  const before = mockPhone.tasks.get('delivery');
  await backgroundLocation.stop('offers');
  expect(mockPhone.notice).toBe('Sharing');
  expect(mockPhone.tasks.get('delivery')).toEqual(before);
  await backgroundLocation.stop('delivery');
  expect(mockPhone.notice).toBeUndefined();
});

test('also while the app is away, where the service could not be started again', async () => {
  await change('background');
  await backgroundLocation.stop('delivery');
  expect(mockPhone.notice).toBeDefined();
  // The ended task is still registered, but with an interval of a day. `isRunning` denies it
  // because its stored options are gone.
  expect(mockPhone.tasks.get('delivery')?.timeInterval).toBeGreaterThan(60 * 60_000);
  expect(await backgroundLocation.isRunning('delivery')).toBe(false);
  expect(await backgroundLocation.isRunning('offers')).toBe(true);

  await change('active');
  expect([...mockPhone.tasks.keys()]).toEqual(['offers']);
  expect(mockPhone.notice).toBe('Online');
});

test('with the last task everything ends at once, though the app is away', async () => {
  await change('background');
  // "offers" still runs here, so "delivery" is only put to sleep. The next stop leaves no running
  // task, and both are removed.
  await backgroundLocation.stop('delivery');
  await backgroundLocation.stop('offers');
  expect(mockPhone.tasks.size).toBe(0);
  expect(mockPhone.notice).toBeUndefined();
});

test('a service that the phone has ended meanwhile is back when the person is', async () => {
  await change('background');
  mockPhone.notice = undefined;
  await change('active');
  expect(mockPhone.notice).toBeDefined();
});
