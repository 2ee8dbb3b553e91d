import { parseProjectEnv } from '@expo/env';
import { PASSWORD } from '../sandbox/accounts/accounts.ts';
import { DEMO_PACE, startSandbox } from '../sandbox/server/server.ts';
import { GROUND } from './builds.ts';
import { projectRoot, runExpo } from './expo.ts';
import { findPort } from './ports.ts';

/**
 * Runs Expo's development server together with the sandbox, or with the developer's own server. `metro.config.js` passes
 * the app's requests on to it: a browser would refuse another address, and a phone on a cable would not reach it.
 */
export async function developApp(command: string[]): Promise<void> {
  const settings = { ...parseProjectEnv(projectRoot, { mode: 'development', silent: true }).env, ...process.env };
  const ownServer = settings.EXPO_PUBLIC_API_BASE_URL;
  if (ownServer && !(URL.canParse(ownServer) && /^https?:\/\/[^/]+\/?$/i.test(ownServer))) {
    console.error(
      `EXPO_PUBLIC_API_BASE_URL is "${ownServer}". It has to begin with http:// or https:// and have no path, such as http://localhost:3000.`,
    );
    process.exit(1);
  }
  const server = ownServer || (await runSandbox());
  // Known before Expo starts, because the address is built into the app.
  const port = await findPort(8081);
  const code = await runExpo([...command, '--port', String(port)], {
    SERVER_BEHIND_APP: server,
    EXPO_PUBLIC_APP_ENV: 'development',
    // Expo forwards this port over the USB cable, so that a phone reaches it as localhost.
    EXPO_PUBLIC_API_BASE_URL: `http://localhost:${port}`,
    // Phones cannot draw the ground of the sandbox. With a key, they show Google's, and without one no map at all.
    EXPO_PUBLIC_MAP_PICTURES_URL:
      settings.EXPO_PUBLIC_MAP_PICTURES_URL ?? (ownServer || settings.EXPO_PUBLIC_GOOGLE_MAPS_KEY ? '' : GROUND),
  });
  process.exit(code);
}

async function runSandbox(): Promise<string> {
  const { port, world } = await startSandbox({ port: 4180 });
  world.pace = DEMO_PACE;
  const accounts = world.accounts.slice(0, 6).map(({ email }) => `    ${email}`);
  // Said once the app is open, as Expo's own greeting pushes out of view what comes earlier.
  const greeting = setInterval(() => {
    if (world.received.length === 0) return;
    clearInterval(greeting);
    console.log(`
  Sign in with one of these accounts, one for each role, and the password  ${PASSWORD}

${accounts.join('\n')}
`);
  }, 1000);
  return `http://127.0.0.1:${port}`;
}
