import { workerData } from 'node:worker_threads';
import type { Build } from './native/runningApp.ts';
import { Phone, type Runs } from './phone.ts';

// scripts/phone.ts starts this once for each run, so that runs share nothing and go on side by side.

const { file, name, build }: { file: string; name: string; build: Build } = workerData;
const { runs }: { runs: Runs } = await import(`../${file}`);
const phone = new Phone(build);
process.on('unhandledRejection', (error) => phone.report(error));
// What the app has reported by then says why the run did not come to its end.
await runs[name]?.(phone).catch((error) => phone.report(error));
phone.isSound();
process.exit();
