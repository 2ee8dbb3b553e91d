import type { Context } from 'hono';
import type { Language } from '../../src/core/market.ts';
import type { TenantPermission } from '../../src/tenant/team/roles.ts';
import type { Account } from '../accounts/accounts.ts';
import type { Customer } from '../accounts/people.ts';
import { permissionsOf } from '../accounts/rights.ts';
import type { Store } from '../catalogue/stores.ts';
import { caller, refuse, type SandboxEnv } from './requests.ts';

/** In which language an answer speaks, and from where its pictures come. */
export type Viewer = { language: Language; origin: string };

export function viewerOf(c: Context<SandboxEnv>): Viewer {
  return { language: c.req.header('x-locale') === 'en' ? 'en' : 'ar', origin: new URL(c.req.url).origin };
}

export function urlOf(path: string, viewer: Viewer): string {
  return new URL(path, viewer.origin).href;
}

const noRight = 'This account may not do that.';

/** The signed-in person, unless the account is suspended or still under review. */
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

/** The operator whose orders and money a store sees on this device. */
export function workspaceTenantId(c: Context<SandboxEnv>): string {
  const { session, account } = caller(c);
  return session.tenantId ?? account.tenantId ?? '';
}

export function driverOf(c: Context<SandboxEnv>) {
  const { role, driverId } = activeAccount(c);
  return (role === 'DRIVER' && c.var.world.drivers.find(({ id }) => id === driverId)) || refuse(403, noRight);
}

/** The operator for whom a member of the team asks, if that member has the right to. */
export function tenantIdOf(c: Context<SandboxEnv>, needed?: TenantPermission): string {
  const account = activeAccount(c);
  const { role, tenantId } = account;
  const may = !needed || permissionsOf(account).includes(needed);
  return role.startsWith('TENANT_') && tenantId && may ? tenantId : refuse(403, noRight);
}
