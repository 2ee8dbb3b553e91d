/*
 * Builds the record of the platform's wallet that one account may see. The role decides which
 * orders count as the account's own; payments, their parts and refunds are filtered by that one
 * test, while payouts come from the statements of stores and drivers. Operators then get their
 * payment policy added, and the superadmin gets transfers, jobs, holds and the audit. Refunds
 * still due, waiting payouts and finished jobs are not stored states: they are worked out from the
 * world at each call.
 */
import type { Account } from '../accounts/accounts.ts';
import { permissionsOf } from '../accounts/rights.ts';
import { type Statement, statementsOf, walletMoneyOf, walletPayout } from '../finance/statements.ts';
import { isLost, type Order } from '../orders/orders.ts';
import { timeText } from '../server/clock.ts';
import { urlOf, type Viewer } from '../server/viewer.ts';
import type { World } from '../server/world.ts';
import { amountsOf, referenceOf } from './collectionRecord.ts';
import { allPayments, modesFor, policyOf } from './gateway.ts';
import { type Collection, isRefunded, type PaidOrder, refundedOf } from './payments.ts';

const RECONCILED_AFTER_MS = 20_000;

/**
 * Looked up by the `why` of a refund and then by the viewer's language, so a new kind of refund
 * needs its texts here.
 */
const reasons = {
  lost: { ar: 'لم يُنفَّذ الطلب', en: 'The order was not carried out' },
  changed: { ar: 'عُدّل الطلب بعد دفعه', en: 'The order was changed after it was paid' },
};

/** Makes a test for whether an order belongs to the account. */
function concerns({ role, customerId, merchantId, driverId, tenantId }: Account) {
  return ({ order }: PaidOrder): boolean => {
    if (role === 'SUPERADMIN') return true;
    if (role === 'CUSTOMER') return order.customerId === customerId;
    // Both have to match, so a store that sells under two operators sees only the orders of the
    // one in its account.
    if (role === 'MERCHANT') return order.storeId === merchantId && order.tenantId === tenantId;
    // Whatever role is left over is matched by operator alone, so a role added later would see all
    // orders of its tenant.
    return role === 'DRIVER' ? order.driverId === driverId : order.tenantId === tenantId;
  };
}

/** The record of the platform's wallet, with the parts that the account may see. */
export function gatewayRecord(account: Account, world: World, viewer: Viewer) {
  const { gateway } = world;
  const { wallet, isConnected, isStopped } = gateway;
  const isSuperadmin = account.role === 'SUPERADMIN';
  // An emergency stop counts even while the connection stands, so both flags have to be right
  // before anything is offered as available.
  const isLive = isConnected && !isStopped;
  const own = concerns(account);
  // One own order is enough to keep a payment, so a basket from several stores shows up for each
  // of them. The parts of the others are cut out below with the same test.
  const payments = allPayments(world).filter(({ orders }) => orders.some(own));
  const payouts = payoutsFor(account, world);
  const receivingQrUrl = wallet.receivingQrUrl && urlOf(wallet.receivingQrUrl, viewer);
  const { holderName, receivingIdentifier } = wallet;
  const incoming = isSuperadmin ? incomingOf(payments, world) : undefined;
  // Spreading `false` adds no keys, so the parts for operators and for the superadmin are absent
  // for other roles, while `wallet` is present but null.
  return {
    contract: 'nolto_central_sham_cash_v1',
    role: account.role,
    sandbox: true,
    readModelMode: 'sandbox',
    centralCollection: true,
    recipient: 'NOLTO_PLATFORM',
    readiness: {
      walletConfigured: true,
      connectionAvailable: isConnected,
      incomingVerificationReady: isConnected,
      checkoutAvailable: isLive,
      outgoingPayoutReady: isLive,
      realMoneyAuthorized: isLive,
      reasons: [
        ...(isConnected ? [] : ['OFFICIAL_PROVIDER_CONTRACT_REQUIRED']),
        ...(isStopped ? ['EMERGENCY_STOPPED'] : []),
      ],
    },
    payment: {
      available: isLive,
      reason: isLive ? null : 'GATEWAY_BLOCKED',
      receivingAccount: isLive ? { holderName, receivingIdentifier } : null,
      receivingQrUrl: isLive ? receivingQrUrl : null,
    },
    wallet: isSuperadmin
      ? {
          id: 'wallet',
          ...wallet,
          receivingQrUrl,
          connectionStatus: isConnected ? 'CONNECTED' : 'DISCONNECTED',
          lastSyncAt: world.clock.text(),
          paymentsStopped: isStopped,
          payoutsStopped: isStopped,
        }
      : null,
    summary: {
      collections: payments.length,
      incomingUnmatched: isSuperadmin ? gateway.strayTransfers.length : 0,
      payoutsUnknown: 0,
      pendingJobs: isSuperadmin ? jobsOf(world).filter(({ status }) => status === 'QUEUED').length : 0,
    },
    collections: payments.map((payment) => collectionRecord(payment, payment.orders.filter(own), world, viewer)),
    payouts,
    refunds: payments.flatMap((payment) =>
      payment.orders.filter(own).flatMap((part) => refundsOf(payment, part, viewer)),
    ),
    receivingAccounts: [],
    ...(account.role.startsWith('TENANT_') && tenantPart(account, world)),
    ...(isSuperadmin && {
      incoming,
      permissions: permissionsOfSuperadmin(account),
      tenantPolicies: world.tenants.map(({ id }) => ({
        tenantId: id,
        allowedModes: policyOf(gateway, id).allowedModes,
        enabled: isLive,
      })),
      holds: gateway.holds,
      credentials: gateway.credentials,
      connections: gateway.connections,
      jobs: jobsOf(world),
      audit: gateway.audit,
    }),
  };
}

