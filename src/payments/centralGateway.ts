import { z } from 'zod';
import { readPart } from '@/core/answers';
import { minorAmount, optional } from '@/core/fields';
import { eachOnce } from '@/core/listOf';
import { genuineReceivingQr } from './receivingQr';
import { gatewaySecurityPolicySchema } from './securityPolicy';

// The record of the platform's own wallet, as each role may see it. One wrong field refuses the whole record, since
// nobody should decide about money on half of it.

const text = z.string();
const currencyCode = z.enum(['SYP', 'USD']);
const amount = { currencyCode, amountMinor: minorAmount };

/** Lists each record once, also when the server repeats one: nobody should think that they have paid twice. */
const distinct = <Row extends z.ZodType<{ id: string }>>(row: Row) => z.array(row).transform((rows) => eachOnce(rows));

const readiness = z.object({
  walletConfigured: z.boolean(),
  connectionAvailable: z.boolean(),
  incomingVerificationReady: z.boolean(),
  checkoutAvailable: z.boolean(),
  outgoingPayoutReady: z.boolean(),
  realMoneyAuthorized: z.boolean(),
  /** Codes of what is still missing. */
  reasons: z.array(text),
});

/** The part that every payer may see: whether payments are possible now, and to which account. */
const payment = z.object({
  available: z.boolean(),
  reason: text.nullable(),
  receivingAccount: z.object({ holderName: text, receivingIdentifier: text }).nullable(),
  receivingQrUrl: text.nullable(),
});

const wallet = z.object({
  id: text,
  nickname: text,
  holderName: text,
  receivingIdentifier: text,
  currencyCodes: z.array(currencyCode),
  receivingQrUrl: text.nullable(),
  ownershipStatus: text,
  connectionStatus: text,
  lastSyncAt: text.nullable(),
  paymentsStopped: optional(z.boolean()),
  payoutsStopped: optional(z.boolean()),
  authorizationStatus: optional(text),
  /** Undefined for an invalid policy, which must not refuse the whole record. */
  securityPolicy: z
    .unknown()
    .optional()
    .transform((policy) => readPart('securityPolicy', gatewaySecurityPolicySchema, policy)),
});

export const collectionSchema = z.object({
  id: text,
  reference: text,
  status: text,
  ...amount,
  cashDueMinor: minorAmount,
  expiresAt: text.nullable(),
  verifiedAt: text.nullable(),
  createdAt: text,
  reportedAt: text.nullish(),
  reconciledAt: text.nullish(),
  orders: z.array(
    z.object({
      orderId: text,
      tenantId: text,
      merchantId: text,
      merchantName: optional(text),
      orderNumber: optional(text),
      electronicMinor: minorAmount,
      cashMinor: minorAmount,
    }),
  ),
});

export const payoutSchema = z.object({
  id: text,
  status: text,
  ...amount,
  beneficiaryType: text,
  beneficiaryId: text,
  createdAt: text,
  failureCode: text.nullable(),
});

const refund = z.object({
  id: text,
  collectionId: text,
  orderId: text,
  status: text,
  ...amount,
  createdAt: text,
  reason: text,
  failureCode: text.nullable(),
  providerFeeReconciliationPending: z.boolean(),
});

const tenantPolicy = z.object({ tenantId: text, allowedModes: z.array(text), enabled: z.boolean() });

/** The ways to pay by wallet at the stores of the operator who reads the record. */
const collectionPolicy = z.object({
  ...tenantPolicy.shape,
  selectedModes: z.array(text),
  effectiveModes: z.array(text),
  /** Version that is sent back with a change, so that the server refuses it after a colleague's change. */
  policyUpdatedAt: text.nullable(),
  liveAvailable: z.boolean(),
});

const hold = z.object({
  id: text,
  entityType: text,
  entityId: text,
  reason: text,
  createdByActorId: text,
  createdAt: optional(text),
});

