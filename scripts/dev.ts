import { developWithSandbox } from './develop.ts';

await developWithSandbox(['start', ...process.argv.slice(2)]);
