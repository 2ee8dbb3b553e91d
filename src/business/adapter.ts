import { sessionCalls } from '@/core/session/sessionCalls';

type Calls = Record<string, (...given: never[]) => Promise<unknown>>;

/**
 * A group of calls whose file is loaded with the first call, so that no role loads the code of another.
 */
function onFirstCall<Group extends Calls>(load: () => Promise<Group>): Group {
  return new Proxy({} as Group, {
    get:
      (_, name: string) =>
      async (...given: never[]) =>
        (await load())[name]?.(...given),
  });
}

/**
 * Server calls whose answers become records of the app, in groups. Every call outside of `auth` takes the session
 * first.
 */
const realAdapter = {
  auth: sessionCalls,
  stores: onFirstCall(async () => (await import('./stores/merchantStore')).stores),
  products: onFirstCall(async () => (await import('./catalogue/products.api')).products),
  categories: onFirstCall(async () => (await import('./catalogue/categories.api')).categories),
  orders: onFirstCall(async () => (await import('./orders/orders.api')).orders),
  drivers: onFirstCall(async () => (await import('./drivers/drivers.api')).drivers),
  directRequests: onFirstCall(async () => (await import('./directRequests/directRequests')).directRequests),
  support: onFirstCall(async () => (await import('./support/tickets.api')).supportContractApi),
};

export function api() {
  return realAdapter;
}
