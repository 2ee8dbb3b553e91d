/*
 * Replaces background tasks with one timer for each task name. The intervals in `localStorage` say
 * which tasks run and outlast the page, while the maps hold the functions and timers of this page
 * alone. Defining a task resumes it if an interval is stored.
 */
import { readBrowserPosition } from './browserPosition';
import type { defineLocationTask as define, LocationTask } from './locationTasks';

// Pages have no background tasks, so these run while the page is open and continue when it is opened again.

const KEY = 'location-tasks';

type Intervals = Record<string, number>;

const tasks = new Map<string, LocationTask>();
const timers = new Map<string, ReturnType<typeof setInterval>>();

const readIntervals = (): Intervals => JSON.parse(localStorage.getItem(KEY) ?? '{}');

export const defineLocationTask: typeof define = (name, task) => {
  tasks.set(name, task);
  const interval = readIntervals()[name];
  if (interval) run(name, interval);
};

export const isTaskRunning = (name: string) => name in readIntervals();

export function startTask(name: string, interval: number): void {
  localStorage.setItem(KEY, JSON.stringify({ ...readIntervals(), [name]: interval }));
  run(name, interval);
}

export function stopTask(name: string): void {
  const { [name]: _, ...others } = readIntervals();
  localStorage.setItem(KEY, JSON.stringify(others));
  clearInterval(timers.get(name));
}

function run(name: string, interval: number): void {
  const report = async () => {
    const fix = await readBrowserPosition(0).catch(() => undefined);
    // The task may have been stopped while the position was being read, so this asks again. A
    // failed reading reaches the task as undefined.
    if (isTaskRunning(name)) await tasks.get(name)?.(fix && [fix]);
  };
  // Starting a task again replaces its timer; otherwise the older one would go on where `stopTask`
  // cannot reach it.
  clearInterval(timers.get(name));
  timers.set(name, setInterval(report, interval));
  // The first report comes at once instead of after a whole interval.
  void report();
}
