import { z } from 'zod';
import type { OrderRevisionInput } from '@/business/orders/customerOrders.api';
import { parseStored } from '@/core/coercion';
import { storage } from '@/platform/storage';
import { addressSchema, type OrderRevisionAddress } from './storedRevision';

/**
 * A revision that was sent and whose outcome is not settled. It is written before it is sent, so that a lost answer or
 * the end of the app leads to the same request under the same key, which the server carries out once.
 */
export type PendingCustomerOrderRevision = {
  orderId: string;
  idempotencyKey: string;
  input: OrderRevisionInput;
  /** The order's address before the change. It tells whether the customer wanted another one. */
  addressBefore?: OrderRevisionAddress;
  savedAt: string;
};

const storageKey = (orderId: string) => `nolto:customer-order-revision:v1:${orderId}`;

const sentSchema = z.looseObject({
  expectedUpdatedAt: z.string().trim().min(1),
  items: z.array(z.unknown()).optional(),
});

const pendingSchema = z.object({
  orderId: z.string(),
  idempotencyKey: z.string().min(8),
  // Sent again exactly as it was written: the server refuses another body under the same key.
  input: z.custom<OrderRevisionInput>((input) => sentSchema.safeParse(input).success),
  addressBefore: addressSchema.optional(),
  savedAt: z.string().catch(new Date(0).toISOString()),
});

export async function savePendingCustomerOrderRevision(
  revision: Omit<PendingCustomerOrderRevision, 'savedAt'>,
): Promise<void> {
  const saved = { ...revision, savedAt: new Date().toISOString() };
  await storage.write(storageKey(revision.orderId), JSON.stringify(saved));
}

/** A record that cannot be read stays where it is: it may be all that is known of a payment. */
export async function readPendingCustomerOrderRevision(orderId: string): Promise<PendingCustomerOrderRevision | null> {
  const stored = await storage.read(storageKey(orderId));
  const { data } = pendingSchema.safeParse(parseStored(stored));
  return data?.orderId === orderId ? data : null;
}

export async function clearPendingCustomerOrderRevision(orderId: string): Promise<void> {
  await storage.remove(storageKey(orderId));
}
