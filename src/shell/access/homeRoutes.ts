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

/** Reads a home's code before it is opened, in the time in which the server confirms whose home it is. */
export function readHomeCode(role: MobileRole): void {
  for (const file of ['_layout', 'index']) ctx(`.${homes[role]}/${file}.tsx`);
}