/** Rights of the signed-in user. One that is missing is not given. */
const permissions = z
  .object({
    configureWallet: z.boolean(),
    manageConnection: z.boolean(),
    reconcile: z.boolean(),
    emergencyStop: z.boolean(),
    manageCredentials: z.boolean(),
    approvePayout: z.boolean(),
    approveRefund: z.boolean(),
    reviewIncomingExceptions: z.boolean(),
    manageHolds: z.boolean(),
    manageTenantPolicies: z.boolean(),
    manageCollectionModes: z.boolean(),
  })
  .partial();

const incoming = z.object({
  id: text,
  providerTransactionId: text,
  status: text,
  ...amount,
  occurredAt: text,
  matchReason: text.nullable(),
  collectionId: text.nullable(),
});

const connection = z.object({
  id: text,
  status: text,
  createdAt: optional(text),
  expiresAt: text.nullish(),
  revokedAt: text.nullish(),
});

const job = z.object({
  id: text,
  kind: text,
  status: text,
  attempts: z.number(),
  availableAt: text,
  lastError: text.nullable(),
});

const auditEntry = z.object({
  id: text,
  eventType: text,
  actorId: text.nullable(),
  createdAt: text,
  entityId: text.nullable(),
});

const credential = z.object({
  id: text,
  name: optional(text),
  /** The start of the secret, by which a credential is recognised. The server never sends the rest again. */
  prefix: text,
  scopes: z.array(text),
  expiresAt: text.nullable(),
  revokedAt: text.nullish(),
});

export const centralGatewaySchema = z.object({
  contract: z.literal('nolto_central_sham_cash_v1'),
  role: text,
  sandbox: optional(z.boolean()),
  readModelMode: optional(z.enum(['sandbox', 'live'])),
  centralCollection: z.literal(true),
  recipient: z.literal('NOLTO_PLATFORM'),
  readiness,
  payment,
  wallet: wallet.nullable(),
  summary: z.object({
    collections: z.number(),
    incomingUnmatched: z.number(),
    payoutsUnknown: z.number(),
    pendingJobs: z.number(),
  }),
  collections: distinct(collectionSchema),
  payouts: distinct(payoutSchema),
  refunds: optional(distinct(refund)),
  tenantPolicies: optional(z.array(tenantPolicy)),
  collectionPolicy: collectionPolicy.nullish(),
  holds: optional(distinct(hold)),
  receivingAccounts: z.array(z.unknown()),
  permissions: optional(permissions),
  incoming: optional(distinct(incoming)),
  connections: optional(distinct(connection)),
  jobs: optional(distinct(job)),
  audit: optional(distinct(auditEntry)),
  credentials: optional(distinct(credential)),
});

export type CentralGateway = z.infer<typeof centralGatewaySchema>;
export type Collection = CentralGateway['collections'][number];
export type Payout = CentralGateway['payouts'][number];
export type Refund = NonNullable<CentralGateway['refunds']>[number];
export type GatewayPermission = keyof NonNullable<CentralGateway['permissions']>;

/** Schema for every answer with the record. It also refuses a customer's record that exposes the private wallet. */
export const centralGatewayAnswer = centralGatewaySchema.refine(
  ({ role, wallet: own }) => role.toUpperCase() !== 'CUSTOMER' || !own,
  'PRIVATE_WALLET_EXPOSED',
);

export function gatewayRole(role: string | null | undefined): boolean {
  return ['superadmin', 'tenant', 'merchant', 'driver', 'customer'].includes(role ?? '');
}

/** Whether customers can pay into the wallet now. For that, it does not need to be able to pay out. */
export function centralCheckoutReady(gateway: CentralGateway | null | undefined): boolean {
  if (!gateway) return false;
  const { readiness: ready, payment: receiver } = gateway;
  return (
    ready.walletConfigured &&
    ready.connectionAvailable &&
    ready.incomingVerificationReady &&
    ready.checkoutAvailable &&
    ready.realMoneyAuthorized &&
    receiver.available &&
    Boolean(receiver.receivingAccount?.receivingIdentifier) &&
    genuineReceivingQr(receiver.receivingQrUrl) !== null
  );
}
