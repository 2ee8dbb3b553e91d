import { spawnSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { projectRoot } from './expo.ts';

/** Without these the phone neither follows a driver whose app is closed, nor takes the photo at the door. */
const needed = [
  'ACCESS_FINE_LOCATION',
  'ACCESS_BACKGROUND_LOCATION',
  'FOREGROUND_SERVICE',
  'FOREGROUND_SERVICE_LOCATION',
  'POST_NOTIFICATIONS',
  'CAMERA',
];

type Permission = { $: { 'android:name': string; 'tools:node'?: string } };

/** What the project itself writes into the manifest of the Android app. */
function ownPermissions(): Permission[] {
  const { stdout, stderr } = spawnSync('expo', ['config', '--type', 'introspect', '--json'], {
    cwd: projectRoot,
    env: { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' },
    encoding: 'utf8',
  });
  if (!stdout) throw new Error(stderr);
  return JSON.parse(stdout)._internal.modResults.android.manifest.manifest['uses-permission'];
}

/** The build adds what packages ask for, unless the project removes it. */
const manifestOf = (name: string) =>
  readFileSync(
    fileURLToPath(import.meta.resolve(`${name}/package.json`)).replace(
      'package.json',
      'android/src/main/AndroidManifest.xml',
    ),
    'utf8',
  );

const location = manifestOf('expo-location');
const packages = location + manifestOf('expo-image-picker');
const own = ownPermissions();

const missing = needed.filter((name) => {
  const stated = own.find(({ $ }) => $['android:name'] === `android.permission.${name}`);
  return stated ? stated.$['tools:node'] === 'remove' : !packages.includes(`"android.permission.${name}"`);
});
if (!/\.LocationTaskService"[^>]*foregroundServiceType="location"/.test(location)) missing.push('LocationTaskService');

for (const name of missing) console.error(`The Android app would be built without ${name}.`);
process.exitCode = missing.length > 0 ? 1 : 0;
