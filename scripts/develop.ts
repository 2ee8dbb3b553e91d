import { once } from 'node:events';
import { createServer } from 'node:net';
import { DEMO_PACE, startSandbox } from '../sandbox/server/server.ts';
import { runExpo } from './expo.ts';

/**
 * Runs Expo's development server together with the sandbox. `metro.config.js` passes the app's requests on to the
 * sandbox.
 */
export async function developWithSandbox(command: string[]): Promise<void> {
  const sandbox = await startSandbox({ port: 4180 });
  sandbox.world.pace = DEMO_PACE;
  const port = await freePort(8081);
  const code = await runExpo([...command, '--port', String(port)], {
    SANDBOX_PORT: String(sandbox.port),
    EXPO_PUBLIC_APP_ENV: 'development',
    // Expo forwards this port over the USB cable, so that a phone reaches it as localhost.
    EXPO_PUBLIC_API_BASE_URL: `http://localhost:${port}`,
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
