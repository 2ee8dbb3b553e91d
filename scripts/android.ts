import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { homedir } from 'node:os';
import { join } from 'node:path';
import { developWithSandbox } from './develop.ts';

const usualPlaces = ['Android/Sdk', 'Android/sdk', 'Library/Android/sdk', 'AppData/Local/Android/Sdk'];
const { ANDROID_HOME, ANDROID_SDK_ROOT } = process.env;
const sdk = ANDROID_HOME ?? ANDROID_SDK_ROOT ?? usualPlaces.map((place) => join(homedir(), place)).find(existsSync);

const missing = [
  !(sdk && existsSync(sdk)) && 'the Android SDK (install Android Studio, or set ANDROID_HOME to where the SDK is)',
  spawnSync('javac', ['-version']).error && 'a Java development kit (JDK 17 or newer)',
].filter(Boolean);

if (missing.length > 0) {
  console.error(`A build for Android needs ${missing.join(' and ')}. \`npm run demo\` shows the app without it.`);
  process.exit(1);
}
await developWithSandbox(['run:android', ...process.argv.slice(2)]);