/**
 * The effective modes are those both allowed and selected, and none while the wallet is stopped or
 * disconnected. With both modes allowed but only FULL_SHAM_CASH selected, that one is effective;
 * after a stop the list is empty and `enabled` turns false, though the policy itself is unchanged.
 */
function tenantPart(account: Account, world: World) {
  const tenantId = account.tenantId ?? '';
  const { allowedModes, selectedModes, updatedAt } = policyOf(world.gateway, tenantId);
  const effectiveModes = modesFor(world, [tenantId]);
  const isLive = effectiveModes.length > 0;
  return {
    permissions: { manageCollectionModes: permissionsOf(account).includes('manage:finance') },
    collectionPolicy: {
      tenantId,
      allowedModes,
      selectedModes,
      effectiveModes,
      enabled: isLive,
      liveAvailable: isLive,
      policyUpdatedAt: updatedAt || null,
    },
  };
}

/** An observer sees everything and may change nothing. */
export function permissionsOfSuperadmin({ role, isObserver }: Account) {
  const may = role === 'SUPERADMIN' && !isObserver;
  return {
    configureWallet: may,
    manageConnection: may,
    reconcile: may,
    emergencyStop: may,
    manageCredentials: may,
    approvePayout: may,
    approveRefund: may,
    reviewIncomingExceptions: may,
    manageHolds: may,
    manageTenantPolicies: may,
  };
}

function collectionRecord(payment: Collection, orders: Collection['orders'], world: World, viewer: Viewer) {
  const { id, createdAt, expiresAt, reportedAt, verifiedAt, reconciledAt } = payment;
  // One store's part can be refunded while the payment goes on for the others.
  const status = verifiedAt && orders.every(isRefunded) ? 'REFUNDED' : payment.status;
  // The copy carries only the orders the viewer may see, so the amounts fit the parts listed below
  // and not the whole basket.
  const { electronicMinor, cashMinor } = amountsOf({ ...payment, orders });
  return {
    id,
    status,
    reference: referenceOf(payment),
    currencyCode: 'SYP',
    amountMinor: electronicMinor,
    cashDueMinor: cashMinor,
    createdAt,
    expiresAt,
    reportedAt,
    verifiedAt,
    reconciledAt,
    orders: orders.map((part) => ({
      orderId: part.order.id,
      orderNumber: part.order.id,
      tenantId: part.order.tenantId,
      merchantId: part.order.storeId,
      merchantName: world.stores.find((store) => store.id === part.order.storeId)?.name[viewer.language],
      electronicMinor: String(part.electronicMinor),
      cashMinor: String(part.cashMinor),
    })),
  };
}

/** The refunds of an order, latest first, with the one that is still due. */
function refundsOf(payment: Collection, part: PaidOrder, { language }: Viewer) {
  const { order, electronicMinor, refunds } = part;
  // A part with nothing paid by wallet already counts as refunded, as 0 equals 0, so no empty
  // refund is listed for it.
  const isDue = payment.verifiedAt !== null && isLost(order) && !isRefunded(part);
  // Refunds for earlier changes are taken off: of 5000 paid by wallet with 1200 given back, 3800
  // is due. The object is made in any case, and the comparisons with it below mark the pending
  // entry.
  const due = { amountMinor: electronicMinor - refundedOf(part), at: order.updatedAt, why: 'lost' as const };
  // Ids are given before the list is turned round, so they count from the oldest refund. With two
  // refunds made, the due one is number 3 and keeps that id if it is later stored at the end of
  // the list.
  return [...refunds, ...(isDue ? [due] : [])]
    .map((refund, position) => ({
      id: refundId(order, position),
      collectionId: payment.id,
      orderId: order.id,
      currencyCode: 'SYP',
      status: refund === due ? 'REFUND_PENDING' : 'REFUNDED',
      amountMinor: String(refund.amountMinor),
      reason: reasons[refund.why][language],
      createdAt: refund.at,
      failureCode: null,
      providerFeeReconciliationPending: refund === due,
    }))
    .reverse();
}

