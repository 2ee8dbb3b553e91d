import { defineTask } from 'expo-task-manager';
import { fixOf, type PositionFix, type PositionReading } from './positionFix';

/** Takes the positions that have come in since the last time, or nothing when the device has failed to read them. */
export type LocationTask = (fixes: PositionFix[] | undefined) => Promise<void>;

/**
 * Names what is done with positions that come in while the app may be closed. The phone then starts the app without a
 * screen and expects the task to be there as soon as the code has loaded.
 */
export function defineLocationTask(name: string, task: LocationTask): void {
  defineTask<{ locations?: PositionReading[] }>(name, ({ data, error }) =>
    task(error ? undefined : (data.locations ?? []).map(fixOf)),
  );
}
