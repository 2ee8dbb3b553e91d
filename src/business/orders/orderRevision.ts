import { z } from 'zod';
import { asRecord, asString, asStrings, normalizeCurrency, optionalString } from '@/core/coercion';
import { readMinor } from '@/core/money';
import type { CustomerOrder } from './customerOrders';

/** What a changed order means for its payment: an amount to pay in addition, or to be refunded. */
export type CustomerOrderRevisionDetails = NonNullable<ReturnType<typeof mapRevisionDetails>>;
export type CustomerOrderRevisionResult = CustomerOrder & { revision?: CustomerOrderRevisionDetails };

export function mapRevisionDetails(payload: unknown) {
  const revision = asRecord(payload);
  const id = asString(revision.id);
  const status = asString(revision.status);
  const providerMovement = asString(revision.providerMovement);
  const revisionFingerprint = asString(revision.revisionFingerprint);
  if (!id || !status || !providerMovement || !revisionFingerprint) return undefined;

  const currency = normalizeCurrency(revision.currency);
  return {
    id,
    status,
    providerMovement,
    revisionFingerprint,
    delta: readMinor(revision.deltaMinor, currency),
    revisedTotal: readMinor(revision.revisedTotalMinor, currency),
    paymentId: optionalString(revision.paymentId),
    clientSecret: optionalString(revision.clientSecret),
    paymentMethod: optionalString(revision.paymentMethod)?.toUpperCase(),
    paymentStatus: optionalString(revision.paymentStatus)?.toUpperCase(),
    environment: paymentMode.safeParse(revision.environment).data,
    stripeClient: stripeClientSchema.safeParse(revision.stripeClient).data ?? null,
    /** What comes back of a payment that has been made. */
    refund: readMinor(revision.capturedRefundMinor, currency),
    refundPlanIds: asStrings(revision.refundPlanIds),
  };
}

const paymentMode = z
  .string()
  .toLowerCase()
  .pipe(z.enum(['test', 'live']));

/** What the payment provider's own form needs to take a payment. */
export const stripeClientSchema = z.object({
  publishableKey: z.string().regex(/^pk_(test|live)_/),
  merchantCountryCode: z
    .string()
    .toUpperCase()
    .regex(/^[A-Z]{2}$/),
  mode: paymentMode,
});

/** Throws if the version of the order that the customer saw is missing: without it, a change could undo later ones. */
export function requireCustomerOrderExpectedUpdatedAt(value: unknown): string {
  if (typeof value !== 'string' || value.trim() === '')
    throw new Error('expectedUpdatedAt is required before revising the order.');
  return value;
}
