/*
 * Runs a table of gateway commands as a superadmin against the sandbox world in `signedIn`. Before
 * each test, `beforeEach` seeds the records that the commands act on. A row then reads the gateway
 * through `useCentralGateway`, builds its command from what it finds there, and hands it to
 * `given` together with the hook that sends it. `operates` does this for `useGatewayOperation` and
 * `changes` for `useChangeGateway`. The test body only awaits the function that `given` has
 * returned.
 */
import { first, given, shown, signedIn, signInForEach } from '@/testing/lostCommands';
import { TENANT } from '../../../sandbox/accounts/tenant';
import { isLost } from '../../../sandbox/orders/orders';
import { openCollection } from '../../../sandbox/payments/payments';
import type { CentralGateway } from '../centralGateway';
import type { CentralGatewayAction, GatewayChange } from '../centralGatewayActions';
import { useCentralGateway, useChangeGateway, useGatewayOperation } from '../gateway.queries';
import { gatewaySecurityPolicySchema } from '../securityPolicy';

// Jest lifts this call above the imports, so the factory cannot use the imported `signedIn` and
// fetches it itself. `useAuth` looks it up on each call and gets the same object that the tests
// read.
jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => jest.requireActual('@/testing/lostCommands').signedIn }));

// Jest runs `beforeEach` hooks in the order in which they are registered, and the one below
// already reads `signedIn.world`. This call therefore stays ahead of it.
signInForEach('superadmin');

/** Lets a colleague hold the money of an order. */
function hold(entityId: string) {
  // Read on each call and not once for the file, so that a hold goes into the world of the running
  // test.
  const { gateway, clock } = signedIn.world;
  // The creator differs from the signed-in superadmin. The console tells users that somebody else
  // must release a hold they created, so the row that releases one needs a hold from a colleague.
  const by = { createdByActorId: 'superadmin2', createdAt: clock.text() };
  // The id follows from the entity: `order-3` gives `hold-order-3`. Holding the same entity twice
  // in one test would produce two holds with the same id.
  gateway.holds.push({ id: `hold-${entityId}`, entityType: 'ORDER', entityId, reason: 'Asked twice', ...by });
}

beforeEach(() => {
  const { orders, payments, gateway, clock } = signedIn.world;
  const at = clock.text();
  // The gateway already has a connection and a job when the rows that request new ones start, so
  // those rows do not begin with empty lists.
  gateway.connections.push({ id: 'earlier', status: 'SUCCEEDED', createdAt: at, expiresAt: at });
  gateway.jobs.push({ id: 'earlier', at });
  // Two holds, so that releasing the first one leaves another in the list.
  for (const id of ['order-1', 'order-2']) hold(id);

  // An order that was paid and not carried out. The wallet does not give the money back by itself.
  const order = first(orders, isLost);
  // The customer is taken from the order, so the payment belongs to the same person as the order
  // it pays for.
  const request = { customerId: order.customerId, idempotencyKey: '', requestBinding: '', bought: [] };
  const payment = openCollection(signedIn.world, { ...request, mode: 'FULL_SHAM_CASH' }, [order]);
  // Changes the collection in place, which skips the steps of a real payment and makes it count as
  // paid at once.
  Object.assign(payment, { status: 'VERIFIED_PAID', verifiedAt: at });
  // No finite wait reaches this, so the refund stays `REFUND_PENDING`, the status that the row
  // approving a refund searches for.
  payments.wallet.answersAfterSeconds = Number.POSITIVE_INFINITY;
});

/**
 * The table is built while the file loads, before any `beforeEach` has run. Commands are therefore
 * passed as functions that run later, when the seeded records and their ids exist.
 */
const operates = (commandFor: (gateway: CentralGateway) => CentralGatewayAction) =>
  given(useGatewayOperation, async () => ({ command: commandFor(await shown(useCentralGateway)) }));

/**
 * `useChangeGateway` takes an argument, hence the wrapping function. Its input is the change
 * itself, whereas `useGatewayOperation` gets the command inside an object.
 */
const changes = (changeFor: (gateway: CentralGateway) => GatewayChange) =>
  given(
    () => useChangeGateway('form'),
    async () => changeFor(await shown(useCentralGateway)),
  );

// The first entry of a row fills `%s` in the title and the second is the check to run. Rows pick
// their targets by status or position from the gateway as shown, so they depend on the seeding
// above. The row for the limits starts from the parsed current policy and replaces one value; its
// 60 minutes are the lower end of the range that the console states for that field.
test.each([
  ['stops the wallet', operates(() => ({ action: 'EMERGENCY_STOP' }))],
  ['disconnects the wallet', operates(() => ({ action: 'DISCONNECT' }))],
  ['connects the wallet', operates(() => ({ action: 'REQUEST_CONNECTION' }))],
  ['has the transfers compared', operates(() => ({ action: 'ENQUEUE_RECONCILIATION' }))],
  [
    'approves a payout',
    operates(({ payouts }) => ({
      action: 'APPROVE_PAYOUT',
      payoutId: first(payouts, ({ status }) => status === 'AWAITING_APPROVAL').id,
    })),
  ],
  [
    'approves a refund',
    operates(({ refunds = [] }) => ({
      action: 'APPROVE_REFUND',
      refundId: first(refunds, ({ status }) => status === 'REFUND_PENDING').id,
    })),
  ],
  [
    'decides about an unmatched transfer',
    operates(() => ({
      action: 'REVIEW_INCOMING_EXCEPTION',
      incomingId: 'incoming-stray',
      decision: 'ESCALATE_OWNERSHIP',
      reason: 'The payer has called',
    })),
  ],
  [
    'changes the limits',
    operates(({ wallet }) => ({
      action: 'CONFIGURE_SECURITY_POLICY',
      securityPolicy: { ...gatewaySecurityPolicySchema.parse(wallet?.securityPolicy), recipientCoolingMinutes: 60 },
    })),
  ],
  [
    'allows an operator fewer ways to pay',
    operates(() => ({ action: 'SET_TENANT_POLICY', tenantId: TENANT.id, allowedModes: ['FULL_SHAM_CASH'] })),
  ],
  [
    'revokes a credential',
    changes(({ credentials = [] }) => ({ action: 'REVOKE_CREDENTIAL', credentialId: first(credentials).id })),
  ],
  [
    'holds a payment',
    changes(({ collections }) => {
      // A colleague holds something else meanwhile.
      hold('order-3');
      // `as const` keeps `'COLLECTION'` as a literal type. Without it, the property would widen to
      // `string` and no longer fit a type that lists the allowed entity types.
      const held = { entityType: 'COLLECTION', entityId: first(collections).id } as const;
      // The reason is the same as in the colleague's holds, including the one just added for
      // `order-3`. Only the type and id of the entity tell this hold from the others.
      return { action: 'PLACE_HOLD', ...held, reason: 'Asked twice' };
    }),
  ],
  [
    'releases a hold',
    changes(({ holds = [] }) => ({ action: 'RELEASE_HOLD', holdId: first(holds).id, reason: 'Checked' })),
  ],
])('a superadmin who %s learns whether it has arrived', (_, isTold) => isTold());
