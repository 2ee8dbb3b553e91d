/*
 * Lists the checks as steps for `runSteps`, and runs them only when started directly.
 */
import { runSteps, type Step } from './steps.ts';

export const checks: Step[] = [
  { name: 'types', command: ['tsc', '--project', '.'] },
  { name: 'floors', command: ['node', 'scripts/floors.ts'] },
  { name: 'lint and format', command: ['biome', 'check', '--error-on-warnings'] },
];

if (import.meta.main) await runSteps([checks]);
