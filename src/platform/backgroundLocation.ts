import * as Location from 'expo-location';
import { getRegisteredTasksAsync } from 'expo-task-manager';
import { foreground } from './foreground';
import { oneAtATime } from './oneAtATime';
import { storage } from './storage';

type Permission = { granted: boolean; canAskAgain: boolean };

/** How often the device reports where it is, and what it shows meanwhile. */
export type LocationUpdates = {
  timeIntervalMs: number;
  distanceIntervalMeters: number;
  /** Positions are kept back until so much time and way have passed. */
  deferredUpdatesIntervalMs: number;
  deferredUpdatesDistanceMeters: number;
  notice: { title: string; body: string };
};

/** Where the device is while the app is not in use, or closed. Tasks are defined in `locationTasks`. */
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

/** For a task that has ended and cannot be taken off the phone yet: it reads nothing. */
const ASLEEP: Location.LocationTaskOptions = {
  accuracy: Location.Accuracy.Lowest,
  timeInterval: DAY_MS,
  deferredUpdatesInterval: DAY_MS,
};

/** The phone gives the options of a task back without their intervals, so those of each running task are kept here. */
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

// While the app was away, the phone may have ended the service, or a task may have ended that could not be taken off.
foreground.onReturn(() => void inTurn(settleTasks).catch(() => undefined));

/**
 * Takes off the tasks that have ended. All tasks stand on one service of the phone, which goes with the first of them, so
 * the others are started again: without the service a closed app hardly gets a position any more. Only an open app may
 * start it, so until the person is back an ended task stays on the phone, asleep.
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
  // A task that is started while the phone's location is off would stay without positions when it is on again.
  if (!isOpen || !(await Location.hasServicesEnabledAsync())) return;
  for (const task of running) await Location.startLocationUpdatesAsync(...task).catch(() => undefined);
}
