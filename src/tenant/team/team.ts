import { z } from 'zod';
import { optionalNumber } from '@/core/coercion';
import { everyText, flag, optionalText } from '@/core/fields';
import { optionalList } from '@/core/listOf';
import { finds } from '@/ui/input/finds';
import { type TenantPermission, type TenantRole, tenantRoleDefaultPermissions, tenantRoles } from './roles';

/** Role and permissions of a member. Codes that the app does not know are kept. */
export type Access = { role: string; permissions: string[] };

/** A role with its default permissions; none for a role that the app does not know. */
export function defaultAccess(role: string): Access {
  const known = tenantRoles.find((code) => code === role);
  return { role, permissions: known ? [...tenantRoleDefaultPermissions[known]] : [] };
}

export function withPermissionToggled({ role, permissions }: Access, code: string): Access {
  const rest = permissions.filter((permission) => permission !== code);
  return { role, permissions: rest.length < permissions.length ? rest : [...rest, code] };
}

const member = z.object({
  id: z.string(),
  name: optionalText,
  email: optionalText,
  role: optionalText,
  /** Undefined if one of them cannot be read: saving the others would take it away. */
  permissions: everyText.or(z.unknown().transform(() => undefined)),
  isActive: flag,
  approvalStatus: optionalText,
  status: optionalText,
});
export type TenantMember = z.infer<typeof member>;

export const teamSchema = z.object({
  users: optionalList(member),
  /** Counters by the server, in the order in which they are shown. */
  summary: z.record(z.string(), z.unknown().transform(optionalNumber)).catch({}),
});
export type Team = z.infer<typeof teamSchema>;

/** The access with which a change begins. A member without permissions gets the usual ones of the role. */
export function accessOf({
  role = 'TENANT_MANAGER',
  permissions,
}: Pick<TenantMember, 'role'> & Pick<Access, 'permissions'>): Access {
  return permissions.length > 0 ? { role, permissions } : defaultAccess(role);
}

export function managesTeam({ permissions }: Pick<Access, 'permissions'>): boolean {
  return permissions.includes('manage:tenant' satisfies TenantPermission);
}

/** Whether it is certain that nobody but this member, who is signed in, can manage the team. */
export function isOnlyManager(oneself: TenantMember, team: TenantMember[]): boolean {
  return (
    team
      // Whoever is signed in is active. If the server does not say so, it does not say so of the others either.
      .filter(({ id, isActive }) => id !== oneself.id && isActive === oneself.isActive)
      .map(({ role, permissions }) => (permissions ? accessOf({ role, permissions }) : { permissions: [] }))
      .every((access) => access.permissions.length > 0 && !managesTeam(access))
  );
}

/** An inactive member keeps the account but cannot use it. Without `isActive`, that state does not change. */
export type AccessChange = Access & { isActive?: boolean };

export type Invitation = Access & { name: string; email: string };

export type MemberFilters = { search: string; role: TenantRole | 'ALL'; status: 'ALL' | 'ACTIVE' | 'INACTIVE' };

export function findMembers(members: TenantMember[], { search, role, status }: MemberFilters): TenantMember[] {
  return members.filter(
    (one) =>
      finds(search, [one.name, one.email]) &&
      (role === 'ALL' || one.role === role) &&
      (status === 'ALL' || one.isActive === (status === 'ACTIVE')),
  );
}
