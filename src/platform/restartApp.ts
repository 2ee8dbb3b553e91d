import { reloadAppAsync } from 'expo';

/** Starts the app's code again from its entry. A restart that works ends the running code, so nothing follows it. */
export async function restartApp(): Promise<void> {
  await reloadAppAsync('The app asked for a restart');
}
