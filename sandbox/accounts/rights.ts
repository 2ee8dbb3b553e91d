import { type TenantPermission, tenantRoleDefaultPermissions, tenantRoles } from '../../src/tenant/team/roles.ts';
import type { Account } from './accounts.ts';

/** The member's own permissions, or the default ones of the role. */
export function permissionsOf({ role, permissions }: Account): readonly TenantPermission[] {
  const known = tenantRoles.find((code) => code === role);
  return permissions ?? (known ? tenantRoleDefaultPermissions[known] : []);
}
