/*
 * Checks which language and theme come out of stored texts, missing values and failing reads, and
 * how the chosen theme combines with the scheme of the device.
 */
import {
  ERROR_FALLBACK_LANGUAGE_KEY,
  ERROR_FALLBACK_THEME_KEY,
  errorFallbackIsDark,
  readErrorFallbackPreferences,
} from './errorFallbackPreferences';

const failure = new Error('storage is closed');

test.each([
  ['nothing stored', null, null, { language: 'ar', theme: 'system' }],
  ['English and dark', 'en', 'dark', { language: 'en', theme: 'dark' }],
  ['texts that are no choice', 'fr', 'sepia', { language: 'ar', theme: 'system' }],
  ['the language cannot be read', failure, 'light', { language: 'ar', theme: 'light' }],
  ['the theme cannot be read', 'en', failure, { language: 'en', theme: 'system' }],
])('%s', async (_case, language, theme, preferences) => {
  const stored = new Map([
    [ERROR_FALLBACK_LANGUAGE_KEY, language],
    [ERROR_FALLBACK_THEME_KEY, theme],
  ]);
  // An Error in the table makes the read of that key reject while the other key still answers.
  // With the language failing and 'light' stored, the result has to be 'ar' and 'light', not two
  // defaults.
  const read = async (key: string) => {
    const value = stored.get(key) ?? null;
    if (value instanceof Error) throw value;
    return value;
  };
  expect(await readErrorFallbackPreferences(read)).toEqual(preferences);
});

test.each([
  ['dark', 'light', true],
  ['light', 'dark', false],
  ['system', 'dark', true],
  ['system', 'light', false],
  ['system', undefined, false],
] as const)('theme %s on a %s device', (theme, device, dark) => {
  expect(errorFallbackIsDark(theme, device)).toBe(dark);
});
