/*
 * Checks that zod uses exactly the settings that the import above it has put on `globalThis`
 * beforehand.
 */
import './quickSchemas';
import { config } from 'zod';

test('zod has read its settings', () => {
  expect(config()).toEqual({ jitless: true });
});
