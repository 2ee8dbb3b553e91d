import { z } from 'zod';
import { parseStored } from '@/core/coercion';
import { minorAmount } from '@/core/fields';
import type { MobileSession } from '@/core/session/record';

/** The server would let the same orders be paid after all, at these amounts. */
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

/** Asks for a new payment in the place of one that ended without money. The device keeps it until its outcome is known. */
export type PendingCentralRetry = z.infer<typeof pendingCentralRetrySchema>;

/** Where the device keeps the request. It outlives a sign-out, and nobody else on the device sees it. */
export function ownedShamCashRetryKey(
  session: MobileSession | null | undefined,
  collectionId: string,
): string | undefined {
  if (session?.role !== 'customer') return undefined;
  const owner = JSON.stringify([session.authUserId || session.id, session.id, 'customer']);
  return `central-retry-attempt:v2:${JSON.stringify([owner, collectionId])}`;
}

/** A request is sent only after it was kept whole, so from a text that is none no payment can have come. */
export function parsePendingRetry(stored: string | null, collectionId: string): PendingCentralRetry | null {
  const { data } = pendingCentralRetrySchema.safeParse(parseStored(stored));
  return data?.collectionId === collectionId ? data : null;
}