/**
 * The position starts at 0 and the id at 1. Since the id rests on the position alone, taking out
 * or reordering stored refunds would give the others new ids.
 */
export const refundId = ({ id }: Order, position: number) => `refund-${id}-${position + 1}`;

/** The payouts to stores and drivers for orders that were paid by wallet. */
export function payoutsFor(account: Account, world: World) {
  const { role, merchantId, driverId, tenantId } = account;
  if (role === 'CUSTOMER') return [];
  const isSuperadmin = role === 'SUPERADMIN';
  // An operator passes with every store and driver here; the filter on the statement's tenant
  // below is what limits it to its own money.
  const isShown = ({ id }: { id: string }) =>
    isSuperadmin || role.startsWith('TENANT_') || id === merchantId || id === driverId;
  const parties = [
    ...world.stores.filter(isShown).map(({ id }) => ['MERCHANT', id]),
    ...world.drivers.filter(isShown).map(({ id }) => ['DRIVER', id]),
  ] as ['MERCHANT' | 'DRIVER', string][];
  return parties
    .flatMap(([beneficiaryType, beneficiaryId]) =>
      statementsOf(world, beneficiaryId)
        // A store sees the money of the operator whose workspace is open.
        .filter((statement) => isSuperadmin || statement.tenantId === tenantId)
        .flatMap(payoutsOf)
        .map(({ id, status, amountMinor, createdAt }) => ({
          id,
          status,
          beneficiaryType,
          beneficiaryId,
          currencyCode: 'SYP',
          amountMinor: String(amountMinor),
          createdAt,
          failureCode: null,
        })),
    )
    .sort((one, other) => other.createdAt.localeCompare(one.createdAt));
}

/**
 * Has no fallback, so each kind of answer needs an entry. A payout without an answer never gets
 * here and counts as completed.
 */
const statusAfter = { RECIPIENT_CONFIRMED: 'COMPLETED', RECIPIENT_REJECTED: 'FAILED', DISPUTED: 'DISPUTED' };

/** The payouts of a statement that were sent, and one for the rest, which is void when nothing is left to pay. */
function payoutsOf(statement: Statement) {
  const { payouts, held, toPayOut } = walletMoneyOf(statement);
  const sent = payouts.map((payout) => ({
    ...payout,
    status: payout.answer ? statusAfter[payout.answer.eventType] : 'COMPLETED',
  }));
  if (held === 0) return sent;
  const waits = statement.stage === 'OPEN' ? 'PENDING_ELIGIBILITY' : 'AWAITING_APPROVAL';
  // The rest dates from the answer to the last payout; without a payout or an answer, it dates
  // from when the statement reached its stage.
  const since = payouts.at(-1)?.answer?.createdAt ?? statement.stageAt;
  // With 900 held and 700 to pay out, the entry is made for 700 and waits. With 900 held and 0 to
  // pay out, it is made for the 900 and marked void, so the money doesn't vanish from the list.
  const rest = walletPayout(statement, toPayOut || held, since);
  return [...sent, { ...rest, status: toPayOut > 0 ? waits : 'VOIDED' }];
}

/**
 * Incoming transfers are not stored for matched payments: each verified payment stands for one,
 * and unverified ones drop out through the empty array. Strays come first, with no collection.
 */
function incomingOf(payments: Collection[], { gateway }: World) {
  const matched = payments.flatMap((payment) => {
    if (!payment.verifiedAt) return [];
    const { id, verifiedAt } = payment;
    return {
      id: `incoming-${id}`,
      providerTransactionId: `TX-${id.slice(-8).toUpperCase()}`,
      status: 'CONFIRMED',
      currencyCode: 'SYP',
      amountMinor: amountsOf(payment).electronicMinor,
      occurredAt: verifiedAt,
      matchReason: null,
      collectionId: id,
    };
  });
  // The spread brings the amount, time and reason of the stray transfer. The id `incoming-stray`
  // gives the transaction id `TX-STRAY`.
  const stray = gateway.strayTransfers.map(({ id, ...transfer }) => ({
    id,
    providerTransactionId: `TX-${id.slice(-5).toUpperCase()}`,
    status: 'UNMATCHED',
    currencyCode: 'SYP',
    ...transfer,
    collectionId: null,
  }));
  return [...stray, ...matched];
}

function jobsOf({ gateway, clock }: World) {
  return gateway.jobs.map(({ id, at }) => {
    // No timer runs; the age of a job decides. After 19 seconds it is still queued with 0
    // attempts, and from exactly 20 seconds on it has succeeded with 1.
    const isDone = clock.now() - Date.parse(at) >= RECONCILED_AFTER_MS;
    return {
      id,
      kind: 'RECONCILE_TRANSFERS',
      status: isDone ? 'SUCCEEDED' : 'QUEUED',
      attempts: isDone ? 1 : 0,
      availableAt: timeText(Date.parse(at)),
      lastError: null,
    };
  });
}
