/*
 * Checks which path a link opens, with and without a signed-in user. The user is read from shared
 * session state that outlives a test, so it is cleared after each one.
 */
import { noteSignedInSession } from '@/core/session/revision';
import { testSession } from '@/testing/testSession';
import { redirectSystemPath } from './incomingLinks';

afterEach(() => noteSignedInSession(null));

test.each([
  ['', '/'],
  ['/finance/payout-return?account=7', '/finance/payout-return?account=7'],
  ['nolto-sy://legal', 'nolto-sy://legal'],
  ['nolto-sy://reports', 'nolto-sy://reports'],
])('while no user is known, the link "%s" opens "%s"', (path, opened) => {
  // Both values of `initial` are tried, because the result must not depend on it.
  expect(redirectSystemPath({ path, initial: true })).toBe(opened);
  expect(redirectSystemPath({ path, initial: false })).toBe(opened);
});

test.each([
  ['merchant', 'nolto-sy://reports', '/(merchant)/reports'],
  ['merchant', 'nolto-sy:///store/?tab=hidden', '/(merchant)/store?tab=hidden'],
  ['tenant', 'nolto-sy://reports', '/(tenant)/reports'],
  ['tenant', 'nolto-sy:///(merchant)/orders/ORD-1', '/(tenant)/orders/ORD-1'],
  ['support', 'nolto-sy://profile', '/support/profile'],
  ['support', 'nolto-sy://support/tickets', 'nolto-sy://support/tickets'],
  ['customer', 'nolto-sy://legal/terms', 'nolto-sy://legal/terms'],
  ['customer', 'nolto-sy:///(driver)/missions', 'nolto-sy:///(driver)/missions'],
  ['driver', 'nolto-sy://', 'nolto-sy://'],
] as const)('for a signed-in %s the link "%s" opens "%s"', (role, path, opened) => {
  noteSignedInSession(testSession({ role }));
  expect(redirectSystemPath({ path, initial: false })).toBe(opened);
});
