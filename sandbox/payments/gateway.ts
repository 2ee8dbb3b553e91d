import { randomBytes } from 'node:crypto';
import { isLost, type Order, reachedAt } from '../orders/orders.ts';
import { DAY, HOUR, MINUTE, timeText } from '../server/clock.ts';
import type { World } from '../server/world.ts';
import { type Collection, modes, type ShamCashMode, splitOf, totalsOf } from './payments.ts';

/** The ways to pay by wallet that an operator may offer, and those that it has chosen. */
export type CollectionPolicy = { allowedModes: ShamCashMode[]; selectedModes: ShamCashMode[]; updatedAt: string };

export type Wallet = {
  nickname: string;
  holderName: string;
  receivingIdentifier: string;
  currencyCodes: ('SYP' | 'USD')[];
  /** A path on this server, or a full address. */
  receivingQrUrl: string | null;
  ownershipStatus: 'PENDING' | 'VERIFIED';
  securityPolicy?: unknown;
};

export type Hold = {
  id: string;
  entityType: 'COLLECTION' | 'ORDER' | 'PAYOUT';
  entityId: string;
  reason: string;
  createdByActorId: string;
  createdAt: string;
};

/** The state of the platform's wallet, apart from the payments. */
export type Gateway = {
  wallet: Wallet;
  isConnected: boolean;
  /** Set by an emergency stop: no payments and no payouts until the wallet is connected again. */
  isStopped: boolean;
  policies: Map<string, CollectionPolicy>;
  holds: Hold[];
  credentials: {
    id: string;
    name: string;
    prefix: string;
    scopes: string[];
    expiresAt: string;
    revokedAt: string | null;
  }[];
  /** Transfers that match no payment. */
  strayTransfers: { id: string; amountMinor: string; occurredAt: string; matchReason: string }[];
  connections: { id: string; status: string; createdAt: string; expiresAt: string }[];
  jobs: { id: string; at: string }[];
  audit: { id: string; eventType: string; actorId: string; createdAt: string; entityId: string | null }[];
};

export function createGateway(now: number): Gateway {
  return {
    wallet: {
      nickname: 'NOLTO',
      holderName: 'NOLTO Devid',
      receivingIdentifier: '5f3a9c01d7e24b68',
      currencyCodes: ['SYP'],
      receivingQrUrl: '/media/wallet/receiving.png',
      ownershipStatus: 'VERIFIED',
      securityPolicy: {
        currencyLimits: {
          SYP: {
            dualApprovalThresholdMinor: '500000000',
            maxPayoutMinor: '2000000000',
            maxWindowAmountMinor: '9000000000',
          },
        },
        recipientCoolingMinutes: 1440,
        balanceFreshnessSeconds: 60,
        velocityWindowSeconds: 86_400,
      },
    },
    isConnected: true,
    isStopped: false,
    policies: new Map(),
    holds: [],
    credentials: [
      {
        id: 'credential-reconciler',
        name: 'Reconciler',
        prefix: 'nsc_7Qd2',
        scopes: ['gateway:worker'],
        expiresAt: timeText(now + 5 * DAY),
        revokedAt: null,
      },
    ],
    strayTransfers: [
      {
        id: 'incoming-stray',
        amountMinor: '8250000',
        occurredAt: timeText(now - 3 * HOUR),
        matchReason: 'PAYMENT_REFERENCE_MISSING',
      },
    ],
    connections: [],
    jobs: [],
    audit: [],
  };
}

export function isHeld({ holds }: Gateway, ...ids: string[]): boolean {
  return holds.some(({ entityId }) => ids.includes(entityId));
}

/** The operator's policy. Without one, everything is allowed and chosen. */
export function policyOf({ policies }: Gateway, tenantId: string): CollectionPolicy {
  return policies.get(tenantId) ?? { allowedModes: [...modes], selectedModes: [...modes], updatedAt: '' };
}

/** The ways to pay for a basket: those that all of its operators offer. */
export function modesFor({ gateway }: World, tenantIds: string[]): ShamCashMode[] {
  if (gateway.isStopped || !gateway.isConnected) return [];
  return modes.filter((mode) =>
    tenantIds.every((id) => {
      const { allowedModes, selectedModes } = policyOf(gateway, id);
      return allowedModes.includes(mode) && selectedModes.includes(mode);
    }),
  );
}

/** Whether the wallet takes money for these orders in this way. */
export function isPayable(orders: Order[], mode: ShamCashMode, world: World): boolean {
  return modesFor(
    world,
    orders.map(({ tenantId }) => tenantId),
  ).includes(mode);
}

/** All payments by wallet, newest first. Orders that the sandbox starts with get a payment made up for them. */
export function allPayments({ orders, payments }: World): Collection[] {
  const paidHere = new Set(payments.collections.flatMap((collection) => collection.orders.map(({ order }) => order)));
  const earlier = orders.filter((order) => order.paymentMethod === 'SHAM_CASH' && !paidHere.has(order));
  return [...payments.collections, ...earlier.map(earlierPayment)].sort((one, other) =>
    other.createdAt.localeCompare(one.createdAt),
  );
}

function earlierPayment(order: Order): Collection {
  const { at } = order.steps[0];
  const split = splitOf(totalsOf(order), 'FULL_SHAM_CASH');
  const isRefunded = isLost(order);
  const reported = timeText(Date.parse(at) - MINUTE);
  return {
    id: `collection-${order.id}`,
    customerId: order.customerId,
    status: isRefunded ? 'REFUNDED' : 'VERIFIED_PAID',
    mode: 'FULL_SHAM_CASH',
    orders: [
      {
        order,
        ...split,
        refunds: isRefunded ? [{ amountMinor: split.electronicMinor, at: order.updatedAt, why: 'lost' }] : [],
      },
    ],
    bought: [],
    idempotencyKey: '',
    requestBinding: '',
    renews: null,
    cancellation: null,
    createdAt: timeText(Date.parse(at) - 3 * MINUTE),
    expiresAt: timeText(Date.parse(at) + 27 * MINUTE),
    reportedAt: reported,
    verifiedAt: at,
    reconciledAt: reachedAt(order, 'COMPLETED', 'CANCELLED', 'REJECTED', 'MISSED'),
  };
}

export function createCredential(name: string, scopes: string[], expiresAt: string) {
  const secret = `nsc_${randomBytes(24).toString('base64url')}`;
  const credential = { id: `credential-${crypto.randomUUID()}`, name, prefix: secret.slice(0, 8), scopes, expiresAt };
  return { secret, credential: { ...credential, revokedAt: null } };
}
