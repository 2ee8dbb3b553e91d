import { sameText } from '@/core/sameText';
import type { CentralGateway, Payout, Refund } from './centralGateway';
import { inOrder } from './collectionModes';
import type { GatewaySecurityPolicy } from './securityPolicy';

export const collectionModes = ['FULL_SHAM_CASH', 'SHAM_CASH_PRODUCTS_CASH_DELIVERY'] as const;
export type CollectionMode = (typeof collectionModes)[number];

export const reviewDecisions = ['REQUIRE_REFERENCE_EVIDENCE', 'ESCALATE_OWNERSHIP', 'REJECT_UNVERIFIED_CLAIM'] as const;
export type ReviewDecision = (typeof reviewDecisions)[number];

export const heldRecords = ['COLLECTION', 'ORDER', 'PAYOUT'] as const;
export type HeldRecord = (typeof heldRecords)[number];

/** Commands of a superadmin to the platform's wallet. */
export type CentralGatewayAction =
  | {
      action: 'CONFIGURE_WALLET';
      currencyCodes: string[];
      nickname: string;
      holderName: string;
      receivingIdentifier: string;
      receivingQrUrl?: string;
      ownershipEvidenceReference: string;
    }
  | { action: 'REQUEST_CONNECTION' | 'DISCONNECT' | 'ENQUEUE_RECONCILIATION' | 'EMERGENCY_STOP' }
  | { action: 'APPROVE_PAYOUT'; payoutId: string }
  | { action: 'APPROVE_REFUND'; refundId: string }
  | { action: 'REVIEW_INCOMING_EXCEPTION'; incomingId: string; decision: ReviewDecision; reason: string }
  | { action: 'CONFIGURE_SECURITY_POLICY'; securityPolicy: GatewaySecurityPolicy }
  | { action: 'SET_TENANT_POLICY'; tenantId: string; allowedModes: readonly CollectionMode[] }
  | GatewayChange;

export type GatewayChange =
  | { action: 'REVOKE_CREDENTIAL'; credentialId: string }
  | { action: 'PLACE_HOLD'; entityType: HeldRecord; entityId: string; reason: string }
  | { action: 'RELEASE_HOLD'; holdId: string; reason: string };

/** Whether carrying out the command pays money out of the wallet. */
export const paysOut = (command: CentralGatewayAction) =>
  command.action === 'APPROVE_PAYOUT' || command.action === 'APPROVE_REFUND';

/** Whether the command only sets a state, so that carrying it out twice does no harm. */
export const setsState = (command: CentralGatewayAction) =>
  !paysOut(command) && command.action !== 'ENQUEUE_RECONCILIATION' && command.action !== 'REVIEW_INCOMING_EXCEPTION';

/** Statuses of a payout or refund after its approval. One that has failed can be approved again. */
const approvedStatuses = [
  'SUBMITTING',
  'SUBMITTED',
  'PENDING_PROVIDER_CONFIRMATION',
  'PROCESSING',
  'COMPLETED',
  'REFUNDED',
  'UNKNOWN',
  'DISPUTED',
];

/** Whether approving a payout or refund could pay it twice, or pay what nobody owes any more. */
export const isBeyondApproval = (status: string) => status === 'VOIDED' || approvedStatuses.includes(status);

/**
 * The payout or refund that the command approves. Undefined for other commands, and when the record no longer holds it.
 */
export function recordToApprove(
  command: CentralGatewayAction,
  { payouts, refunds }: CentralGateway,
): Payout | Refund | undefined {
  if (command.action === 'APPROVE_PAYOUT') return payouts.find(({ id }) => id === command.payoutId);
  return command.action === 'APPROVE_REFUND' ? refunds?.find(({ id }) => id === command.refundId) : undefined;
}

const hasNew = (now: { id: string }[] = [], before: { id: string }[] = []) =>
  now.some(({ id }) => !before.some((known) => known.id === id));

/** Whether a connection was refused. The record lists it all the same. */
const isRefused = ({ status }: { status: string }) => ['BLOCKED', 'UNAVAILABLE', 'FAILED'].includes(status);

/**
 * Whether the wallet's record shows that a command was carried out. What a command creates or approves must not have
 * been in the record `before` it.
 */
export function isCarriedOut(
  now: CentralGateway,
  before: CentralGateway | undefined,
  change: CentralGatewayAction,
): boolean {
  const { wallet, holds = [], credentials = [] } = now;
  const isApproved = (record: CentralGateway | undefined) =>
    record !== undefined && approvedStatuses.includes(recordToApprove(change, record)?.status ?? '');
  switch (change.action) {
    case 'EMERGENCY_STOP':
      return wallet?.paymentsStopped === true && wallet.payoutsStopped === true;
    case 'DISCONNECT':
      return wallet?.connectionStatus === 'DISCONNECTED' || wallet?.connectionStatus === 'REVOKED';
    case 'REQUEST_CONNECTION':
      return hasNew(
        now.connections?.filter((connection) => !isRefused(connection)),
        before?.connections,
      );
    case 'ENQUEUE_RECONCILIATION':
      return hasNew(now.jobs, before?.jobs);
    case 'APPROVE_PAYOUT':
    case 'APPROVE_REFUND':
      return isApproved(now) && !isApproved(before);
    case 'CONFIGURE_SECURITY_POLICY':
      return JSON.stringify(wallet?.securityPolicy) === JSON.stringify(change.securityPolicy);
    case 'SET_TENANT_POLICY': {
      const policy = now.tenantPolicies?.find(({ tenantId }) => tenantId === change.tenantId);
      return inOrder(policy?.allowedModes ?? []) === inOrder(change.allowedModes);
    }
    case 'REVIEW_INCOMING_EXCEPTION': {
      const { incomingId, decision } = change;
      const holdsIt = (record: CentralGateway | undefined) =>
        record?.incoming?.some(({ id, matchReason }) => id === incomingId && matchReason === decision) === true;
      return holdsIt(now) && !holdsIt(before);
    }
    // The wallet's record does not show the evidence that was given.
    case 'CONFIGURE_WALLET':
      return false;
    case 'REVOKE_CREDENTIAL':
      return !credentials.some(({ id, revokedAt }) => id === change.credentialId && !revokedAt);
    case 'RELEASE_HOLD':
      return !holds.some(({ id }) => id === change.holdId);
    case 'PLACE_HOLD': {
      const known = before?.holds?.map(({ id }) => id) ?? [];
      const isIt = ({ id, entityId, reason }: (typeof holds)[number]) =>
        entityId === change.entityId && sameText(reason, change.reason) && !known.includes(id);
      return holds.some(isIt);
    }
  }
}

/** Issues a credential for a service. With `rotateCredentialId` it replaces an earlier one, which stops working. */
export type NewCredential = {
  action: 'ROTATE_CREDENTIAL';
  name: string;
  scopes: [string];
  expiresInHours: number;
  rotateCredentialId?: string;
};
