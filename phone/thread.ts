import { workerData } from 'node:worker_threads';
import type { Build } from './native/runningApp.ts';
import { Phone, type Runs } from './phone.ts';

const { file, name, build }: { file: string; name: string; build: Build } = workerData;
const { runs }: { runs: Runs } = await import(`../${file}`);
const phone = new Phone(build);
process.on('unhandledRejection', (error) => phone.report(error));
await runs[name]?.(phone);
phone.isSound();
process.exit();
