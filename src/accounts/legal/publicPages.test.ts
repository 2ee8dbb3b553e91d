import { approvedPublicUrl } from './publicPages';

test.each([
  ['', ''],
  ['  ', ''],
  [' https://devid.example ', 'https://devid.example/'],
  ['https://app.devid.example/privacy', 'https://app.devid.example/privacy'],
])('%j is opened as %j', (setting, url) => {
  expect(approvedPublicUrl(setting)).toBe(url);
});

test.each([
  'http://devid.example/privacy',
  'https://devid.example.org/privacy',
  'https://www.devid.example/privacy',
  'https://name:secret@devid.example/privacy',
  'privacy',
])('%j stops the app while it loads', (setting) => {
  expect(() => approvedPublicUrl(setting)).toThrow();
});
