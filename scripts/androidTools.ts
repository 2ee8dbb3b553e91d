import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { homedir } from 'node:os';
import { join } from 'node:path';

const usualPlaces = ['Android/Sdk', 'Android/sdk', 'Library/Android/sdk', 'AppData/Local/Android/Sdk'];

/**
 * Finds the Android SDK. If the SDK or Java is missing, it prints what a build for Android needs and ends the script.
 */
export function findAndroidSdk(): string {
  const { ANDROID_HOME, ANDROID_SDK_ROOT } = process.env;
  const sdk = ANDROID_HOME ?? ANDROID_SDK_ROOT ?? usualPlaces.map((place) => join(homedir(), place)).find(existsSync);
  const hasSdk = sdk !== undefined && existsSync(sdk);
  const hasJdk = !spawnSync('javac', ['-version']).error;
  if (hasSdk && hasJdk) return sdk;

  const missing = [
    !hasSdk && 'the Android SDK (install Android Studio, or set ANDROID_HOME to where the SDK is)',
    !hasJdk && 'a Java development kit (JDK 17)',
  ].filter(Boolean);
  console.error(`A build for Android needs ${missing.join(' and ')}. \`npm run demo\` shows the app without it.`);
  process.exit(1);
}
