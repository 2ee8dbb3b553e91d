import { spawnSync } from 'node:child_process';
import { cpSync, existsSync, mkdirSync, readFileSync } from 'node:fs';
import { basename, join, resolve } from 'node:path';
import { parseProjectEnv } from '@expo/env';
import { findAndroidSdk } from './androidTools.ts';
import { checks } from './check.ts';
import { projectRoot, runExpo } from './expo.ts';
import { faultIn, lackOf } from './releaseSettings.ts';
import { runSteps } from './steps.ts';

// The bundler takes a call of a function that does not exist, which would end the app on people's phones.
await runSteps([checks]);
if (process.exitCode) process.exit();

/** The store takes no second release with the same number. */
const { versionCode } = JSON.parse(readFileSync(join(projectRoot, 'app.json'), 'utf8')).expo.android;
const kept = join(projectRoot, 'releases', String(versionCode));
const fromFiles = parseProjectEnv(projectRoot, { mode: 'production', silent: true }).env;
const fault = existsSync(kept)
  ? `releases/${versionCode} holds a release with this number already. Please raise "versionCode" in app.json.`
  : (faultIn({ ...fromFiles, ...process.env }) ??
    lackOf(process.env, (file) => existsSync(resolve(projectRoot, file))));
if (fault) {
  console.error(fault);
  process.exit(1);
}

const sdk = findAndroidSdk();
/** Both steps read the settings of a release, and not those of a developer. */
const settings = { __EXPO_CONFIG_MODE: 'production', NODE_ENV: 'production' } as const;

// Generates the native project from scratch, so that it contains nothing of an earlier build. `CI` keeps Expo from
// asking questions.
const code = await runExpo(['prebuild', '--platform', 'android', '--clean', '--no-install'], { ...settings, CI: '1' });
if (code !== 0) process.exit(code);

const native = join(projectRoot, 'android');
const isWindows = process.platform === 'win32';
const { status } = spawnSync(isWindows ? 'gradlew.bat' : './gradlew', ['bundleRelease'], {
  cwd: native,
  env: { ...process.env, ...settings, ANDROID_HOME: sdk },
  stdio: 'inherit',
  shell: isWindows,
});
if (status !== 0) process.exit(status ?? 1);

// The next release deletes the native project. Without the two maps, nobody could read the crash reports of this one.
mkdirSync(kept, { recursive: true });
for (const file of [
  'outputs/bundle/release/app-release.aab',
  'generated/sourcemaps/react/release/index.android.bundle.map',
  'outputs/mapping/release/mapping.txt',
]) {
  cpSync(join(native, 'app/build', file), join(kept, basename(file)));
}
console.log(`\nFor the store: ${join(kept, 'app-release.aab')}`);
