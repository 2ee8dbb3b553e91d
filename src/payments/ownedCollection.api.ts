import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { ownedCollectionSchema } from './ownedCollection';

const PATH = '/api/customer/checkout/central/{collectionId}';

function callOf(session: MobileSession) {
  if (session.role !== 'customer') throw new Error('CUSTOMER_REQUIRED');
  return { ...call(session), answer: ownedCollectionSchema };
}

export async function readOwnedCollection(session: MobileSession, collectionId: string) {
  return http({ path: PATH, values: { collectionId }, ...callOf(session) });
}

type CollectionChange =
  /** The customer has sent the money. Only the wallet can say that it has arrived. */
  { action: 'REPORT_SENT' } | { action: 'CANCEL'; reason: string; idempotencyKey: string };

export async function updateOwnedCollection(session: MobileSession, collectionId: string, body: CollectionChange) {
  return http({ method: 'POST', path: PATH, values: { collectionId }, ...callOf(session), body });
}
