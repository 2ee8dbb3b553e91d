/*
 * Lets a tenant list its team, add members and change them, working directly on the account list
 * of the sandbox's world. Each route takes the tenant from the caller and narrows the accounts to
 * it through membersOf, or stamps it on a new account. Answers pass through memberRecord, which
 * picks the fields to send and asks permissionsOf for the rights in force.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import { tenantPermissions, tenantRoles } from '../../src/tenant/team/roles.ts';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { tenantIdOf } from '../server/viewer.ts';
import type { World } from '../server/world.ts';
import type { Account } from './accounts.ts';
import { permissionsOf } from './rights.ts';

const access = z.object({ role: z.enum(tenantRoles), permissions: z.array(z.enum(tenantPermissions)).min(1) });
const change = access.extend({ isActive: z.boolean().optional() });
const invitation = access.extend({ name: z.string().trim().min(1), email: z.email() });

export const team = new Hono<SandboxEnv>()
  .get('/api/tenant/users', (c) => {
    const members = membersOf(c.var.world, tenantIdOf(c));
    return c.json({
      users: members.map(memberRecord),
      summary: {
        totalMembers: members.length,
        activeMembers: members.filter(({ isActive }) => isActive).length,
        pendingInvites: members.filter(({ approvalStatus }) => approvalStatus === 'PENDING').length,
      },
    });
  })
  .post('/api/tenant/users', async (c) => {
    const tenantId = tenantIdOf(c, 'manage:tenant');
    const body = await readBody(c, invitation);
    const { accounts } = c.var.world;
    const email = body.email.toLowerCase();
    // Addresses are compared in lower case and across all tenants. No await stands between this
    // check and the push, so two requests at once cannot both add the same address.
    if (accounts.some((account) => account.email === email)) refuse(409, 'This address has an account.', 'EMAIL_TAKEN');
    const member: Account = {
      ...body,
      email,
      tenantId,
      id: `member-${crypto.randomUUID()}`,
      phone: '',
      locale: 'ar',
      isActive: true,
      approvalStatus: 'APPROVED',
    };
    accounts.push(member);
    return c.json({ user: memberRecord(member) });
  })
  .patch('/api/tenant/users/:id', async (c) => {
    const members = membersOf(c.var.world, tenantIdOf(c, 'manage:tenant'));
    const member = members.find(({ id }) => id === c.req.param('id')) ?? refuse(404, 'The team has no such member.');
    // The objects in the filtered list are the stored accounts themselves, so assigning to one is
    // what saves the change. The schema strips unknown keys, so a body cannot replace id or
    // tenantId.
    Object.assign(member, await readBody(c, change));
    return c.json({ user: memberRecord(member) });
  });

function membersOf({ accounts }: World, tenantId: string): Account[] {
  return accounts.filter((account) => account.tenantId === tenantId && account.role.startsWith('TENANT_'));
}

function memberRecord(member: Account) {
  const { id, name, email, role, isActive, approvalStatus } = member;
  return { id, name, email, role, permissions: permissionsOf(member), isActive, approvalStatus };
}
