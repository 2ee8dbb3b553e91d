// Mends the formatting, the order of imports and what else can be mended safely.

import { runSteps } from './steps.ts';

await runSteps([[{ name: 'lint and format', command: ['biome', 'check', '--write'] }]]);
