import { spawn } from 'node:child_process';
import { projectRoot } from './expo.ts';

export type Step = { name: string; command: [string, ...string[]]; environment?: Record<string, string> };
type Outcome = { name: string; passed: boolean };

/** Runs the groups one after another, and the steps of a group at the same time. */
export async function runSteps(groups: Step[][]): Promise<void> {
  const outcomes: Outcome[] = [];
  for (const group of groups) outcomes.push(...(await Promise.all(group.map(run))));

  const failed = outcomes.filter(({ passed }) => !passed);
  console.log(`\n${summary('Passed', outcomes, true)} ${summary('Failed', outcomes, false)}`);
  process.exitCode = failed.length > 0 ? 1 : 0;
}

function summary(title: string, outcomes: Outcome[], passed: boolean): string {
  const names = outcomes.filter((outcome) => outcome.passed === passed).map(({ name }) => name);
  return `${title}: ${names.join(', ') || 'none'}.`;
}

/** Runs one step. Its output is only shown if it fails. */
async function run({ name, command: [program, ...args], environment }: Step): Promise<Outcome> {
  const startedAt = performance.now();
  const child = spawn(program, args, {
    cwd: projectRoot,
    env: { ...process.env, ...environment },
    stdio: ['ignore', 'pipe', 'pipe'],
    // On Windows, the programs of packages are scripts, which only its shell runs.
    shell: process.platform === 'win32',
  });
  const output: Buffer[] = [];
  for (const stream of [child.stdout, child.stderr]) stream.on('data', (part: Buffer) => output.push(part));

  const { promise, resolve } = Promise.withResolvers<boolean>();
  child.on('close', (code) => resolve(code === 0));
  child.on('error', (error) => {
    output.push(Buffer.from(error.message));
    resolve(false);
  });
  const passed = await promise;

  const seconds = ((performance.now() - startedAt) / 1000).toFixed(1);
  console.log(`${passed ? 'ok    ' : 'FAILED'}  ${name.padEnd(16)} ${seconds.padStart(6)} s`);
  if (!passed) console.log(`\n${Buffer.concat(output).toString().trimEnd()}\n`);
  return { name, passed };
}
