/*
 * Tests the two checks that a release has to pass before it is built. faultIn judges the public
 * settings, and lackOf looks for the signing key and the files that the build needs. Both return
 * undefined when nothing is wrong, and otherwise a message that names the culprit.
 */
import { faultIn, lackOf } from './releaseSettings';

const API_ORIGIN = 'https://api.firma.example';
const SITE_ORIGIN = 'https://firma.example';

/**
 * Adds the prefix that the tables leave out, so API_ORIGIN is passed as EXPO_PUBLIC_API_ORIGIN.
 */
const faultOf = (settings: Record<string, string | undefined>) =>
  faultIn(Object.fromEntries(Object.entries(settings).map(([name, value]) => [`EXPO_PUBLIC_${name}`, value])));

// Spaces around an address, capitals in its host, the default port 443 and a final slash make no
// difference when two origins are compared.
test.each([
  { API_ORIGIN },
  { API_ORIGIN: ' https://API.firma.example:443/ ', API_BASE_URL: API_ORIGIN, APP_ENV: 'production' },
  { API_ORIGIN: 'https://خادم.سوريا' },
  { API_ORIGIN, SITE_ORIGIN, PRIVACY_URL: 'https://FIRMA.example:443?page=privacy' },
  { API_ORIGIN, SITE_ORIGIN: 'https://متجر.سوريا', PRIVACY_URL: 'https://متجر.سوريا/الخصوصية' },
  { API_ORIGIN, SITE_ORIGIN, APP_ORIGIN: 'https://app.firma.example', TERMS_URL: 'https://app.firma.example/terms' },
])('a release can be built with %j', (settings) => {
  expect(faultOf(settings)).toBeUndefined();
});

test.each([
  ['API_ORIGIN', {}],
  ['API_ORIGIN', { API_ORIGIN: 'api.firma.example' }],
  ['API_ORIGIN', { API_ORIGIN: 'http://api.firma.example' }],
  ['API_ORIGIN', { API_ORIGIN: 'https://firma.example/api' }],
  ['API_ORIGIN', { API_ORIGIN: 'https://localhost:3000' }],
  ['API_BASE_URL', { API_ORIGIN, API_BASE_URL: 'http://localhost:3000' }],
  ['API_BASE_URL', { API_ORIGIN, API_BASE_URL: ' ' }],
  ['APP_ENV', { API_ORIGIN, APP_ENV: 'development' }],
  ['SITE_ORIGIN', { API_ORIGIN, SITE_ORIGIN: 'firma.example' }],
  ['PRIVACY_URL', { API_ORIGIN, SITE_ORIGIN, PRIVACY_URL: 'https://www.firma.example/privacy' }],
  ['ABOUT_URL', { API_ORIGIN, ABOUT_URL: 'https://firma.example/about' }],
])('the fault in %s is named before a release is built with %j', (name, settings) => {
  // The message has to begin with the name, and the space after it rules out a longer name with
  // the same beginning.
  expect(faultOf(settings)).toMatch(new RegExp(`^EXPO_PUBLIC_${name} `));
});

const key = {
  ANDROID_KEY_FILE: '../owner.jks',
  ANDROID_KEY_FILE_PASSWORD: 'one',
  ANDROID_KEY_ALIAS: 'owner',
  ANDROID_KEY_PASSWORD: 'two',
};
const files = [key.ANDROID_KEY_FILE, 'google-services.json'];

test.each([
  [Object.keys(key).join(', '), {}, files],
  ['ANDROID_KEY_ALIAS', { ...key, ANDROID_KEY_ALIAS: '' }, files],
  ['ANDROID_KEY_FILE', key, ['google-services.json']],
  ['google-services.json', key, [key.ANDROID_KEY_FILE]],
])('%s is named before a release is built without it', (name, environment, found) => {
  expect(lackOf(environment, (file) => found.includes(file))).toContain(name);
  // With the whole key and both files nothing is lacking, so the message above comes from what the
  // row leaves out.
  expect(lackOf(key, (file) => files.includes(file))).toBeUndefined();
});
