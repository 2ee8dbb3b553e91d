import type { Context } from 'hono';
import type { Language } from '../../src/core/market.ts';
import type { Customer } from '../accounts/people.ts';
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

export function customerOf(c: Context<SandboxEnv>): Customer {
  const { role, customerId, name, phone } = caller(c).account;
  return role === 'CUSTOMER' && customerId ? { id: customerId, name, phone } : refuse(403, noRight);
}

export function merchantStoreOf(c: Context<SandboxEnv>): Store {
  const { role, merchantId, approvalStatus } = caller(c).account;
  const store = c.var.world.stores.find(({ id }) => id === merchantId);
  return role === 'MERCHANT' && approvalStatus === 'APPROVED' && store ? store : refuse(403, noRight);
}

export function driverOf(c: Context<SandboxEnv>) {
  const { role, driverId } = caller(c).account;
  return (role === 'DRIVER' && c.var.world.drivers.find(({ id }) => id === driverId)) || refuse(403, noRight);
}

export function tenantIdOf(c: Context<SandboxEnv>): string {
  const { role, tenantId } = caller(c).account;
  return role.startsWith('TENANT_') && tenantId ? tenantId : refuse(403, noRight);
}
