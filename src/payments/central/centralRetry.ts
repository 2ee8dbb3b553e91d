import { z } from 'zod';
import { parseStored } from '@/core/coercion';
import { minorAmount } from '@/core/fields';
import type { MobileSession } from '@/core/session/record';

/** An offer to renew a payment: the same orders at these amounts, until `expiresAt`. */
export const centralRetryQuoteSchema = z.object({
  success: z.literal(true),
  sandbox: z.boolean(),
  livePaymentAvailable: z.boolean(),
  collectionId: z.string(),
  currency: z.enum(['SYP', 'USD']),
  electronicMinor: minorAmount,
  cashMinor: minorAmount,
  expiresAt: z.string(),
  retryQuoteToken: z.string().min(1),
});

export type CentralRetryQuote = z.infer<typeof centralRetryQuoteSchema>;

const pendingCentralRetrySchema = z.object({
  action: z.literal('RETRY'),
  collectionId: z.string(),
  retryQuoteToken: z.string(),
  idempotencyKey: z.string().regex(/^[A-Za-z0-9:_-]{16,120}$/),
});

/**
 * A request for a new payment in place of one that ended without money. The phone stores it until its outcome is known.
 */
export type PendingCentralRetry = z.infer<typeof pendingCentralRetrySchema>;

/**
 * Storage key of the request. It depends on the customer and not on the session, so the request outlives a sign-out,
 * and no other user of the phone sees it.
 */
export function ownedShamCashRetryKey(
  session: MobileSession | null | undefined,
  collectionId: string,
): string | undefined {
  if (session?.role !== 'customer') return undefined;
  const owner = JSON.stringify([session.authUserId || session.id, session.id, 'customer']);
  return `central-retry-attempt:v2:${JSON.stringify([owner, collectionId])}`;
}

/** Null for a damaged record: a request is stored whole before it is sent, so a damaged one was never sent. */
export function parsePendingRetry(stored: string | null, collectionId: string): PendingCentralRetry | null {
  const { data } = pendingCentralRetrySchema.safeParse(parseStored(stored));
  return data?.collectionId === collectionId ? data : null;
}
