import { ctx } from 'expo-router/_ctx';
import type { MobileRole } from '@/core/session/record';

export const homes = {
  customer: '/(customer)',
  driver: '/(driver)',
  merchant: '/(merchant)',
  tenant: '/(tenant)',
  support: '/support',
  superadmin: '/superadmin',
} as const satisfies Record<MobileRole, string>;

/**
 * Gives the same place in the workspace of the role, or undefined if that has none. Several workspaces have orders, a
 * profile and the like at the same address, and the router may choose the wrong one for a link. Takes a path
 * ("/orders/12") or the name of a route ("/(customer)/orders/[id]").
 */
export function sameRouteFor(role: MobileRole, route: string): string | undefined {
  const own = homes[role] + route.replace(/^\/\(\w+\)/, '');
  const parts = own.split('/');
  const isSame = (file: string) => {
    const fileParts = file.replace(/^\.|(\/index)?\.tsx$/g, '').split('/');
    return fileParts.length === parts.length && fileParts.every((part, i) => part.startsWith('[') || part === parts[i]);
  };
  return ctx.keys().some(isSame) ? own : undefined;
}

/** Loads the code of a home while the server still confirms the session, so that the home opens faster. */
export function preloadHome(role: MobileRole): void {
  for (const file of ['_layout', 'index']) ctx(`.${homes[role]}/${file}.tsx`);
}
