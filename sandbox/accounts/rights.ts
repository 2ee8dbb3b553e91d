import { type TenantPermission, tenantRoleDefaultPermissions, tenantRoles } from '../../src/tenant/team/roles.ts';
import type { Account } from './accounts.ts';

/** What a member of an operator's team may do. */
export function permissionsOf({ role, permissions }: Account): readonly TenantPermission[] {
  const known = tenantRoles.find((code) => code === role);
  return permissions ?? (known ? tenantRoleDefaultPermissions[known] : []);
}
