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
 * Several workspaces have orders, a profile and the like at the same address, and the router takes a link to the first of
 * them. Gives the same place in the workspace of the role, if it has one.
 */
export function sameRouteFor(role: MobileRole, route: string): string | undefined {
  const own = route.replace(/^\/\(\w+\)/, homes[role]);
  const files = ctx.keys();
  const exists = [`.${own}.tsx`, `.${own}/index.tsx`].some((file) => files.includes(file));
  return exists && own.startsWith(homes[role]) ? own : undefined;
}

/** Reads a home's code before it is opened, in the time in which the server confirms whose home it is. */
export function readHomeCode(role: MobileRole): void {
  for (const file of ['_layout', 'index']) ctx(`.${homes[role]}/${file}.tsx`);
}
