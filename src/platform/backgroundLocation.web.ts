import type { BackgroundLocation } from './backgroundLocation';
import { deviceLocation } from './location';
import { isTaskRunning, startTask, stopTask } from './locationTasks.web';

/** A browser asks once, and shows by itself that a page reads the position. */
export const backgroundLocation: BackgroundLocation = {
  permission: deviceLocation.permission,
  requestPermission: deviceLocation.requestPermission,
  isRunning: async (task) => isTaskRunning(task),
  start: async (task, { timeIntervalMs }) => startTask(task, timeIntervalMs),
  stop: async (task) => stopTask(task),
};
