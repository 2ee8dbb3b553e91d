import { checks } from './check.ts';
import { runSteps } from './steps.ts';

await runSteps([
  [
    ...checks,
    { name: 'unit tests', command: ['node', 'scripts/unit.ts', '--ci'] },
    { name: 'Android manifest', command: ['node', 'scripts/manifest.ts'] },
    { name: 'app on a phone', command: ['node', 'scripts/run.mjs', 'phone'] },
    { name: 'browser build', command: ['node', 'scripts/builds.ts'] },
  ],
  // The journeys run alone, because they fail when the machine is too busy to answer in time.
  [{ name: 'journeys', command: ['node', 'scripts/run.mjs', 'journeys'] }],
]);
