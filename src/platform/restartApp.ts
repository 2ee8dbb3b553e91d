import { reloadAppAsync } from 'expo';

/** Loads the app's code again. It never resolves when it succeeds, as the running code ends. */
export async function restartApp(): Promise<void> {
  await reloadAppAsync('The app asked for a restart');
}
