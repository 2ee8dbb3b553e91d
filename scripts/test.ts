import { checks } from './check.ts';
import { runSteps } from './steps.ts';

await runSteps([
  [
    ...checks,
    { name: 'unit tests', command: ['jest', '--ci'] },
    { name: 'Android manifest', command: ['node', 'scripts/manifest.ts'] },
    { name: 'app on a phone', command: ['node', 'scripts/run.mjs', 'phone'] },
    { name: 'browser build', command: ['node', 'scripts/builds.ts'] },
  ],
  // Alone: a person on a journey waits for no answer longer than people do.
  [{ name: 'journeys', command: ['node', 'scripts/run.mjs', 'journeys'] }],
]);
