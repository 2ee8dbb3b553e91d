// Runs the Android version of the app in Node, with a stand-in for the phone. `npm run phone` runs all tests, `npm run
// phone push` those with "push" in their name.

import { execFile } from 'node:child_process';
import { globSync, readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { dirname, join } from 'node:path';
import { promisify } from 'node:util';
import { Worker } from 'node:worker_threads';
import { readAndroid } from '../phone/native/android.ts';
import type { Build } from '../phone/native/runningApp.ts';
import type { Runs } from '../phone/phone.ts';
import { buildForPhone, phoneRoot } from './builds.ts';
import { projectRoot, workers } from './expo.ts';

const words = process.argv.slice(2).join(' ');
const waiting: { name: string; run: () => Promise<unknown> }[] = [];

await buildForPhone();
const { fileMetadata } = JSON.parse(readFileSync(join(phoneRoot, 'metadata.json'), 'utf8'));
const file = join(phoneRoot, fileMetadata.android.bundle);
const build: Build = { bundle: { file, map: `${file}.map` }, android: readAndroid() };

/**
 * Compiles the app to the bytecode of Hermes, the JavaScript engine of a phone. This fails on syntax that Hermes does
 * not support.
 */
async function compile(): Promise<void> {
  const reactNative = createRequire(createRequire(import.meta.url).resolve('react-native/package.json'));
  const folders: Partial<Record<NodeJS.Platform, string>> = { darwin: 'osx-bin', win32: 'win64-bin' };
  const compilers = join(dirname(reactNative.resolve('hermes-compiler/package.json')), 'hermesc');
  const compiler = join(compilers, folders[process.platform] ?? 'linux64-bin', 'hermesc');
  await promisify(execFile)(compiler, ['-emit-binary', '-O0', '-w', '-out', join(phoneRoot, 'app.hbc'), file]);
}

/** Rejects when the run fails, and also when it ends early because it waits for something that can no longer happen. */
function runInThread(file: string, name: string): Promise<void> {
  const { promise, resolve, reject } = Promise.withResolvers<void>();
  new Worker(new URL('../phone/thread.ts', import.meta.url), { workerData: { file, name, build } })
    .on('error', reject)
    .on('exit', (code) => (code === 0 ? resolve() : reject(new Error('The run waited for ever.'))));
  return promise;
}

waiting.push({ name: 'the code of the app becomes bytecode', run: compile });
for (const file of globSync('phone/*.run.ts', { cwd: projectRoot }).sort()) {
  const { runs }: { runs: Runs } = await import(`../${file}`);
  for (const name of Object.keys(runs)) waiting.push({ name, run: () => runInThread(file, name) });
}
if (!waiting.some(({ name }) => name.includes(words))) throw new Error(`No run has "${words}" in its name.`);

async function runInTurn(): Promise<void> {
  for (let next = waiting.shift(); next; next = waiting.shift()) {
    if (!next.name.includes(words)) continue;
    const startedAt = performance.now();
    try {
      await next.run();
      console.log(`ok      ${next.name} (${((performance.now() - startedAt) / 1000).toFixed(1)} s)`);
    } catch (error) {
      console.log(`FAILED  ${next.name}\n`, error, '\n');
      process.exitCode = 1;
    }
  }
}

await Promise.all(Array.from({ length: workers }, runInTurn));
