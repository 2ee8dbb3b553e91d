import * as Location from 'expo-location';
import { getRegisteredTasksAsync } from 'expo-task-manager';
import { foreground } from './foreground';
import { oneAtATime } from './oneAtATime';
import { storage } from './storage';

/** The status is "undetermined" until the phone has asked. */
type Permission = { granted: boolean; canAskAgain: boolean; status?: string };

/** How often positions are reported, and the notification that Android shows meanwhile. */
export type LocationUpdates = {
  timeIntervalMs: number;
  distanceIntervalMeters: number;
  /** Positions are held back until both this time and this distance have passed. */
  deferredUpdatesIntervalMs: number;
  deferredUpdatesDistanceMeters: number;
  notice: { title: string; body: string };
};

/** Positions while the app is in the background or closed. `locationTasks` defines the tasks that receive them. */
export type BackgroundLocation = {
  permission: () => Promise<Permission>;
  requestPermission: () => Promise<Permission>;
  isRunning: (task: string) => Promise<boolean>;
  start: (task: string, updates: LocationUpdates) => Promise<void>;
  stop: (task: string) => Promise<void>;
};

const NOTICE_COLOR = '#168BFF';

const optionsOf = ({ notice, ...updates }: LocationUpdates): Location.LocationTaskOptions => ({
  accuracy: Location.Accuracy.High,
  timeInterval: updates.timeIntervalMs,
  distanceInterval: updates.distanceIntervalMeters,
  deferredUpdatesInterval: updates.deferredUpdatesIntervalMs,
  deferredUpdatesDistance: updates.deferredUpdatesDistanceMeters,
  foregroundService: {
    notificationTitle: notice.title,
    notificationBody: notice.body,
    notificationColor: NOTICE_COLOR,
    killServiceOnDestroy: false,
  },
});

const DAY_MS = 24 * 60 * 60_000;

/** Options for a task that has ended but cannot be removed yet, so that it receives next to nothing. */
const ASLEEP: Location.LocationTaskOptions = {
  accuracy: Location.Accuracy.Lowest,
  timeInterval: DAY_MS,
  deferredUpdatesInterval: DAY_MS,
};

/**
 * Expo returns the options of a task without their intervals, so the full options of each running task are stored here.
 */
const optionsKey = (task: string) => `location-task:${task}`;

const inTurn = oneAtATime();

export const backgroundLocation: BackgroundLocation = {
  permission: Location.getBackgroundPermissionsAsync,
  requestPermission: () => foreground.duringSystemScreen(() => Location.requestBackgroundPermissionsAsync()),
  isRunning: async (task) =>
    (await storage.read(optionsKey(task))) !== null && Location.hasStartedLocationUpdatesAsync(task),
  start: (task, updates) =>
    inTurn(async () => {
      const options = optionsOf(updates);
      await Location.startLocationUpdatesAsync(task, options);
      await storage.write(optionsKey(task), JSON.stringify(options));
    }),
  stop: (task) =>
    inTurn(async () => {
      await storage.remove(optionsKey(task));
      if (await Location.hasStartedLocationUpdatesAsync(task)) await settleTasks();
    }),
};

// While the app was away, Android may have stopped the service, or a task may have ended that could not be removed.
foreground.onReturn(() => void inTurn(settleTasks).catch(() => undefined));

/**
 * Removes tasks that have ended. All tasks share one Android service, which stops when the first of them is removed, so
 * the others are started again: without the service, a closed app hardly gets positions. Only an open app may start it,
 * so until then an ended task stays registered with the options `ASLEEP`.
 */
async function settleTasks(): Promise<void> {
  const tasks = (await getRegisteredTasksAsync()).filter(({ taskType }) => taskType === 'location');
  const running: [string, Location.LocationTaskOptions][] = [];
  const ended: typeof tasks = [];
  for (const task of tasks) {
    const options = await storage.read(optionsKey(task.taskName));
    if (options) running.push([task.taskName, JSON.parse(options)]);
    else ended.push(task);
  }

  const isOpen = foreground.isActive();
  for (const { taskName, options } of ended) {
    if (isOpen || running.length === 0) await Location.stopLocationUpdatesAsync(taskName);
    else if (options.foregroundService) await Location.startLocationUpdatesAsync(taskName, ASLEEP);
  }
  // A task that is started while location is switched off would get no positions after it is switched on again.
  if (!isOpen || !(await Location.hasServicesEnabledAsync())) return;
  for (const task of running) await Location.startLocationUpdatesAsync(...task).catch(() => undefined);
}
