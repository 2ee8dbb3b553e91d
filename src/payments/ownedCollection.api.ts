import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { centralRetryQuoteSchema, type PendingCentralRetry } from './central/centralRetry';
import { ownedCollectionSchema } from './ownedCollection';

const PATH = '/api/customer/checkout/central';
const COLLECTION_PATH = '/api/customer/checkout/central/{collectionId}';

function customerCall(session: MobileSession) {
  if (session.role !== 'customer') throw new Error('CUSTOMER_REQUIRED');
  return call(session);
}

export async function readOwnedCollection(session: MobileSession, collectionId: string) {
  return http({
    ...customerCall(session),
    path: COLLECTION_PATH,
    values: { collectionId },
    answer: ownedCollectionSchema,
  });
}

export type CollectionChange =
  /** Reports that the customer has sent the money. Only the wallet can confirm that it has arrived. */
  { action: 'REPORT_SENT' } | { action: 'CANCEL'; reason: string; idempotencyKey: string };

export async function updateOwnedCollection(session: MobileSession, collectionId: string, body: CollectionChange) {
  return http({
    ...customerCall(session),
    method: 'POST',
    path: COLLECTION_PATH,
    values: { collectionId },
    body,
    answer: ownedCollectionSchema,
  });
}

export async function quoteCentralRetry(session: MobileSession, collectionId: string) {
  const body = { action: 'RETRY_QUOTE', collectionId };
  return http({ ...customerCall(session), method: 'POST', path: PATH, body, answer: centralRetryQuoteSchema });
}

const renewed = ownedCollectionSchema.extend({ collection: ownedCollectionSchema.shape.collection.unwrap() });

/** Rejects an answer without the new payment, which then has to be looked for. */
export async function retryOwnedCollection(session: MobileSession, body: PendingCentralRetry) {
  return http({ ...customerCall(session), method: 'POST', path: PATH, body, answer: renewed });
}

/** Finds the payment that an earlier renewal has created. `collection` is null when there is none, or not yet. */
export async function resolveCentralAttempt(session: MobileSession, idempotencyKey: string) {
  const body = { action: 'RESOLVE_ATTEMPT', idempotencyKey };
  return http({ ...customerCall(session), method: 'POST', path: PATH, body, answer: ownedCollectionSchema });
}
