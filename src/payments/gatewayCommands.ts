/*
 * Defines the commands that can be given to the central wallet and judges from its record whether
 * some of them took effect. The `action` field tells the members of the union apart, so a check on
 * it gives access to the fields of that command alone. `GatewayChange` is the part of the union
 * that `hasChanged` can judge, by comparing a record read afterwards with the one known before.
 */
import type { CentralGateway } from './centralGateway';
import type { GatewaySecurityPolicy } from './securityPolicy';

/**
 * `as const` keeps the literal values, so this one list serves both as data at run time and as the
 * source of the union type below it.
 */
export const collectionModes = ['FULL_SHAM_CASH', 'SHAM_CASH_PRODUCTS_CASH_DELIVERY'] as const;
export type CollectionMode = (typeof collectionModes)[number];

export const reviewDecisions = ['REQUIRE_REFERENCE_EVIDENCE', 'ESCALATE_OWNERSHIP', 'REJECT_UNVERIFIED_CLAIM'] as const;
export type ReviewDecision = (typeof reviewDecisions)[number];

export const heldRecords = ['COLLECTION', 'ORDER', 'PAYOUT'] as const;
export type HeldRecord = (typeof heldRecords)[number];

/** What a superadmin asks the platform's wallet to do. */
export type GatewayCommand =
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

/**
 * A new member also needs a case in `hasChanged`, whose switch has no default.
 */
export type GatewayChange =
  | { action: 'REVOKE_CREDENTIAL'; credentialId: string }
  | { action: 'PLACE_HOLD'; entityType: HeldRecord; entityId: string; reason: string }
  | { action: 'RELEASE_HOLD'; holdId: string; reason: string };

/** Whether the record holds what was asked for, and did not before. */
export function hasChanged(now: CentralGateway, before: CentralGateway | undefined, change: GatewayChange): boolean {
  // A list that is undefined counts as empty: a revocation or release then reads as done, a new
  // hold as not done.
  const { holds = [], credentials = [] } = now;
  switch (change.action) {
    case 'REVOKE_CREDENTIAL':
      // Done when the credential is gone from the list as well as when it is still listed with a
      // `revokedAt`.
      return !credentials.some(({ id, revokedAt }) => id === change.credentialId && !revokedAt);
    case 'RELEASE_HOLD':
      return !holds.some(({ id }) => id === change.holdId);
    case 'PLACE_HOLD': {
      // Ids tell a new hold from an older one with the same entity and reason. If `h1` was there
      // before and the record now has `h1` and `h2`, only `h2` counts. Without an earlier record
      // nothing is known, so any matching hold counts.
      const known = before?.holds?.map(({ id }) => id) ?? [];
      const isIt = ({ id, entityId, reason }: (typeof holds)[number]) =>
        entityId === change.entityId && reason === change.reason && !known.includes(id);
      return holds.some(isIt);
    }
  }
}

/** A first credential of a service, or one in the place of another, which then opens nothing any more. */
export type NewCredential = {
  action: 'ROTATE_CREDENTIAL';
  name: string;
  /**
   * A tuple of one: the type admits neither an empty list nor a second scope.
   */
  scopes: [string];
  expiresInHours: number;
  rotateCredentialId?: string;
};
