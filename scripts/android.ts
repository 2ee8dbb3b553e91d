import { findAndroidSdk } from './androidTools.ts';
import { developWithSandbox } from './develop.ts';

findAndroidSdk();
await developWithSandbox(['run:android', ...process.argv.slice(2)]);
