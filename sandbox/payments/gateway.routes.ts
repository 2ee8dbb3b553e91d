/*
 * Shows the platform's wallet to those who take part in it, lets an operator choose its payment
 * modes, and carries out the commands of superadmins. A command passes the role check, its schema
 * and the right that rightFor names before carryOut changes the gateway, the orders' payments or
 * the settlements. The audit entry is written after that, so a refused command leaves none. Holds
 * and the state of the connection, which some commands set, decide whether later payouts and
 * refunds can be approved.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { gatewaySecurityPolicySchema } from '../../src/payments/securityPolicy.ts';
import type { Account } from '../accounts/accounts.ts';
import { settlementOf, statementsOf, walletPayout } from '../finance/statements.ts';
import { isLost } from '../orders/orders.ts';
import { HOUR, timeText } from '../server/clock.ts';
import { caller, readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { tenantIdOf, viewerOf, workspaceTenantId } from '../server/viewer.ts';
import type { World } from '../server/world.ts';
import { allPayments, createCredential, isHeld, policyOf } from './gateway.ts';
import { gatewayRecord, payoutsFor, permissionsOfSuperadmin, refundId } from './gatewayRecord.ts';
import { findPayment, isRefunded, modes } from './payments.ts';
import { refund } from './wallet.ts';

const idempotencyKey = z.string().min(8);
const text = (most: number) => z.string().trim().min(1).max(most);
/**
 * Markup brackets and control characters are refused. Limits added further down narrow this one:
 * the review of a transfer needs 8 to 160 characters, and the name of a credential has at most 80.
 */
const reason = text(160).regex(/^[^<>\p{Cc}]*$/u);
const modeList = z.array(z.enum(modes)).min(1);

/**
 * The objects are strict, so a field that an action does not list is refused. That includes an
 * idempotencyKey on the commands for credentials and holds, which have none.
 */
const command = z.discriminatedUnion('action', [
  z.strictObject({
    action: z.literal('CONFIGURE_WALLET'),
    idempotencyKey,
    currencyCodes: z.array(z.enum(['SYP', 'USD'])).min(1),
    nickname: text(120),
    holderName: text(160),
    receivingIdentifier: text(180),
    receivingQrUrl: z.url().max(2000).optional(),
    ownershipEvidenceReference: text(160),
  }),
  z.strictObject({ action: z.literal('REQUEST_CONNECTION'), idempotencyKey }),
  z.strictObject({ action: z.literal('DISCONNECT'), idempotencyKey }),
  z.strictObject({ action: z.literal('ENQUEUE_RECONCILIATION'), idempotencyKey }),
  z.strictObject({ action: z.literal('EMERGENCY_STOP'), idempotencyKey }),
  z.strictObject({ action: z.literal('APPROVE_PAYOUT'), payoutId: z.string(), idempotencyKey }),
  z.strictObject({ action: z.literal('APPROVE_REFUND'), refundId: z.string(), idempotencyKey }),
  z.strictObject({
    action: z.literal('REVIEW_INCOMING_EXCEPTION'),
    incomingId: z.string(),
    idempotencyKey,
    decision: z.enum(['REQUIRE_REFERENCE_EVIDENCE', 'ESCALATE_OWNERSHIP', 'REJECT_UNVERIFIED_CLAIM']),
    reason: reason.min(8),
  }),
  z.strictObject({
    action: z.literal('CONFIGURE_SECURITY_POLICY'),
    idempotencyKey,
    securityPolicy: gatewaySecurityPolicySchema,
  }),
  z.strictObject({
    action: z.literal('SET_TENANT_POLICY'),
    tenantId: text(191),
    idempotencyKey,
    allowedModes: modeList,
  }),
  z.strictObject({
    action: z.literal('ROTATE_CREDENTIAL'),
    name: reason.max(80),
    scopes: z.array(z.enum(['gateway:read', 'gateway:worker'])).length(1),
    expiresInHours: z.int().min(1).max(720),
    rotateCredentialId: z.string().optional(),
  }),
  z.strictObject({ action: z.literal('REVOKE_CREDENTIAL'), credentialId: z.string() }),
  z.strictObject({
    action: z.literal('PLACE_HOLD'),
    entityType: z.enum(['COLLECTION', 'ORDER', 'PAYOUT']),
    entityId: text(191),
    reason,
  }),
  z.strictObject({ action: z.literal('RELEASE_HOLD'), holdId: z.string(), reason }),
]);
type Command = z.infer<typeof command>;

