import { once } from 'node:events';
import { createServer } from 'node:net';
import { DEMO_PACE, startSandbox } from '../sandbox/server/server.ts';
import { GROUND } from './builds.ts';
import { runExpo } from './expo.ts';

/**
 * Runs Expo's development server together with the sandbox. `metro.config.js` passes the app's requests on to the
 * sandbox.
 */
export async function developWithSandbox(command: string[]): Promise<void> {
  const sandbox = await startSandbox({ port: 4180 });
  sandbox.world.pace = DEMO_PACE;
  const port = await freePort(8081);
  const { EXPO_PUBLIC_MAP_PICTURES_URL: ownPictures, EXPO_PUBLIC_GOOGLE_MAPS_KEY: googleKey } = process.env;
  const code = await runExpo([...command, '--port', String(port)], {
    SANDBOX_PORT: String(sandbox.port),
    EXPO_PUBLIC_APP_ENV: 'development',
    // Expo forwards this port over the USB cable, so that a phone reaches it as localhost.
    EXPO_PUBLIC_API_BASE_URL: `http://localhost:${port}`,
    // Phones cannot draw the ground of the sandbox. With a key, they show Google's, and without one no map at all.
    EXPO_PUBLIC_MAP_PICTURES_URL: ownPictures ?? (googleKey ? '' : GROUND),
  });
  process.exit(code);
}

/** Finds a free port before Expo starts, because the address is built into the app. */
async function freePort(port: number): Promise<number> {
  const probe = createServer().listen(port);
  try {
    await once(probe, 'listening');
  } catch {
    return freePort(port + 1);
  }
  probe.close();
  return port;
}
