import { type StdioOptions, spawn } from 'node:child_process';
import { availableParallelism, totalmem } from 'node:os';
import { fileURLToPath } from 'node:url';

export const projectRoot = fileURLToPath(new URL('..', import.meta.url));

// Programs of Expo, which run on Node itself: Windows cannot start them by their short names.
export const expoCli = fileURLToPath(import.meta.resolve('expo/bin/cli'));
export const autolinking = fileURLToPath(import.meta.resolve('expo/bin/autolinking'));

/**
 * How much a build or a step of the tests does at the same time: something on each core but one, as far as there are 2 GB
 * of memory for each.
 */
export const workers = Math.max(1, Math.min(availableParallelism(), Math.floor(totalmem() / 2e9)) - 1);

/** Runs an Expo command and resolves to its exit code. Ending this script also ends the command. */
export function runExpo(
  args: string[],
  environment: Record<string, string | undefined>,
  stdio: StdioOptions = 'inherit',
): Promise<number> {
  const child = spawn(process.execPath, [expoCli, ...args], {
    cwd: projectRoot,
    stdio,
    // Otherwise Expo would overwrite settings in tsconfig.json.
    env: { ...process.env, EXPO_NO_TELEMETRY: '1', EXPO_NO_TYPESCRIPT_SETUP: '1', ...environment },
  });
  const endChild = () => void child.kill();
  process.once('SIGTERM', endChild);

  const { promise, resolve, reject } = Promise.withResolvers<number>();
  child.on('error', reject).on('exit', (code) => resolve(code ?? 1));
  return promise.finally(() => process.off('SIGTERM', endChild));
}
