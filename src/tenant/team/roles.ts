/** Roles in the order of the list. */
export const tenantRoles = ['TENANT_ADMIN', 'TENANT_MANAGER', 'TENANT_DISPATCHER', 'TENANT_FINANCE'] as const;
/**
 * Derived from the list, so a role added there is also demanded by the record of default
 * permissions below.
 */
export type TenantRole = (typeof tenantRoles)[number];

/**
 * `accessTexts` lists the permissions in this order.
 */
export const tenantPermissions = [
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
export type TenantPermission = (typeof tenantPermissions)[number];

/**
 * TENANT_ADMIN refers to the whole list, so a new permission is among its defaults at once. The
 * other roles get it only when it is added to theirs. `defaultAccess` copies the list before
 * handing it out, so an edit cannot change these defaults.
 */
export const tenantRoleDefaultPermissions: Record<TenantRole, readonly TenantPermission[]> = {
  TENANT_ADMIN: tenantPermissions,
  TENANT_MANAGER: [
    'manage:orders',
    'view:orders',
    'manage:drivers',
    'manage:fleet',
    'manage:merchants',
    'manage:dispatch',
    'view:reports',
    'manage:tickets',
  ],
  TENANT_DISPATCHER: ['manage:orders', 'view:orders', 'manage:dispatch', 'manage:fleet', 'manage:drivers'],
  TENANT_FINANCE: ['view:orders', 'view:billing', 'manage:finance', 'view:reports'],
};
