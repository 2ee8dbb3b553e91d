/*
 * Checks how links move between workspaces, against the routes the router knows: renaming or
 * adding a screen can change an expected result.
 */
import { sameRouteFor } from './homeRoutes';

test.each([
  ['merchant', '/(customer)/orders', '/(merchant)/orders'],
  ['tenant', '/(merchant)/orders/[id]', '/(tenant)/orders/[id]'],
  ['support', '/(customer)/profile', '/support/profile'],
  ['customer', '/(driver)/missions', undefined],
  ['customer', '/support/tickets', undefined],
] as const)('for a %s a link to %s means %s', (role, link, own) => {
  expect(sameRouteFor(role, link)).toBe(own);
});
