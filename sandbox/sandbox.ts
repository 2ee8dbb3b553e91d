/*
 * Assembles the sandbox's HTTP app around a freshly created world. A request first gets the world,
 * then, under `/api/`, passes the log and the two middlewares for planned faults and repeated
 * keys, before it reaches a route family. Hono runs handlers in the order of registration, so the
 * middlewares have to stay above the routes.
 */
import { Hono } from 'hono';
import { HTTPException } from 'hono/http-exception';
import { auth } from './auth.ts';
import { control } from './control.ts';
import { customerAddresses } from './customer/addresses.ts';
import { customerCart } from './customer/cart.ts';
import { customerCheckout } from './customer/checkout.ts';
import { marketplace } from './customer/marketplace.ts';
import { customerOrders } from './customer/orders.ts';
import { customerStores } from './customer/stores.ts';
import { directRequests } from './directRequests.ts';
import { driverEarnings } from './driver/earnings.ts';
import { driverMissions } from './driver/missions.ts';
import { driverPresence } from './driver/presence.ts';
import { ConnectionLost, goWrongAsPlanned } from './faults.ts';
import { finance } from './finance.ts';
import { geography } from './geography.ts';
import { oncePerKey } from './idempotency.ts';
import { legal } from './legal.ts';
import { merchantCatalogue } from './merchant/catalogue.ts';
import { merchantOrders } from './merchant/orders.ts';
import { merchantSettlements } from './merchant/settlements.ts';
import { notifications } from './notifications.ts';
import { passwordReset } from './passwordReset.ts';
import { pictures } from './pictures/pictures.ts';
import { releasePolicy } from './releasePolicy.ts';
import type { SandboxEnv } from './requests.ts';
import { reviews } from './reviews.ts';
import { tenantFinance } from './tenant/finance.ts';
import { uploads } from './uploads.ts';
import { createWorld, type World } from './world.ts';

export type Sandbox = { app: Hono<SandboxEnv>; world: World };

/** A stand-in of the backend with a world of its own. `app.request` answers without a port. */
export function createSandbox(): Sandbox {
  const world = createWorld();
  const app = new Hono<SandboxEnv>();

  app.use(async (c, next) => {
    c.set('world', world);
    await next();
    // Taken from the real time, not from the world's clock.
    c.header('Date', new Date().toUTCString());
  });
  app.use('/api/*', async (c, next) => {
    // Logged on arrival and completed after the answer, so the log keeps the order of arrival. A
    // request whose connection is lost stays without a status.
    const request: World['received'][number] = { method: c.req.method, path: c.req.path };
    world.received.push(request);
    await next();
    request.status = c.res.status;
  });
  // These come after the log, so a request that they answer themselves is recorded too.
  app.use('/api/*', goWrongAsPlanned, oncePerKey);

  for (const family of [
    ...[auth, passwordReset, releasePolicy, legal, geography, control],
    ...[customerStores, marketplace, customerAddresses, customerCart, customerCheckout, customerOrders, reviews],
    ...[merchantOrders, merchantCatalogue, merchantSettlements],
    ...[driverPresence, driverMissions, driverEarnings],
    ...[tenantFinance, finance, directRequests, notifications, uploads, pictures],
  ]) {
    // Mounted at the root, so each family spells out its full paths.
    app.route('/', family);
  }

  app.notFound((c) => c.json({ code: 'NOT_FOUND', error: `The sandbox does not answer ${c.req.path} yet.` }, 404));
  app.onError((error, c) => {
    if (error instanceof HTTPException) return error.getResponse();
    // Thrown again so that no answer is made and the caller of `app.request` sees a rejection.
    // Turning it into a 500 would hide the lost connection.
    if (error instanceof ConnectionLost) throw error;
    console.error(error);
    return c.json({ code: 'INTERNAL', error: error.message }, 500);
  });
  return { app, world };
}
