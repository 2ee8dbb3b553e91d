import { spawnSync } from 'node:child_process';
import { join } from 'node:path';
import { findAndroidSdk } from './androidTools.ts';
import { projectRoot, runExpo } from './expo.ts';

const sdk = findAndroidSdk();

// Generates the native project from scratch, so that it contains nothing of an earlier build. `CI` keeps Expo from
// asking questions.
const code = await runExpo(['prebuild', '--platform', 'android', '--clean', '--no-install'], { CI: '1' });
if (code !== 0) process.exit(code);

const native = join(projectRoot, 'android');
const isWindows = process.platform === 'win32';
const { status } = spawnSync(isWindows ? 'gradlew.bat' : './gradlew', ['bundleRelease'], {
  cwd: native,
  env: { ...process.env, ANDROID_HOME: sdk, NODE_ENV: 'production' },
  stdio: 'inherit',
  shell: isWindows,
});
if (status === 0) console.log(`\nFor the store: ${join(native, 'app/build/outputs/bundle/release/app-release.aab')}`);
process.exitCode = status ?? 1;
