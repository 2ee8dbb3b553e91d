import { z } from 'zod';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';

const text = z
  .string()
  .transform((value) => value || undefined)
  .optional()
  .catch(undefined);

const deliveryProofSchema = z.object({ photoUrl: text, signatureUrl: text, deliveredAt: text, driverName: text });

/** What the driver recorded at the customer's door. */
export type DeliveryProof = z.infer<typeof deliveryProofSchema>;

/** Null for an order without a proof. */
export function getDeliveryProof(session: MobileSession, orderId: string): Promise<DeliveryProof | null> {
  return http({
    path: '/api/delivery-proof/{orderId}',
    values: { orderId },
    session,
    answer: deliveryProofSchema.nullable().or(z.literal(['', undefined]).transform(() => null)),
  });
}
