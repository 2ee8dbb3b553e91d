/*
 * Joins the route groups of all areas into one Hono app, whose handlers share one world of records
 * through the request's context. A call to the API passes the layers in the order of their
 * registration: it gets the world, is recorded, meets planned faults, may have its answer
 * rewritten, is checked for a repeated key, and then reaches its route. The answer travels back
 * through the same layers in reverse. Thrown errors end in one handler, and paths without a route
 * in another, so both give JSON with a code.
 */
import { Hono } from 'hono';
import { HTTPException } from 'hono/http-exception';
import { applicant } from '../accounts/applicant.routes.ts';
import { applicantSignUp } from '../accounts/applicantSignUp.routes.ts';
import { applicationReview } from '../accounts/applicationReview.routes.ts';
import { operatorAreas } from '../accounts/areas.routes.ts';
import { auth } from '../accounts/auth.routes.ts';
import { coverage } from '../accounts/coverage.routes.ts';
import { customerSignUp } from '../accounts/customerSignUp.routes.ts';
import { accountDeletion } from '../accounts/deletion.routes.ts';
import { geography } from '../accounts/geography.routes.ts';
import { ground } from '../accounts/ground.routes.ts';
import { legal } from '../accounts/legal.routes.ts';
import { merchantAccount } from '../accounts/merchantAccount.routes.ts';
import { merchantEditor } from '../accounts/merchantEditor.routes.ts';
import { network } from '../accounts/network.routes.ts';
import { operator } from '../accounts/operator.routes.ts';
import { passwordReset } from '../accounts/passwordReset.routes.ts';
import { registeredAddress } from '../accounts/registeredAddress.routes.ts';
import { registrationLists } from '../accounts/registrationLists.routes.ts';
import { relationships } from '../accounts/relationships.routes.ts';
import { team } from '../accounts/team.routes.ts';
import { marketplace } from '../catalogue/marketplace.routes.ts';
import { merchantCatalogue } from '../catalogue/merchantCatalogue.routes.ts';
import { merchantPromotions } from '../catalogue/merchantPromotions.routes.ts';
import { pictures } from '../catalogue/pictures/pictures.ts';
import { reviews } from '../catalogue/reviews.routes.ts';
import { storeProfile } from '../catalogue/storeProfile.routes.ts';
import { customerStores } from '../catalogue/stores.routes.ts';
import { customerAddresses } from '../checkout/addresses.routes.ts';
import { customerCart } from '../checkout/cart.routes.ts';
import { customerCheckout } from '../checkout/checkout.routes.ts';
import { deliveryPricing } from '../checkout/deliveryPricing.routes.ts';
import { pricing } from '../checkout/pricing.routes.ts';
import { cashNetwork } from '../cod/cash.routes.ts';
import { tablets } from '../devices/tablets.routes.ts';
import { directRequests } from '../direct-requests/directRequests.routes.ts';
import { driverEarnings } from '../driver/earnings.routes.ts';
import { liveGrid } from '../driver/liveGrid.routes.ts';
import { driverMemberships } from '../driver/memberships.routes.ts';
import { driverMissions } from '../driver/missions.routes.ts';
import { ownDrivers } from '../driver/ownDrivers.routes.ts';
import { driverPresence } from '../driver/presence.routes.ts';
import { driverPayouts } from '../finance/driverPayouts.routes.ts';
import { finance } from '../finance/finance.routes.ts';
import { manualSettlements } from '../finance/manualSettlements.routes.ts';
import { manualTenantPayouts } from '../finance/manualTenantPayouts.routes.ts';
import { merchantReports } from '../finance/merchantReports.routes.ts';
import { merchantSettlements } from '../finance/merchantSettlements.routes.ts';
import { payouts } from '../finance/payouts.routes.ts';
import { tenantBilling } from '../finance/tenantBilling.routes.ts';
import { tenantFinance } from '../finance/tenantFinance.routes.ts';
import { tenantReports } from '../finance/tenantReports.routes.ts';
import { notifications } from '../notifications/notifications.routes.ts';
import { pushes } from '../notifications/pushes.routes.ts';
import { catchUp } from '../orders/catchUp.ts';
import { customerOrders } from '../orders/customerOrders.routes.ts';
import { merchantOrders } from '../orders/merchantOrders.routes.ts';
import { tenantOrders } from '../orders/tenantOrders.routes.ts';
import { tracking } from '../orders/tracking.routes.ts';
import { centralPayments } from '../payments/central.routes.ts';
import { paymentGateway } from '../payments/gateway.routes.ts';
import { receivingAccounts } from '../payments/receivingAccounts.routes.ts';
import { merchantSupport } from '../support/merchantSupport.routes.ts';
import { support } from '../support/support.routes.ts';
import { tenantSupport } from '../support/tenantSupport.routes.ts';
import { control } from './control.ts';
import { applyFaults, ConnectionLost } from './faults.ts';
import { answerOncePerKey } from './idempotency.ts';
import { releasePolicy } from './releasePolicy.ts';
import type { SandboxEnv } from './requests.ts';
import { uploads } from './uploads.ts';
import { createWorld, type World } from './world.ts';