/**
 * The type check makes this table complete: a new command without a right, or a right that
 * permissionsOfSuperadmin does not return, fails to compile.
 */
const rightFor = {
  CONFIGURE_WALLET: 'configureWallet',
  REQUEST_CONNECTION: 'manageConnection',
  DISCONNECT: 'manageConnection',
  ENQUEUE_RECONCILIATION: 'reconcile',
  EMERGENCY_STOP: 'emergencyStop',
  APPROVE_PAYOUT: 'approvePayout',
  APPROVE_REFUND: 'approveRefund',
  REVIEW_INCOMING_EXCEPTION: 'reviewIncomingExceptions',
  CONFIGURE_SECURITY_POLICY: 'configureWallet',
  SET_TENANT_POLICY: 'manageTenantPolicies',
  ROTATE_CREDENTIAL: 'manageCredentials',
  REVOKE_CREDENTIAL: 'manageCredentials',
  PLACE_HOLD: 'manageHolds',
  RELEASE_HOLD: 'manageHolds',
} as const satisfies Record<Command['action'], keyof ReturnType<typeof permissionsOfSuperadmin>>;

const preference = z.strictObject({
  action: z.literal('SET_COLLECTION_MODES'),
  selectedModes: modeList,
  expectedPolicyUpdatedAt: z.string().optional(),
});

/** The record of the platform's wallet for each role, and the commands of superadmins. */
export const paymentGateway = new Hono<SandboxEnv>()
  .get('/api/finance/v2/sham-cash', (c) => {
    const { account } = caller(c);
    // The result is not used; the call is here for its check of the right to view billing.
    if (account.role.startsWith('TENANT_')) tenantIdOf(c, 'view:billing');
    const isParty = ['CUSTOMER', 'MERCHANT', 'DRIVER'].includes(account.role) || account.role.startsWith('TENANT_');
    if (!account.isActive || !isParty) refuse(403, 'This account has no part in the wallet.');
    // The tenant of the current workspace takes the place of the one on the account.
    return c.json(gatewayRecord({ ...account, tenantId: workspaceTenantId(c) }, c.var.world, viewerOf(c)));
  })
  .post('/api/finance/v2/sham-cash', async (c) => {
    const tenantId = tenantIdOf(c, 'manage:finance');
    const { selectedModes, expectedPolicyUpdatedAt = '' } = await readBody(c, preference);
    const { gateway, clock } = c.var.world;
    const policy = policyOf(gateway, tenantId);
    // The caller names the time of the policy it has read. If the policy has changed since, the
    // choice may rest on old modes, so the caller has to read it again. This comes before the
    // check of the modes, so an outdated view gets 409 and not 422.
    if (policy.updatedAt !== expectedPolicyUpdatedAt) refuse(409, 'The policy has changed meanwhile.');
    if (!selectedModes.every((mode) => policy.allowedModes.includes(mode))) refuse(422, 'This mode is not allowed.');
    // The new time makes any other view of the policy outdated, including the one that this
    // request was based on.
    gateway.policies.set(tenantId, { ...policy, selectedModes, updatedAt: clock.text() });
    return c.json({ success: true });
  })

  .get('/api/superadmin/finance/v2/sham-cash', (c) => c.json(gatewayRecord(superadminOf(c), c.var.world, viewerOf(c))))
  .post('/api/superadmin/finance/v2/sham-cash', async (c) => {
    const account = superadminOf(c);
    const body = await readBody(c, command);
    if (!permissionsOfSuperadmin(account)[rightFor[body.action]]) refuse(403, 'This account may not do that.');
    const { world } = c.var;
    const answer = carryOut(body, account, world);
    // The audit names the first field that ends in "Id": the holdId of RELEASE_HOLD, or the
    // tenantId of SET_TENANT_POLICY. A command without such a field, such as EMERGENCY_STOP, gets
    // null. A new command should name its subject in this way.
    const entityId = Object.entries(body).find(([name]) => name.endsWith('Id'))?.[1];
    world.gateway.audit.unshift({
      id: `event-${crypto.randomUUID()}`,
      eventType: body.action,
      actorId: account.id,
      createdAt: world.clock.text(),
      entityId: typeof entityId === 'string' ? entityId : null,
    });
    return c.json({ success: true, ...answer });
  });

