import type { Context } from 'hono';
import type { Language } from '../../src/core/market.ts';
import type { TenantPermission } from '../../src/tenant/team/roles.ts';
import type { Account } from '../accounts/accounts.ts';
import type { Customer } from '../accounts/people.ts';
import { permissionsOf } from '../accounts/rights.ts';
import type { Store } from '../catalogue/stores.ts';
import { caller, refuse, type SandboxEnv } from './requests.ts';

/** The language of an answer, and the address from which its pictures are loaded. */
export type Viewer = { language: Language; origin: string };

export function viewerOf(c: Context<SandboxEnv>): Viewer {
  return { language: c.req.header('x-locale') === 'en' ? 'en' : 'ar', origin: new URL(c.req.url).origin };
}

export function urlOf(path: string, viewer: Viewer): string {
  return new URL(path, viewer.origin).href;
}

const noRight = 'This account may not do that.';

/** The account of the signed-in user. Refuses a suspended account, or one that is under review. */
function activeAccount(c: Context<SandboxEnv>): Account {
  const { account } = caller(c);
  return account.isActive ? account : refuse(403, 'This account is not active.', 'ACCOUNT_INACTIVE');
}

export function customerOf(c: Context<SandboxEnv>): Customer {
  const { role, customerId, name, phone } = activeAccount(c);
  return role === 'CUSTOMER' && customerId ? { id: customerId, name, phone } : refuse(403, noRight);
}

export function merchantStoreOf(c: Context<SandboxEnv>): Store {
  const { role, merchantId, approvalStatus } = activeAccount(c);
  const store = c.var.world.stores.find(({ id }) => id === merchantId);
  return role === 'MERCHANT' && approvalStatus === 'APPROVED' && store ? store : refuse(403, noRight);
}

/** The tenant for which the store works on this device, or another of its tenants that the request names. */
export function workspaceTenantId(c: Context<SandboxEnv>): string {
  const { session, account } = caller(c);
  const named = c.var.world.relationships.find(
    ({ storeId, tenantId }) => storeId === account.merchantId && tenantId === c.req.header('x-merchant-tenant-scope'),
  );
  return named?.tenantId ?? session.tenantId ?? account.tenantId ?? '';
}

export function driverOf(c: Context<SandboxEnv>) {
  const { role, driverId } = activeAccount(c);
  return (role === 'DRIVER' && c.var.world.drivers.find(({ id }) => id === driverId)) || refuse(403, noRight);
}

/** The tenant of the signed-in team member. Refuses a member who lacks the needed right. */
export function tenantIdOf(c: Context<SandboxEnv>, needed?: TenantPermission): string {
  const account = activeAccount(c);
  const { role, tenantId } = account;
  const may = !needed || permissionsOf(account).includes(needed);
  return role.startsWith('TENANT_') && tenantId && may ? tenantId : refuse(403, noRight);
}
