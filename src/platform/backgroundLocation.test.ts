import type { LocationTaskOptions } from 'expo-location';
import { backgroundLocation, type LocationUpdates } from './backgroundLocation';

/** One service for all tasks, as Android has it: its notice is the last that was asked for, and goes with any task. */
const mockPhone = { tasks: new Map<string, LocationTaskOptions>(), notice: undefined as string | undefined };

jest.mock('expo-location', () => ({
  Accuracy: { High: 4 },
  hasStartedLocationUpdatesAsync: async (task: string) => mockPhone.tasks.has(task),
  startLocationUpdatesAsync: async (task: string, options: LocationTaskOptions) => {
    mockPhone.tasks.set(task, options);
    mockPhone.notice = options.foregroundService?.notificationTitle;
  },
  stopLocationUpdatesAsync: async (task: string) => {
    mockPhone.tasks.delete(task);
    mockPhone.notice = undefined;
  },
}));
jest.mock('expo-task-manager', () => ({
  getRegisteredTasksAsync: async () =>
    [...mockPhone.tasks].map(([taskName, options]) => ({ taskName, taskType: 'location', options })),
}));

const updates = (title: string): LocationUpdates => ({
  ...{ timeIntervalMs: 10_000, distanceIntervalMeters: 10 },
  ...{ deferredUpdatesIntervalMs: 15_000, deferredUpdatesDistanceMeters: 15 },
  notice: { title, body: '' },
});

test('a task that ends leaves the others their service', async () => {
  await backgroundLocation.start('delivery', updates('Sharing'));
  await backgroundLocation.start('offers', updates('Online'));
  await backgroundLocation.stop('offers');
  expect(mockPhone.notice).toBe('Sharing');
  await backgroundLocation.stop('delivery');
  expect(mockPhone.notice).toBeUndefined();
});
