import { checks } from './check.ts';
import { runSteps } from './steps.ts';

await runSteps([
  [
    ...checks,
    { name: 'unit tests', command: ['jest', '--ci'] },
    { name: 'Android manifest', command: ['node', 'scripts/manifest.ts'] },
    {
      name: 'Android bundle',
      command: ['expo', 'export', '--platform', 'android', '--output-dir', 'dist/android'],
      environment: { EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', CI: '1' },
    },
    { name: 'browser build', command: ['node', 'scripts/webBuild.ts'] },
  ],
  // Alone: a person on a journey waits for no answer longer than people do.
  [{ name: 'journeys', command: ['node', 'scripts/run.mjs', 'journeys'] }],
]);
