import { type StdioOptions, spawn } from 'node:child_process';
import { fileURLToPath } from 'node:url';

export const projectRoot = fileURLToPath(new URL('..', import.meta.url));

const cli = fileURLToPath(import.meta.resolve('expo/bin/cli'));

/** Runs an Expo command and resolves to its exit code. Ending this script also ends the command. */
export function runExpo(
  args: string[],
  environment: Record<string, string | undefined>,
  stdio: StdioOptions = 'inherit',
): Promise<number> {
  const child = spawn(process.execPath, [cli, ...args], {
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
