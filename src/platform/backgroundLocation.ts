import * as Location from 'expo-location';
import { getRegisteredTasksAsync } from 'expo-task-manager';
import { foreground } from './foreground';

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

export const backgroundLocation: BackgroundLocation = {
  permission: Location.getBackgroundPermissionsAsync,
  requestPermission: () => foreground.duringSystemScreen(() => Location.requestBackgroundPermissionsAsync()),
  isRunning: Location.hasStartedLocationUpdatesAsync,
  start: (task, { notice, ...updates }) =>
    Location.startLocationUpdatesAsync(task, {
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
    }),
  stop: async (task) => {
    if (!(await Location.hasStartedLocationUpdatesAsync(task))) return;
    await Location.stopLocationUpdatesAsync(task);
    await startOthersAgain().catch(() => undefined);
  },
};

/**
 * All tasks stand on one service of the phone, which goes with the first of them that ends. Without it a closed app hardly
 * gets a position any more.
 */
async function startOthersAgain(): Promise<void> {
  for (const { taskName, taskType, options } of await getRegisteredTasksAsync()) {
    if (taskType === 'location') await Location.startLocationUpdatesAsync(taskName, options);
  }
}
