/*
 * Loads the module that package.json names as main, with no screen rendered, and checks that this
 * alone registers both location tasks. The mocked defineTask collects the executors by name, and
 * the test then calls them as the system would.
 */
import type { TaskManagerTaskExecutor } from 'expo-task-manager';
import { main } from '../../package.json';

const mockTasks = new Map<string, TaskManagerTaskExecutor>();
/**
 * Shared by both handlers, so the last call belongs to the task that has just run.
 */
const mockTake = jest.fn();

jest.mock('expo-task-manager', () => ({
  defineTask: (name: string, task: TaskManagerTaskExecutor) => mockTasks.set(name, task),
}));
jest.mock('expo-router/entry', () => ({}));
jest.mock('@/driver/location/sharingTask', () => ({
  handleBackgroundLocations: mockTake,
  shareMeanwhile: async () => undefined,
}));
jest.mock('@/driver/location/availability', () => ({
  reportAvailability: mockTake,
  reportAvailabilityMeanwhile: async () => undefined,
}));

const coords = {
  latitude: 33.5,
  longitude: 36.3,
  accuracy: 9,
  heading: 0,
  speed: 0,
  altitude: 690,
  altitudeAccuracy: 3,
};

test('a phone that starts the app without a screen finds the tasks that follow a driver', async () => {
  // Required only here, when the variables that the mock factories read are initialised.
  require(`../../${main}`);
  expect([...mockTasks.keys()].sort()).toEqual([
    'nolto-sy-driver-active-delivery-location',
    'nolto-sy-driver-online-availability',
  ]);
  const executionInfo = { eventId: '1', taskName: '' };
  for (const task of mockTasks.values()) {
    await task({ data: { locations: [{ coords, timestamp: 5 }] }, error: null, executionInfo });
    expect(mockTake).toHaveBeenLastCalledWith([
      { lat: 33.5, lng: 36.3, accuracy: 9, heading: 0, speed: 0, timestamp: 5 },
    ]);
    // An error must reach the handler as undefined, not as an empty list.
    await task({ data: {}, error: { code: 1, message: 'No provider' }, executionInfo });
    expect(mockTake).toHaveBeenLastCalledWith(undefined);
  }
});
