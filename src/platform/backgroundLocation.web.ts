import type { BackgroundLocation } from './backgroundLocation';
import { deviceLocation } from './location';
import { isTaskRunning, startTask, stopTask } from './locationTasks.web';

/** Browsers have one permission for all positions, and show by themselves that a page reads them. */
export const backgroundLocation: BackgroundLocation = {
  permission: deviceLocation.permission,
  requestPermission: deviceLocation.requestPermission,
  isRunning: async (task) => isTaskRunning(task),
  start: async (task, { timeIntervalMs }) => startTask(task, timeIntervalMs),
  stop: async (task) => stopTask(task),
};
