import { workerData } from 'node:worker_threads';
import type { Build } from './native/runningApp.ts';
import { Phone, type Runs } from './phone.ts';

// scripts/phone.ts starts this file in a thread for each run, so that the runs go on at the same time.

const { file, name, build }: { file: string; name: string; build: Build } = workerData;
const { runs }: { runs: Runs } = await import(`../${file}`);
const phone = new Phone(build);
process.on('unhandledRejection', (error) => phone.report(error));
// Listed after the errors that the app has reported, which usually explain it.
await runs[name]?.(phone).catch((error) => phone.report(error));
phone.assertNoFaults();
process.exit();