function superadminOf(c: Context<SandboxEnv>): Account {
  const { account } = caller(c);
  return account.role === 'SUPERADMIN' ? account : refuse(403, 'This account may not do that.');
}

/**
 * Returns an object just for ROTATE_CREDENTIAL, whose fields are added to the answer. A refusal
 * ends the request from inside, so a case should do its checks before it changes anything.
 */
function carryOut(body: Command, account: Account, world: World): object | undefined {
  const { gateway } = world;
  const now = world.clock.now();
  switch (body.action) {
    case 'CONFIGURE_WALLET': {
      // The names taken out here keep the action, the key and the evidence from being stored with
      // the wallet. What is left in the rest becomes the new wallet.
      const { action, idempotencyKey: _, ownershipEvidenceReference, receivingQrUrl = null, ...wallet } = body;
      const { securityPolicy } = gateway.wallet;
      // The wallet is replaced as a whole, so the security policy has to be carried over by hand.
      // Ownership goes back to PENDING, even if just the nickname has changed.
      gateway.wallet = { ...wallet, receivingQrUrl, ownershipStatus: 'PENDING', securityPolicy };
      return undefined;
    }
    case 'REQUEST_CONNECTION':
      // A new connection also lifts an emergency stop; no other command does that.
      Object.assign(gateway, { isConnected: true, isStopped: false });
      gateway.connections.unshift({
        id: `connection-${crypto.randomUUID()}`,
        status: 'SUCCEEDED',
        createdAt: timeText(now),
        expiresAt: timeText(now + HOUR),
      });
      return undefined;
    case 'DISCONNECT':
      gateway.isConnected = false;
      return undefined;
    case 'EMERGENCY_STOP':
      gateway.isStopped = true;
      return undefined;
    case 'ENQUEUE_RECONCILIATION':
      gateway.jobs.unshift({ id: `job-${crypto.randomUUID()}`, at: timeText(now) });
      return undefined;
    case 'APPROVE_PAYOUT': {
      // The payout is looked up afresh, so its status and amount are those of this moment and not
      // those that the superadmin saw.
      const payout = payoutsFor(account, world).find(({ id }) => id === body.payoutId);
      const isBlocked = gateway.isStopped || !gateway.isConnected || isHeld(gateway, body.payoutId);
      // An unknown payout has no status and is refused here as well.
      if (isBlocked || payout?.status !== 'AWAITING_APPROVAL') refuse(409, 'This payout cannot be approved now.');
      sendPayout(payout, world);
      return undefined;
    }
    case 'APPROVE_REFUND': {
      // A refund's id is built from the order and the number of refunds made so far. An id from
      // before the latest refund therefore matches nothing, and the same refund cannot be approved
      // twice.
      const { collection, part } =
        world.orders
          .map((order) => findPayment(order, world))
          .find((payment) => payment && body.refundId === refundId(payment.part.order, payment.part.refunds.length)) ??
        refuse(409, 'There is nothing to refund.');
      // A hold on the payment or on the order is enough to block. An emergency stop does not block
      // a refund approved by hand, unlike a payout.
      const isBlocked = !gateway.isConnected || isHeld(gateway, collection.id, part.order.id);
      if (isBlocked || !isLost(part.order) || isRefunded(part)) refuse(409, 'This refund cannot be approved now.');
      refund(collection, part, world);
      return undefined;
    }
    case 'REVIEW_INCOMING_EXCEPTION': {
      const transfer = gateway.strayTransfers.find(({ id }) => id === body.incomingId);
      if (!transfer) return refuse(409, 'This transfer has found its payment.');
      // The decision is just noted on the transfer, which stays in the list.
      transfer.matchReason = body.decision;
      return undefined;
    }
    case 'CONFIGURE_SECURITY_POLICY':
      gateway.wallet.securityPolicy = body.securityPolicy;
      return undefined;
    case 'SET_TENANT_POLICY': {
      const { tenantId, allowedModes } = body;
      if (!world.tenants.some(({ id }) => id === tenantId)) refuse(404, 'There is no such operator.');
      // Modes that the operator had chosen and may no longer offer are dropped. If two were chosen
      // and one stays allowed, that one is left; the choice can also end up empty.
      const selected = policyOf(gateway, tenantId).selectedModes.filter((mode) => allowedModes.includes(mode));
      gateway.policies.set(tenantId, { allowedModes, selectedModes: selected, updatedAt: timeText(now) });
      return undefined;
    }
    case 'ROTATE_CREDENTIAL': {
      const { name, scopes, expiresInHours, rotateCredentialId } = body;
      // The old credential goes first: if it is unknown or already revoked, the request is refused
      // before a new one exists.
      if (rotateCredentialId) revoke(rotateCredentialId, world);
      const created = createCredential(name, scopes, timeText(now + expiresInHours * HOUR));
      gateway.credentials.unshift(created.credential);
      // The whole result goes into the answer, while the gateway keeps its credential part alone.
      return created;
    }
    case 'REVOKE_CREDENTIAL':
      revoke(body.credentialId, world);
      return undefined;
    case 'PLACE_HOLD': {
      const { entityType, entityId, reason: why } = body;
      // These are functions so that just the lookup for the given type runs.
      const known = {
        COLLECTION: () => allPayments(world).some(({ id }) => id === entityId),
        ORDER: () => world.orders.some(({ id }) => id === entityId),
        PAYOUT: () => payoutsFor(account, world).some(({ id }) => id === entityId),
      };
      if (!known[entityType]()) refuse(404, 'There is no such record.');
      if (isHeld(gateway, entityId)) refuse(409, 'This record is on hold already.');
      gateway.holds.unshift({
        id: `hold-${crypto.randomUUID()}`,
        entityType,
        entityId,
        reason: why,
        createdByActorId: account.id,
        createdAt: timeText(now),
      });
      return undefined;
    }
    case 'RELEASE_HOLD': {
      const hold = gateway.holds.find(({ id }) => id === body.holdId) ?? refuse(409, 'This hold has been released.');
      // Whoever placed a hold cannot release it, so it takes two superadmins to free the money.
      if (hold.createdByActorId === account.id) refuse(403, 'Somebody else has to release this hold.');
      gateway.holds = gateway.holds.filter((other) => other !== hold);
      return undefined;
    }
  }
}

/**
 * Records an approved payout as a transfer of its statement, which the recipient can confirm. The operator pays the
 * rest.
 */
function sendPayout({ id, beneficiaryId, amountMinor }: ReturnType<typeof payoutsFor>[number], world: World): void {
  // The statement is found by building the payout's id for each one. The 0 and the empty time are
  // fillers, which works as long as the id depends on neither of them.
  const statement = statementsOf(world, beneficiaryId).find((one) => id === walletPayout(one, 0, '').id);
  if (!statement) return;
  const settlement = settlementOf(world, statement);
  settlement.isPrepared = true;
  // From here on the payout counts as a transfer of the statement, so the recipient answers it
  // like one that the operator has reported.
  settlement.transfers.push(walletPayout(statement, Number(amountMinor), world.clock.text()));
}

function revoke(credentialId: string, { gateway, clock }: World): void {
  // The search skips revoked credentials, so a second attempt gets 409 and the time of the first
  // revocation stays.
  const credential =
    gateway.credentials.find(({ id, revokedAt }) => id === credentialId && !revokedAt) ??
    refuse(409, 'This credential has been revoked.');
  credential.revokedAt = clock.text();
}
