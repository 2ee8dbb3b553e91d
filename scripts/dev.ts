import { developApp } from './develop.ts';

await developApp(['start', ...process.argv.slice(2)]);
