/*
 * Checks `initialsOf` with surplus spaces, an Arabic name, an address alone, and neither.
 */
import { initialsOf } from './UserAvatar';

test.each([
  ['  layla   al haddad ', '', 'LA'],
  ['ليلى حداد', '', 'ل ح'],
  [' ', ' layla@devid.example', 'L'],
  ['', ' ', 'N'],
])('the initials of %p with the address %p are %p', (name, email, initials) => {
  expect(initialsOf({ name, email })).toBe(initials);
});
