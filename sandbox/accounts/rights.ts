import type { Account, BackendRole } from './accounts.ts';

/** What a member of an operator's team may do. */
export const PERMISSIONS = [
  'manage:tenant',
  'manage:orders',
  'view:orders',
  'manage:drivers',
  'manage:fleet',
  'manage:merchants',
  'manage:locations',
  'manage:dispatch',
  'view:reports',
  'view:billing',
  'manage:finance',
  'manage:tickets',
] as const;
export type Permission = (typeof PERMISSIONS)[number];

export const TEAM_ROLES = ['TENANT_ADMIN', 'TENANT_MANAGER', 'TENANT_DISPATCHER', 'TENANT_FINANCE'] as const;

const usual: Partial<Record<BackendRole, readonly Permission[]>> = {
  TENANT_ADMIN: PERMISSIONS,
  TENANT_MANAGER: [
    ...(['manage:orders', 'view:orders', 'manage:drivers', 'manage:fleet', 'manage:merchants'] as const),
    ...(['manage:dispatch', 'view:reports', 'manage:tickets'] as const),
  ],
  TENANT_DISPATCHER: ['manage:orders', 'view:orders', 'manage:dispatch', 'manage:fleet', 'manage:drivers'],
  TENANT_FINANCE: ['view:orders', 'view:billing', 'manage:finance', 'view:reports'],
};

export function permissionsOf({ role, permissions }: Account): readonly Permission[] {
  return permissions ?? usual[role] ?? [];
}
