import { findAndroidSdk } from './androidTools.ts';
import { developApp } from './develop.ts';
import { runExpo } from './expo.ts';

// Gradle looks for the SDK nowhere else.
process.env.ANDROID_HOME = findAndroidSdk();
// Expo itself writes the native project only once, and would miss a maps key or push credentials that came later.
const code = await runExpo(['prebuild', '--platform', 'android', '--no-clean', '--no-install'], { CI: '1' });
if (code !== 0) process.exit(code);
await developApp(['run:android', ...process.argv.slice(2)]);