/**
 * The world is handed out beside the app so that a caller, such as a test, can read and change the
 * very records that the handlers use.
 */
export type Sandbox = { app: Hono<SandboxEnv>; world: World };

/**
 * Creates a stand-in for the backend, with records of its own. `app.request` answers without a port. `write` may write
 * the answers as another server would.
 */
export function createSandbox(write?: (answer: Response) => Promise<Response>): Sandbox {
  const world = createWorld();
  const app = new Hono<SandboxEnv>();

  // Comes first and has no path, so that it also covers routes outside `/api/`, such as
  // `/__sandbox/release`. Handlers and the layers below rely on the world being set.
  app.use(async (c, next) => {
    c.set('world', world);
    await next();
    // Set after the handler has run, from the sandbox's clock, which need not agree with that of
    // the machine.
    c.header('Date', new Date(world.clock.now()).toUTCString());
  });
  app.use('/api/*', async (c, next) => {
    // The list holds this same object, so the status that is set further down also appears there.
    // Until then, and for good if the connection is lost, the entry has no status.
    const request: World['received'][number] = { method: c.req.method, path: c.req.path };
    world.received.push(request);
    // Runs before the handler, so that the handler already sees whatever this changes in the
    // records.
    catchUp(world);
    await next();
    request.status = c.res.status;
  });
  // Stands inside the recording, so that requests hit by a fault are listed too, and outside the
  // check of keys. A command whose answer gets dropped has thus been through that check, and the
  // app can send it again with the same key.
  app.use('/api/*', applyFaults);
  if (write) {
    app.use('/api/*', async (c, next) => {
      await next();
      // Replaces the answer on its way out. Repeated answers from the layer below pass through
      // here as well, and so do refusals, since Hono has turned those into answers by then.
      c.res = await write(c.res);
    });
  }
  // The innermost layer: only the routes lie below it, so what it sees is their own answer, before
  // `write` or a fault changes it.
  app.use('/api/*', answerOncePerKey);

  // Hono runs handlers in the order of registration. The routes must therefore stay below the
  // layers above, or they would answer without them, and where two groups match the same path, the
  // earlier one answers.
  for (const routes of [
    auth,
    passwordReset,
    releasePolicy,
    legal,
    geography,
    registeredAddress,
    control,
    registrationLists,
    customerSignUp,
    applicantSignUp,
    applicant,
    applicationReview,
    accountDeletion,
    customerStores,
    marketplace,
    customerAddresses,
    customerCart,
    customerCheckout,
    centralPayments,
    paymentGateway,
    customerOrders,
    tracking,
    reviews,
    merchantOrders,
    merchantCatalogue,
    merchantPromotions,
    storeProfile,
    merchantAccount,
    merchantSettlements,
    merchantReports,
    driverPresence,
    driverMissions,
    driverEarnings,
    driverMemberships,
    ownDrivers,
    operator,
    pricing,
    deliveryPricing,
    team,
    coverage,
    operatorAreas,
    network,
    merchantEditor,
    relationships,
    liveGrid,
    tenantOrders,
    tenantFinance,
    driverPayouts,
    tenantBilling,
    payouts,
    tenantReports,
    cashNetwork,
    tablets,
    manualSettlements,
    finance,
    receivingAccounts,
    manualTenantPayouts,
    directRequests,
    support,
    merchantSupport,
    tenantSupport,
    notifications,
    pushes,
    uploads,
    pictures,
    ground,
  ]) {
    // Mounted at the root because the groups spell out their full paths, as `releasePolicy` does
    // with `/api/mobile/release-policy`.
    app.route('/', routes);
  }

  app.notFound((c) => {
    // The error is also printed: the app shows such an answer as an ordinary failure, and a test would not say which
    // route is missing.
    const error = `The sandbox does not answer ${c.req.method} ${c.req.path}. sandbox/server/sandbox.ts lists its routes.`;
    console.error(error);
    return c.json({ code: 'NOT_FOUND', error }, 404);
  });
  app.onError((error, c) => {
    // `refuse` has already put the whole answer into the exception: `refuse(409, 'Too late')`
    // arrives as status 409 with the code CONFLICT. The outer layers still add the date and record
    // the status.
    if (error instanceof HTTPException) return error.getResponse();
    // Thrown on, since any answer, even a 500, would tell the app that the server was reached.
    // `startSandbox` catches it and ends the socket; in tests, `fetch` rejects.
    if (error instanceof ConnectionLost) throw error;
    // What gets this far is an unexpected error and no deliberate refusal, so it is printed with
    // its stack.
    console.error(error);
    return c.json({ code: 'INTERNAL', error: error.message }, 500);
  });
  return { app, world };
}
