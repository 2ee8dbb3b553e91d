import { developApp } from './develop.ts';

// Pressing "a" then opens this app on a phone, and not Expo's own.
await developApp(['start', '--dev-client', '--scheme', 'nolto-sy', ...process.argv.slice(2)]);
