import { execFileSync } from 'node:child_process';
import { cpSync, mkdtempSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { autolinking, expoCli, projectRoot } from './expo.ts';

/**
 * A temporary copy of the files from which the native project is generated, so that other steps of the tests do not see
 * it.
 */
const copy = mkdtempSync(join(tmpdir(), 'native-'));
process.on('exit', () => rmSync(copy, { recursive: true, force: true }));

function writeNativeProject(): void {
  for (const name of ['package.json', 'app.json', 'app.config.ts', 'assets', 'modules']) {
    cpSync(join(projectRoot, name), join(copy, name), { recursive: true });
  }
  symlinkSync(join(projectRoot, 'node_modules'), join(copy, 'node_modules'), 'junction');
  run(expoCli, 'prebuild', '--platform', 'android', '--no-install');
}

/** Runs a program of Expo in the copy and returns its output. */
function run(program: string, ...args: string[]): string {
  const env = { ...process.env, CI: '1', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' };
  return execFileSync(process.execPath, [program, ...args], { cwd: copy, env, encoding: 'utf8' });
}

const inCopy = (path: string) => readFileSync(join(copy, path), 'utf8');
const inPackage = (name: string) =>
  readFileSync(
    fileURLToPath(new URL('android/src/main/AndroidManifest.xml', import.meta.resolve(`${name}/package.json`))),
    'utf8',
  );

writeNativeProject();
const own = inCopy('android/app/src/main/AndroidManifest.xml');
const mainActivity = inCopy('android/app/src/main/java/com/nolto/devid/app/MainActivity.kt');
const mainApplication = inCopy('android/app/src/main/java/com/nolto/devid/app/MainApplication.kt');
const location = inPackage('expo-location');
/** Manifests of packages. The Android build adds their permissions, unless the project removes them. */
const packages = location + inPackage('expo-image-picker');
const kiosk = inCopy('modules/merchant-kiosk/android/src/main/AndroidManifest.xml');
const linked = run(autolinking, 'resolve', '--platform', 'android', '--json');

function hasPermission(name: string): boolean {
  const stated = own.match(new RegExp(`<uses-permission android:name="android.permission.${name}"[^>]*>`))?.[0];
  return stated ? !stated.includes('tools:node="remove"') : packages.includes(`"android.permission.${name}"`);
}

const needed: Record<string, boolean> = {
  // Without these, the app can neither follow the driver while it is closed, nor take the photo that proves a delivery.
  ...Object.fromEntries(
    [
      'ACCESS_FINE_LOCATION',
      'ACCESS_BACKGROUND_LOCATION',
      'FOREGROUND_SERVICE',
      'FOREGROUND_SERVICE_LOCATION',
      'POST_NOTIFICATIONS',
      'CAMERA',
    ].map((name) => [name, hasPermission(name)]),
  ),
  LocationTaskService: /\.LocationTaskService"[^>]*foregroundServiceType="location"/.test(location),
  'the owner’s signature': inCopy('android/app/build.gradle').includes("apply from: '../../scripts/signing.gradle'"),
  'its own HTTP client': linked.includes('com.nolto.devid.http.HttpClientPackage'),
  'the font of its icons': mainApplication.includes('addCustomFont(this, "ionicons"'),
  'forgetting the message that opened it first': mainActivity.includes('if (savedInstanceState != null) intent ='),
  // A store's tablet is locked as soon as the app opens, and only such a tablet offers the app as its home screen.
  'the lock of a store’s tablet': linked.includes('com.nolto.devid.kiosk.KioskPackage'),
  'a home screen for that tablet alone': /\.KioskHomeActivity"\s+android:enabled="false"/.test(kiosk),
};

const missing = Object.keys(needed).filter((name) => !needed[name]);
for (const name of missing) console.error(`The Android app would be built without ${name}.`);
process.exitCode = missing.length > 0 ? 1 : 0;
