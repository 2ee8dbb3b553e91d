// Runs the unit and screen tests: `npm run unit` all, `npm run unit money` those with "money" in the path of their file.

import { createRequire } from 'node:module';
import { workers } from './expo.ts';

process.argv.push(`--maxWorkers=${workers}`);
createRequire(import.meta.url)('jest/bin/jest');
