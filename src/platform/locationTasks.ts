import { defineTask } from 'expo-task-manager';
import { fixOf, type PositionFix, type PositionReading } from './positionFix';

/** Receives the positions since the last call, or undefined when the device could not read any. */
export type LocationTask = (fixes: PositionFix[] | undefined) => Promise<void>;

/**
 * Defines a background task for positions. Android starts a closed app for it, without a screen, and needs the task to
 * be defined as soon as the code has loaded.
 */
export function defineLocationTask(name: string, task: LocationTask): void {
  defineTask<{ locations?: PositionReading[] }>(name, ({ data, error }) =>
    task(error ? undefined : (data.locations ?? []).map(fixOf)),
  );
}
