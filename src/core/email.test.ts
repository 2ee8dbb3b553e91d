/*
 * Pins which texts pass as an email address: blanks around one are trimmed, while punctuation
 * copied along or a domain without a dot fails it.
 */
import { isEmail } from './email';

test.each([
  [' layla.h+1@example.com ', true],
  ['ليلى@مثال.سوريا', true],
  ["o'neil{x}@example.com", true],
  ['layla@example', false],
  ['layla@example.com,', false],
  ['layla@example.com،', false],
  ['<layla@example.com>', false],
  ['mailto:layla@example.com', false],
  ['layla@example.com;', false],
])('"%s" can be an email address: %s', (text, is) => {
  expect(isEmail(text)).toBe(is);
});
